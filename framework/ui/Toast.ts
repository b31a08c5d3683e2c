import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { perGame } from '#engine/scene/perGame';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';

const GAP = 16;
const MIN_H = 64;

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

const state = perGame(() => ({
  actives: [] as Active[],
  layer: null as Node | null,
  style: { repeats: false, centerOffset: 0, rewrite: (text) => text } as ToastStyle,
}));

/** Short texts above everything else, stacked with the newest on top. */
export class Toast {
  /** Says where toasts go and how this game wants them. */
  static setup(layer: Node, style: Partial<ToastStyle> = {}): void {
    const toasts = state();
    toasts.layer = layer;
    Object.assign(toasts.style, style);
  }

  /** The newest toast on the screen, from which something may fly off. */
  static get latestActiveNode(): Node | null {
    return state().actives.at(-1)?.node ?? null;
  }

  static show(message: string, seconds = 2, yOffset = 0): void {
    if (!message) return;
    const { style, actives, layer } = state();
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
    const node = Toast._make(text);
    layer.addChild(node);
    const active = { node, text, yOffset };
    actives.push(active);
    node.on('destroyed', () => {
      actives.splice(actives.indexOf(active), 1);
      Toast._restack();
    });
    Toast._restack();
    node
      .addComponent(Component)
      .tween(node)
      .to(0.25, { opacity: 230 })
      .delay(seconds)
      .to(0.25, { opacity: 0 })
      .call(() => node.destroy())
      .run();
  }

  /** As `show`, but never a second time while the same text still stands. */
  static showOnce(text: string, seconds = 2): void {
    if (!state().actives.some((active) => active.text === text)) Toast.show(text, seconds);
  }

  private static _make(text: string): Node {
    const node = build({
      name: 'Toast',
      opacity: 0,
      children: [
        { name: 'bg', graphics: (pen) => pen.box(16).fill('#000000', 200) },
        { name: 'label', label: { text, fontSize: 28, lineHeight: 36 } },
      ],
    });
    const label = node.child('label')?.getComponent(Label)?.node;
    const width = Math.min(Math.max((label?.width ?? 0) + 72, 200), 720);
    const height = Math.max(Math.max(label?.height ?? 0, 28) + 36, MIN_H);
    node.setSize(width, height);
    node.child('bg')?.setSize(width, height);
    return node;
  }

  private static _restack(): void {
    const { actives, style } = state();
    const { screen } = Game.running;
    const total = actives.reduce((sum, { node }) => sum + node.height + GAP, -GAP);
    let y = screen.height / 2 + style.centerOffset - total / 2;
    for (const { node, yOffset } of actives) {
      node.setWorldPosition(screen.width / 2, y + node.height / 2 + yOffset);
      y += node.height + GAP;
    }
  }
}
