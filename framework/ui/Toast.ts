import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { eachProgram } from '#framework/core/program';

const GAP = 16;
const MIN_H = 64;
const MAX_W = 720;
/** Left and right of the text together. */
const PADDING = 72;
const CORNER_RADIUS = 32;
const FADE_SECONDS = 0.25;

export interface ToastStyle {
  /** Whether a text may stand twice on the screen. */
  repeats: boolean;
  /** How far the stack stands from the middle of the screen. */
  centerOffset: number;
  rewrite: (text: string) => string;
}

interface Active {
  node: Node;
  text: string;
  yOffset: number;
}

let actives: Active[];
let layer: Node | null;
let style: ToastStyle;
eachProgram(() => {
  actives = [];
  layer = null;
  style = { repeats: false, centerOffset: 0, rewrite: (text) => text };
});

/** Short texts above everything else, stacked with the newest on top. */
export class Toast {
  /** Sets the layer on which toasts are shown, and their style in this game. */
  static setup(newLayer: Node, changes: Partial<ToastStyle> = {}): void {
    layer = newLayer;
    style = { ...style, ...changes };
  }

  /** The newest toast on the screen, from which something may fly off. */
  static get latestActiveNode(): Node | null {
    return actives.at(-1)?.node ?? null;
  }

  static show(message: string, seconds = 2, yOffset = 0): void {
    if (!message) return;
    const text = style.rewrite(message);
    console.log(`[Toast] ${text}`);
    if (!style.repeats && actives.some((active) => active.text === text)) {
      console.log('[Toast] 同文案仍在展示，已跳过');
      return;
    }
    if (!layer?.isValid) {
      console.warn('[Toast] no Canvas/Scene available, skip UI');
      return;
    }
    try {
      Toast._present({ node: makeToast(text), text, yOffset }, seconds);
    } catch (error) {
      console.warn('[Toast] show failed:', error);
    }
  }

  /** As `show`, but never a second time while the same text still stands. */
  static showOnce(text: string, seconds = 2): void {
    if (!actives.some((active) => active.text === text)) Toast.show(text, seconds);
  }

  private static _present(toast: Active, seconds: number): void {
    const { node } = toast;
    layer?.addChild(node);
    actives.push(toast);
    node.on('destroyed', () => {
      actives = actives.filter((active) => active !== toast);
      Toast._restack();
    });
    Toast._restack();
    void node
      .addComponent(Component)
      .tween(node)
      .to(FADE_SECONDS, { opacity: 230 })
      .delay(seconds)
      .to(FADE_SECONDS, { opacity: 0 })
      .call(() => node.destroy())
      .run();
  }

  /** The layer's origin is the middle of the screen. */
  private static _restack(): void {
    const total = actives.reduce((sum, { node }) => sum + node.height + GAP, -GAP);
    let bottom = style.centerOffset - total / 2;
    for (const { node, yOffset } of actives) {
      node.y = bottom + node.height / 2 + yOffset;
      bottom += node.height + GAP;
    }
  }
}

/** A text that is too long for one line is wrapped. */
function makeToast(text: string): Node {
  const label = build({ name: 'label', label: { text, fontSize: 28, lineHeight: 36 } });
  const widest = Math.min(MAX_W, Game.running.screen.width - 2 * GAP);
  if (label.width > widest - PADDING) {
    // Lines of about equal length, so that no single letter is left for the last.
    const lines = Math.ceil(label.width / (widest - PADDING));
    label.width = Math.min(widest - PADDING, label.width / lines + 56);
    label.ensure(Label).overflow = 'grow';
  }
  const size = [Math.max(label.width + PADDING, 200), Math.max(label.height + 36, MIN_H)] as const;
  const bg: NodeSpec = { name: 'bg', size, graphics: (pen) => pen.box(CORNER_RADIUS).fill('#2b1a10', 225) };
  const node = build({ name: 'Toast', size, opacity: 0, children: [bg] });
  node.addChild(label);
  return node;
}
