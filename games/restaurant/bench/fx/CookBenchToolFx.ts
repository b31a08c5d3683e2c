import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';
import type { Point } from '#engine/scene/geometry';
import { Node } from '#engine/scene/Node';
import { Skeleton } from '#engine/view/Skeleton';
import { Sprite } from '#engine/view/Sprite';
import { latest } from '#framework/core/helpers/latest';
import { clamp } from '#framework/core/helpers/numbers';
import { cookFxAllowed, cookFxBegin, cookFxEnd } from '#games/restaurant/bench/CookFxGuard';
import { applyFlipTargetSkinFromList, foodSlotsOf } from './CookSpineSkin';

export interface CookToolFxOptions {
  /** The first that the skeleton has is played. Left out: "animation", else its first. */
  anims?: readonly string[];
  /** True unless said otherwise. */
  loop?: boolean;
  scale?: number;
  /** Its place on the host. */
  offset?: Point;
  /** The first that the skeleton has is put on, else any skin of its own. */
  skins?: readonly string[];
  /** For the flip: only the food part that belongs to the skin is shown. */
  lockSingleFood?: boolean;
  /** Shown in place of that part. */
  foodPicture?: SpriteFrame | null;
  /** Parts to hold by slot; null keeps a slot empty. */
  slots?: Readonly<Record<string, string | null>>;
  /** The host's own picture gives way to the effect, unless this is false. */
  hideHostSprite?: boolean;
}

/** Seconds after which an effect ends whatever its animations' lengths, since the pot waits for it. */
const LONGEST = 4;
const LONGEST_SEQUENCE = 8;

/** Plays one skeleton at a time on a child of its host. The child exists only while it plays. */
export class CookBenchToolFx {
  private readonly _host: Node;
  private readonly _name: string;
  private readonly _loads = latest();
  private readonly _onLate: (() => void) | undefined;
  private readonly _missed = new Set<string>();
  private _figure: Skeleton | null = null;

  /**
   * `onLate` is called when a skeleton arrives that was too late for its effect, so that the caller can play what is
   * due by then.
   */
  constructor(host: Node, name = 'ToolSpine', onLate?: () => void) {
    this._host = host;
    this._name = name;
    this._onLate = onLate;
  }

  get figure(): Skeleton | null {
    return this._figure;
  }

  get playing(): boolean {
    return this._figure !== null;
  }

  /** Takes over from the running effect once loaded. False if it is refused, missing, or overtaken while it loads. */
  async play(path: string, options: CookToolFxOptions = {}): Promise<boolean> {
    if (!this._host.isValid || !cookFxAllowed(path)) return false;
    const isLatest = this._loads();
    const figure = new Node(this._name).addComponent(Skeleton);
    await figure.loadInTime(path);
    if (!figure.skeleton && this._onLate) this._awaitLate(path);
    if (!isLatest() || !this._host.isValid || !figure.skeleton) {
      figure.node.destroy();
      return false;
    }

    this._figure?.node.destroy();
    const { anims = [figure.animationOrFirst('animation')], loop = true } = options;
    if (!anims.some((name) => figure.play(name, loop))) {
      console.warn('[CookBenchToolFx] no animation', path, anims, figure.animations);
      figure.node.destroy();
      return false;
    }
    dress(figure, options);
    this._show(figure, options);
    return true;
  }

  /** Plays once and settles when it is over or was stopped. False if it didn't start. */
  playOnceThenRestore(path: string, anims: readonly string[], options: CookToolFxOptions = {}) {
    return this._playToEnd(path, { ...options, anims }, (figure) =>
      Math.min(LONGEST, figure.durationOf(figure.animation) || 0.6),
    );
  }

  /** The same for several animations in turn. Later ones that the skeleton lacks are skipped. */
  playSequenceThenRestore(path: string, names: readonly string[], options: CookToolFxOptions = {}) {
    return this._playToEnd(path, { ...options, anims: names.slice(0, 1) }, (figure) => {
      for (const name of names.slice(1)) figure.queue(name, false);
      const seconds = names.reduce((sum, name) => sum + figure.durationOf(name), 0);
      return Math.min(LONGEST_SEQUENCE, seconds || 0.6);
    });
  }

  /** Plays once over the host's own picture, and holds the last frame for a moment. */
  playForDuration(path: string, anims: readonly string[], options: CookToolFxOptions = {}) {
    return this._playToEnd(path, { ...options, anims, hideHostSprite: false }, heldSecondsOf);
  }

  /** Keeps what plays now: an effect that is still loading won't take over. */
  dropLoad(): void {
    this._loads();
  }

  stop(): void {
    this.dropLoad();
    this._figure?.node.destroy();
  }

  private _awaitLate(path: string): void {
    if (this._missed.has(path)) return;
    this._missed.add(path);
    void Game.running.assets.skeleton(path)?.arrival.then(() => {
      this._missed.delete(path);
      if (this._host.isValid) this._onLate?.();
    });
  }

  private async _playToEnd(
    path: string,
    options: CookToolFxOptions,
    secondsOf: (figure: Skeleton) => number,
  ): Promise<boolean> {
    const figure = (await this.play(path, { ...options, loop: false })) && this._figure;
    if (!figure) return false;
    await endAfter(figure, secondsOf(figure));
    return true;
  }

  private _show(figure: Skeleton, { scale = 1, offset, hideHostSprite = true }: CookToolFxOptions): void {
    const hostSprite = hideHostSprite ? this._host.getComponent(Sprite) : null;
    if (hostSprite) hostSprite.enabled = false;
    cookFxBegin(figure.path);
    figure.node.scale = scale;
    figure.node.setPosition(offset?.x ?? 0, offset?.y ?? 0);
    this._host.addChild(figure.node);
    this._figure = figure;
    figure.atEnd(() => {
      this._figure = null;
      cookFxEnd(figure.path);
      if (hostSprite?.isValid) hostSprite.enabled = true;
    });
  }
}

/** Removes this very effect after so many seconds, never one that has taken its place. Settles earlier if it is stopped. */
export async function endAfter(figure: Skeleton, seconds: number): Promise<void> {
  await figure.wait(seconds);
  figure.node.destroy();
}

export function heldSecondsOf(figure: Skeleton): number {
  return clamp(figure.durationOf(figure.animation) + 0.08, 0.88, LONGEST);
}

function dress(
  figure: Skeleton,
  { skins, lockSingleFood, foodPicture, slots = {} }: CookToolFxOptions,
): void {
  if (skins && lockSingleFood) applyFlipTargetSkinFromList(figure, skins);
  else if (skins) {
    const own = figure.skins.filter((name) => name !== 'default');
    figure.skin = [...skins, ...own].find((name) => figure.skins.includes(name)) ?? '';
  }
  if (foodPicture) for (const slot of foodSlotsOf(figure)) figure.setSlotPicture(slot, foodPicture);
  for (const [slot, part] of Object.entries(slots)) figure.holdPart(slot, part);
}
