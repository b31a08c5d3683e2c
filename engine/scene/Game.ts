import { Assets, type AssetsOptions } from '#engine/assets/Assets';
import { type AudioOutput, silence } from '#engine/audio/AudioOutput';
import { Input } from '#engine/input/Input';
import { type Keyboard, noKeyboard } from '#engine/platform/Keyboard';
import { tweens } from '#engine/tween/tweens';
import { EventTarget } from './EventTarget';
import { guarded, loop } from './loop';
import { Node } from './Node';
import { Screen } from './Screen';

export interface Renderer {
  /** Takes note of the nodes that look different since the last call. */
  update(root: Node, changed: readonly Node[]): void;
  /** What it marks as changed meanwhile is drawn in the next frame. */
  draw(): void;
  dispose(): void;
}

/** Draws a canvas of its own below the game's, such as a 3D world. It does so in every frame, and takes no touches. */
export type Underlay = Pick<Renderer, 'draw' | 'dispose'>;

export interface GameOptions {
  /** The design size. */
  width: number;
  height: number;
  assets?: AssetsOptions;
  renderer?: Renderer;
  audio?: AudioOutput;
  keyboard?: Keyboard;
  /** Gives the canvas for an underlay; absent where nothing is drawn. */
  canvasBelow?: () => HTMLCanvasElement;
}

/** A running game: its tree, its screen and the frame loop. Without a renderer it runs just the same. */
export class Game extends EventTarget<{ 'after-update': [seconds: number]; hide: []; show: [] }> {
  static #running: Game | null = null;

  /** Holds the current scene, and above it whatever outlives scenes. Its origin is the lower left of the view. */
  readonly root = new Node('Root');
  readonly screen: Screen;
  readonly assets: Assets;
  readonly input: Input;
  readonly audio: AudioOutput;
  readonly keyboard: Keyboard;
  readonly canvasBelow: GameOptions['canvasBelow'];
  renderer: Renderer | null;
  underlay: Underlay | null = null;
  /** How many frames a second it wants at most. */
  frameRate = 60;
  /** Seconds of game time since the start. */
  time = 0;
  scene: Node | null = null;

  constructor(options: GameOptions) {
    super();
    Game.#running?.dispose();
    Game.#running = this;
    this.screen = new Screen(options.width, options.height);
    this.assets = new Assets(options.assets ?? {});
    this.input = new Input(this.root, () => this.time);
    this.audio = options.audio ?? silence;
    this.keyboard = options.keyboard ?? noKeyboard;
    this.renderer = options.renderer ?? null;
    this.canvasBelow = options.canvasBelow;
    this.root.becomeRoot();
  }

  static get running(): Game {
    if (!Game.#running) throw new Error('No game is running');
    return Game.#running;
  }

  static get isRunning(): boolean {
    return Game.#running !== null;
  }

  /** Puts a scene in the place of the current one, which is destroyed. */
  showScene(scene: Node): void {
    this.scene?.destroy();
    this.scene = scene;
    this.root.addChild(scene, 0);
  }

  frame(seconds: number): void {
    this.time += seconds;
    this.input.deliver();
    loop.timed.each((component) => component._runTimers(seconds));
    loop.starting.each((component) => component._runStart());
    loop.updating.each((component) => component._runUpdate(seconds));
    guarded(
      () => this.emit('after-update', seconds),
      () => 'after-update',
    );
    for (const tween of [...tweens]) {
      guarded(
        () => tween.advance(seconds),
        () => {
          tween.stop();
          return 'A tween';
        },
      );
    }
    loop.lateUpdating.each((component) => component._runLateUpdate(seconds));
    this.#draw();
    this.underlay?.draw();
  }

  dispose(): void {
    if (Game.#running !== this) return;
    this.root.destroy();
    for (const tween of [...tweens]) tween.stop();
    loop.changed.length = 0;
    this.assets.dispose();
    this.renderer?.dispose();
    this.underlay?.dispose();
    Game.#running = null;
  }

  #draw(): void {
    if (loop.changed.length === 0) return;
    const changed = loop.changed.splice(0);
    try {
      this.renderer?.update(this.root, changed);
    } finally {
      // A node that stayed marked would never be listed again.
      for (const node of changed) node.changes = 0;
    }
    this.renderer?.draw();
  }
}
