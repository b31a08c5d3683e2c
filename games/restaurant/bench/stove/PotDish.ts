import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import type { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { stopTweens } from '#engine/tween/tweens';
import { Sprite } from '#engine/view/Sprite';
import { latest } from '#framework/core/helpers/latest';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { benchNode } from '#games/restaurant/bench/benchNode';
import { COOK_KIND_TO_POT_NODE, type CookKind, type MeatKind } from '#games/restaurant/bench/CookBenchAssets';
import { meatKindFromIconUrl } from '#games/restaurant/bench/meatKinds';
import { meatKindMatchLocalDish } from './meatKindMatchLocalDish';

const DEEP_POT = { x: 3.5, y: 55 };

/** Where the dish lies, seen from the pot's node. */
const OFFSETS: Record<CookKind, Point> = {
  pan: { x: -2, y: 20 },
  steam: { x: 3.5, y: 28 },
  fry: DEEP_POT,
  boil: DEEP_POT,
  roast: DEEP_POT,
};

/** The order's fish: cooked in the pot, and raw on the plates behind it. */
export class PotDish {
  readonly node: Node;
  /** The cut that the loop and the flip are dressed with. */
  meat: MeatKind | null = null;

  private readonly _bench: Component;
  private readonly _pots: readonly Node[];
  private readonly _slots: readonly Node[];
  private readonly _loads = latest();
  private _kind: CookKind = 'pan';

  constructor(bench: Component) {
    this._bench = bench;
    this.node = benchNode(bench, 'PotDish');
    this._pots = [...benchNode(bench, 'PotHost').children];
    this._slots = [...benchNode(bench, 'LayerPlateSlots').children];
  }

  /** Its resting place in the pot that is shown, on the bench. */
  get centre(): Point {
    const pot = this._pots.find(({ name }) => name === COOK_KIND_TO_POT_NODE[this._kind])!;
    return { x: pot.x + OFFSETS[this._kind].x, y: pot.y + OFFSETS[this._kind].y };
  }

  /** Null while the pot is empty. */
  get picture(): SpriteFrame | null {
    return this.node.active ? this.node.ensure(Sprite).frame : null;
  }

  layOut(kind: CookKind): void {
    this._kind = kind;
    const { x, y } = this.centre;
    for (const node of [this.node, benchNode(this._bench, 'Burnt')]) node.setPosition(x, y);
  }

  /** An empty `cooked` empties the pot. A picture that can't be had changes nothing. */
  async show(raw: string, cooked: string, meat: MeatKind | null): Promise<void> {
    this.meat = meat ?? meatKindFromIconUrl(cooked) ?? meatKindFromIconUrl(raw) ?? this.meat;
    const isLatest = this._loads();
    const slots = raw ? this._slots : [];
    if (!cooked) this.node.active = false;
    await Promise.all([
      ...slots.map((_, index) => this.showOnPlate(index, raw)),
      cooked && reveal(this.node, cooked, isLatest),
    ]);
    if (!this.meat && cooked && isLatest()) await this.detectMeat(cooked);
  }

  async showOnPlate(index: number, raw: string): Promise<void> {
    const slot = this._slots[index];
    if (slot) await reveal(slot, raw, () => true);
  }

  /** Takes the cut from the look of the dish, if that is one of the game's own. */
  async detectMeat(cacheKey = ''): Promise<void> {
    const { picture } = this;
    const meat = await meatKindMatchLocalDish(picture, this._kind, cacheKey);
    if (meat && this.node.isValid && picture === this.picture) this.meat = meat;
  }

  /** The plates keep their raw fish. */
  clear(): void {
    this._loads();
    this.meat = null;
    this.node.active = false;
  }

  squash(): Promise<void> {
    this.rest();
    return this._bench
      .tween(this.node)
      .to(0.1, { scaleX: 1.08, scaleY: 0.15 }, 'sineIn')
      .to(0.22, { scaleX: 1, scaleY: 1 }, 'backOut')
      .run();
  }

  rest(): void {
    stopTweens(this.node);
    this.node.scale = 1;
  }
}

async function reveal(node: Node, address: string, isWanted: () => boolean): Promise<void> {
  if ((await setPicture(node, address)) && isWanted()) node.active = true;
}
