import { unlessCancelled } from '#engine/scene/CancelledWork';
import { Component } from '#engine/scene/Component';
import type { EventTarget } from '#engine/scene/EventTarget';
import { Node } from '#engine/scene/Node';
import { type NodeName, nodeIn } from './nodeIn';
import { onTap } from './onTap';
import { Toast } from './Toast';
import { UILayer } from './UILayer';

/** What a screen needs of the manager that opened it. */
export interface ScreenOwner {
  close(screen: BaseUI): Promise<void>;
}

/**
 * A screen: opened by class or name through the UI manager, with any record as its open data. The first fields
 * say where and from what it is made; a screen class sets its own.
 */
export class BaseUI extends Component {
  layer: UILayer = UILayer.FullScreen;
  /** Whether opening fails when its prefab is missing; else the screen opens on an empty node. */
  requirePrefab = false;
  /**
   * Whether the phone's back key closes it, also on its way in, rather than reaching the host. Popups and dialogs above
   * it close first.
   */
  closeOnBackKey = false;
  /**
   * For a result that comes by itself in the middle of a game. What was meant for that doesn't end it: its mask first
   * ignores taps, and the back key doesn't take it back on its way in.
   */
  ignoresStrayTaps = false;
  /** Empty for "prefab/" and the class name. */
  prefabPath = '';

  #manager: ScreenOwner | null = null;
  private _openData: unknown = null;
  private _isOpened = false;
  #isClosing = false;
  readonly #closeWaiters: (() => void)[] = [];

  get openData(): unknown {
    return this._openData;
  }

  get isOpened(): boolean {
    return this._isOpened;
  }

  /** True for good once its close has begun, or it was destroyed. An answer that comes then has nobody to show it to. */
  get isClosing(): boolean {
    return this.#isClosing;
  }

  /** Settles when `isClosing` turns true. */
  whenClosing(): Promise<void> {
    return this.#isClosing ? Promise.resolve() : new Promise((resolve) => this.#closeWaiters.push(resolve));
  }

  onOpen(data?: unknown): void | Promise<void> {
    this._openData = data;
    this._isOpened = true;
  }

  onClose(): void | Promise<void> {
    this._isOpened = false;
  }

  onPause(): void {}

  onResume(): void {}

  closeSelf(): void {
    this.#manager
      ?.close(this)
      .catch(unlessCancelled((error) => console.error(`[UI] ${this.constructor.name} close failed:`, error)));
  }

  showToast(text: string, seconds = 2): void {
    Toast.show(text, seconds);
  }

  /** Listens for as long as the screen lives. */
  listenModel<E extends Record<string, unknown[]>, K extends keyof E & string>(
    model: EventTarget<E>,
    event: K,
    handler: (...args: E[K]) => unknown,
  ): void {
    this.listen(model, event, handler);
  }

  /**
   * Binds a tap to a node, or to the first node of that name or path in this screen. It is ignored while the screen
   * closes, so a second tap on "OK" doesn't do its work again.
   */
  protected onTap(target: Node | NodeName | null, work: () => unknown): void {
    const isName = target !== null && !(target instanceof Node);
    const node = isName ? nodeIn(this.node, target) : target;
    // A name that isn't found has had its warning, or needs none.
    if (node || !isName) onTap(this, node, () => (this.#isClosing ? undefined : work()));
  }

  // --- driven by its manager

  /** Comes before `onLoad`. */
  _belongTo(manager: ScreenOwner): void {
    this.#manager = manager;
    this.atEnd(() => this._beginClosing());
  }

  _beginClosing(): void {
    this.#isClosing = true;
    for (const resolve of this.#closeWaiters.splice(0)) resolve();
  }
}
