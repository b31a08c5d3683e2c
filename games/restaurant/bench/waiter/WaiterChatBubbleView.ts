/*
 * Shows one random chat line after another above the waiter: the first after 0.8 seconds, then 3
 * seconds of speech and 15 of silence by turns. Each step schedules the next and keeps its cancel
 * function, so that disabling the component can end the chain. While a line shows, the positions
 * passed to `syncFollow` move the bubble, and `onSpeakingChange` hears when speech begins and
 * ends.
 */
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { clamp } from '#framework/core/helpers/numbers';
import { componentIn } from '#framework/ui/componentIn';
import { COOK_BENCH_W } from '#games/restaurant/bench/CookBenchAssets';
import { WAITER_CHAT_LINES } from './waiterLines';

const FIRST_PAUSE = 0.8;
const SHOWN = 3;
const PAUSE = 15;

const WIDEST_TEXT = 222;
const PADDING = 38;
/** From the waiter's middle to the bubble's tip. */
const BESIDE = 72;
const ABOVE = 80;
const LIMIT = COOK_BENCH_W / 2 - 10;

/** The waiter's speech bubble. It sets the pace: he stops when a line shows. Its node's anchor is its tip. */
export class WaiterChatBubbleView extends Component {
  onSpeakingChange: ((isSpeaking: boolean) => void) | null = null;

  private _target: Node | null = null;
  private _isSpeaking = false;
  private _lastLine = -1;
  /**
   * Cancels the step that is due next. It also tells that the loop runs: null means stopped.
   */
  private _cancelStep: (() => void) | null = null;

  get speaking(): boolean {
    return this._isSpeaking;
  }

  override onEnable(): void {
    this.startLoop();
  }

  override onDisable(): void {
    this.stopLoop();
  }

  setFollowTarget(waiter: Node | null): void {
    this._target = waiter;
  }

  syncFollow(x: number, y: number): void {
    // Moves are ignored while the bubble is hidden, since `_speak` places it anew before showing
    // it.
    if (this._isSpeaking) this._placeBeside(x, y);
  }

  startLoop(): void {
    // A second start while the loop runs does nothing, so two chains never overlap.
    this._cancelStep ??= this.after(FIRST_PAUSE, () => this._speak());
  }

  stopLoop(): void {
    this._cancelStep?.();
    // Left in place, the old function would keep `startLoop` from starting again.
    this._cancelStep = null;
    this._setSpeaking(false);
  }

  private get _label(): Label {
    return componentIn(this.node, 'Text', Label);
  }

  private _speak(): void {
    const drawn = Math.floor(Math.random() * WAITER_CHAT_LINES.length);
    // A repeated draw moves on to the next line and wraps at the end: of 5 lines, 4 after 4
    // becomes 0.
    this._lastLine = drawn === this._lastLine ? (drawn + 1) % WAITER_CHAT_LINES.length : drawn;
    // The layout comes first, because `_placeBeside` needs the new width.
    this._layOut(WAITER_CHAT_LINES[this._lastLine]!);
    const { x, y } = this._target ?? this.node;
    this._placeBeside(x, y);
    this._setSpeaking(true);
    this._cancelStep = this.after(SHOWN, () => {
      this._setSpeaking(false);
      this._cancelStep = this.after(PAUSE, () => this._speak());
    });
  }

  private _setSpeaking(isSpeaking: boolean): void {
    // The listener hears changes only, so stopping a silent loop tells it nothing.
    if (isSpeaking === this._isSpeaking) return;
    this._isSpeaking = isSpeaking;
    this.node.opacity = isSpeaking ? 255 : 0;
    this.onSpeakingChange?.(isSpeaking);
  }

  private _layOut(text: string): void {
    const label = this._label.set({ overflow: 'none', text });
    // The text is measured unwrapped first, so a short line gets a narrow bubble.
    if (label.node.width > WIDEST_TEXT) {
      label.overflow = 'grow';
      label.node.width = WIDEST_TEXT;
    }
    // The widest text fits exactly: 222 + 38 = 260.
    const width = clamp(Math.ceil(label.node.width + PADDING), 140, 260);
    const height = clamp(Math.ceil(label.node.height + PADDING), 70, 120);
    this.node.setSize(width, height);
    label.node.setPosition(-0.37 * width, 0.45 * height + 7);
  }

  /** Towards the middle of the bench; on the waiter's right it is mirrored, and its text mirrored back. */
  private _placeBeside(x: number, y: number): void {
    const { width, anchorX } = this.node;
    const side = x >= 0 ? 1 : -1;
    // Worked out as if he stood on the right, then mirrored: at x = -200 the tip is 200 - 72 =
    // 128, which `side` turns into -128. The bounds keep both ends of the bubble within `LIMIT` of
    // the middle, wherever the anchor is.
    const tip = clamp(side * x - BESIDE, anchorX * width - LIMIT, LIMIT - (1 - anchorX) * width);
    this.node.setPosition(side * tip, y + ABOVE);
    this.node.scaleX = side;
    this._label.node.scaleX = side;
  }
}
