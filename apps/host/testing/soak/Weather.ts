import type { Dice } from './Dice';
import { inventDamage } from './damage';
import type { Damage, Mishap } from './script';

type State = 'fine' | 'slow' | 'bad' | 'offline' | 'damage';

/** The values of the setting FAULTS. Each round has one of the states listed. */
export const CLIMATES = {
  network: ['fine', 'slow', 'slow', 'bad', 'bad', 'bad'],
  slow: ['slow'],
  damage: ['damage'],
  clean: ['fine'],
} satisfies Record<string, State[]>;

export type Climate = keyof typeof CLIMATES;

/** Longer than the game waits for an answer. */
const TOO_LATE = 35;
const HTTP_FAILURES = [401, 404, 500, 502];

/** The state of the network, which invents the mishaps. */
export class Weather {
  state: State = 'fine';

  constructor(
    readonly climate: Climate,
    private readonly _dice: Dice,
    private readonly _refusals: number[],
  ) {}

  beginRound(): void {
    this.state = this._dice.oneOf(CLIMATES[this.climate]);
  }

  /** A bad network fails altogether now and then, for some steps. */
  drift(): void {
    if (this.state === 'bad' && this._dice.chance(0.02)) this.state = 'offline';
    else if (this.state === 'offline' && this._dice.chance(0.15)) this.state = 'bad';
  }

  mishapFor(route: string): Partial<Mishap> {
    const dice = this._dice;
    if (this.state === 'offline') return { there: 'lost' };
    if (this.state === 'fine' || this.state === 'damage') return {};
    const luck = this.state === 'bad' ? dice.share() : 1;
    if (luck < 0.08) return { there: 'lost' };
    if (luck < 0.2) return { back: 'lost' };
    if (luck < 0.23) return dice.chance(0.5) ? { back: TOO_LATE } : { there: TOO_LATE };
    if (luck < 0.33 && route !== 'push')
      return { refuse: dice.oneOf(dice.chance(0.4) ? HTTP_FAILURES : this._refusals) };
    const delay = () => Math.round(dice.share() ** 3 * 5000) / 1000;
    return dice.chance(0.3) ? {} : { there: delay(), back: delay() };
  }

  damageFor(answer: { data?: unknown }): Damage | undefined {
    return this.state === 'damage' && this._dice.chance(0.4) ? inventDamage(this._dice, answer) : undefined;
  }
}
