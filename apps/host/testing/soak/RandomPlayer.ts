import type { BootedGame } from '#apps/host/testing/bootGame';
import type { Node } from '#engine/scene/Node';
import { pathOf } from '#engine/testing/shown';
import { App } from '#framework/core/App';
import type { Climate } from './climates';
import type { Dice } from './Dice';
import { ACTS, type Act, type Spot, type Step } from './script';
import { kindOf, reach, touchables } from './spots';

const PAUSES = [0, 0.05, 0.15, 0.4, 0.4, 0.7, 1.5];
const ABSENCES = [2, 3, 31, 31, 100, 100, 600];
const OUTINGS = [0, 0, 0.05, 0.3, 1, 3, 12, 100];
const HOUR = 3600;
const MORE_THAN_A_DAY = 90_000;
const WINDOWS = ['360 640', '390 844', '412 915', '768 1024'];

/** Invents steps. Prefers what is in the newest screen, what was seldom touched, and what has led to deeds. */
export class RandomPlayer {
  /** How often each kind of thing was touched. */
  private readonly _touched = new Map<string, number>();
  /** How much the player cares for each kind in this round. */
  private readonly _whims = new Map<string, number>();
  /** Kinds that were touched shortly before something was posted to the server. */
  private readonly _fruitful = new Set<string>();
  private _lately: string[] = [];

  constructor(
    private readonly _dice: Dice,
    private readonly _climate: Climate,
  ) {}

  beginRound(): void {
    this._whims.clear();
  }

  noteDeed(): void {
    for (const kind of this._lately) this._fruitful.add(kind);
  }

  nextStep(host: BootedGame['host']): Step {
    const frequency = { ...ACTS, ...this._climate.acts };
    const act = this._dice.weighted(Object.keys(ACTS) as Act[], (one) => frequency[one]);
    return { act, pause: this._dice.oneOf(PAUSES), ...this._detailsOf(act, host) };
  }

  private _detailsOf(act: Step['act'], host: BootedGame['host']): Partial<Step> {
    const dice = this._dice;
    switch (act) {
      case 'tap':
        return { spots: [dice.chance(0.05) ? this._anywhere() : this._spot()] };
      case 'doubleTap':
        return { spots: [this._spot()], seconds: dice.oneOf([0, 0.08, 0.2]) };
      case 'twoFingers':
        return { spots: [this._spot(), this._spot()], seconds: dice.oneOf([0, 0, 0.3]) };
      case 'hold':
      case 'lostFinger':
        return { spots: [this._spot()], seconds: dice.oneOf([0.1, 0.3, 1]) };
      case 'carry': {
        const way = Array.from({ length: 1 + dice.below(5) }, () => this._spot('covered'));
        return { spots: [this._spot(), ...way], seconds: 0.3 };
      }
      case 'drag':
        return { spots: [this._spot(), this._anywhere()] };
      case 'seek':
        return { spots: [this._spot('covered')] };
      case 'hide':
        return { seconds: dice.oneOf([...ABSENCES, MORE_THAN_A_DAY]) };
      case 'wait':
        return { seconds: dice.oneOf([...ABSENCES, 1800]) };
      case 'away':
        return { what: dice.oneOf(['leave', 'cover']), seconds: dice.oneOf(OUTINGS) };
      case 'clock':
        return { seconds: dice.oneOf([HOUR, -HOUR, 24 * HOUR, -24 * HOUR]) };
      case 'notice':
        return { what: dice.oneOf(Object.keys(host.notices)) };
      case 'resize':
        return { what: dice.oneOf(WINDOWS) };
      default:
        return {};
    }
  }

  private _anywhere(): Spot {
    return ['', this._dice.share(), this._dice.share()];
  }

  /** Something that a finger can reach; with "covered", also what lies below a popup or outside the view. */
  private _spot(also?: 'covered'): Spot {
    const dice = this._dice;
    const front = also || dice.chance(0.1) ? undefined : App.instance.uiManager.getTopUI()?.node;
    const kinds = new Map<string, Node[]>();
    for (const node of touchables(front)) kinds.set(kindOf(node), [...(kinds.get(kindOf(node)) ?? []), node]);
    while (kinds.size > 0 && !dice.chance(0.003)) {
      const kind = dice.weighted(
        [...kinds.keys()],
        (one) => this._liking(one) * kinds.get(one)!.length ** 0.8,
      );
      const nodes = kinds.get(kind)!;
      const node = nodes.splice(dice.below(nodes.length), 1)[0]!;
      if (nodes.length === 0) kinds.delete(kind);
      if (also) return [pathOf(node), 0.5, 0.5];
      const spot = reach(node);
      if (!spot) continue;
      this._touched.set(kind, (this._touched.get(kind) ?? 0) + 1);
      this._lately = [...this._lately.slice(-1), kind];
      return spot;
    }
    return this._anywhere();
  }

  private _liking(kind: string): number {
    if (!this._whims.has(kind)) this._whims.set(kind, this._dice.oneOf([0.1, 0.1, 1, 1, 8]));
    const staying = /Close|Mask$/.test(kind) ? 0.3 : 1;
    const gain = this._fruitful.has(kind) ? 4 : 1;
    return (this._whims.get(kind)! * staying * gain) / (1 + (this._touched.get(kind) ?? 0)) ** 0.3;
  }
}
