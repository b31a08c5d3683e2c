import type { Dice } from './Dice';
import { inventDamage } from './damage';
import type { Damage, Mishap } from './script';

/** What travels to a game. */
export type Cargo = 'request' | 'push' | 'hostAnswer' | 'file';

type Inventor = (dice: Dice, refusals: number[]) => Partial<Mishap>;

/** Longer than a game waits for anything. */
const TOO_LATE = 35;
const HTTP_FAILURES = [401, 404, 500, 502];

/** Seconds with few digits, mostly short ones. */
const delay = (dice: Dice, most = 5) => Math.round(dice.share() ** 3 * most * 1000) / 1000;

const lose: Inventor = () => ({ there: 'lost' });
const delayBothWays: Inventor = (dice) => (dice.chance(0.3) ? {} : { there: delay(dice), back: delay(dice) });
const spoil: Inventor = (dice) => (dice.chance(0.4) ? { spoil: 'somewhere' } : {});

const mistreat: Inventor = (dice) => {
  const luck = dice.share();
  if (luck < 0.08) return { there: 'lost' };
  if (luck < 0.2) return { back: 'lost' };
  if (luck < 0.23) return dice.chance(0.5) ? { back: TOO_LATE } : { there: TOO_LATE };
  return delayBothWays(dice, []);
};

/** What each state of the weather does to what travels. The rest arrives at once. */
const STATES = {
  fine: {},
  slow: { request: delayBothWays, push: delayBothWays },
  bad: {
    push: mistreat,
    request: (dice, refusals) =>
      dice.chance(0.1)
        ? { refuse: dice.oneOf(dice.chance(0.4) ? HTTP_FAILURES : refusals) }
        : mistreat(dice, refusals),
  },
  offline: { request: lose, push: lose },
  damage: { request: spoil, push: spoil },
  /** Answers are overtaken by later ones, and by the pushes of what they tell. */
  late: { request: (dice) => ({ back: 0.5 + Math.round(dice.share() * 5500) / 1000 }) },
  moody: {
    hostAnswer(dice) {
      const luck = dice.share();
      if (luck < 0.1) return { back: 'lost' };
      if (luck < 0.2) return { twice: true };
      if (luck < 0.4) return { back: delay(dice, 15) };
      return spoil(dice, []);
    },
  },
  silent: { hostAnswer: lose },
  patchy: {
    file(dice) {
      const luck = dice.share();
      if (luck < 0.2) return { there: 'lost' };
      if (luck < 0.25) return { cut: true };
      return { there: luck < 0.3 ? TOO_LATE : delay(dice, 12) };
    },
  },
  fileless: { file: lose },
} satisfies Record<string, Partial<Record<Cargo, Inventor>>>;

export type State = keyof typeof STATES;

/** How one state turns into another within a round, and how likely before each step. */
const DRIFTS: Partial<Record<State, [to: State, chance: number]>> = {
  bad: ['offline', 0.02],
  offline: ['bad', 0.15],
  moody: ['silent', 0.02],
  silent: ['moody', 0.1],
  patchy: ['fileless', 0.05],
  fileless: ['patchy', 0.05],
};

/** Invents what befalls all that travels. */
export class Weather {
  state: State = 'fine';

  constructor(
    private readonly _dice: Dice,
    private readonly _refusals: number[],
  ) {}

  drift(): void {
    const [to, chance] = DRIFTS[this.state] ?? [];
    if (to && this._dice.chance(chance!)) this.state = to;
  }

  mishapFor(cargo: Cargo): Partial<Mishap> {
    const inventors: Partial<Record<Cargo, Inventor>> = STATES[this.state];
    return inventors[cargo]?.(this._dice, this._refusals) ?? {};
  }

  damageFor(answer: { data?: unknown }): Damage {
    return inventDamage(this._dice, answer);
  }
}
