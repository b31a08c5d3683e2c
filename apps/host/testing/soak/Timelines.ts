import type { BootedGame } from '#apps/host/testing/bootGame';
import { RoomStay } from '#framework/room/RoomStay';
import type { Findings } from './Findings';
import type { Line } from './Line';
import type { Pairs, SoakGame } from './SoakGame';

interface Timeline {
  /** What the server has had, oldest first. */
  readonly served: unknown[];
  /** What the game showed last; undefined when the watch has just begun. */
  shown?: unknown;
  /** The earliest place in `served` at which that can be. */
  at: number;
}

/** Watches that the game, which may be behind its server, never goes back to something older than it has shown. */
export class Timelines {
  private readonly _timelines = new Map<string, Timeline>();
  private _stay = RoomStay.current;

  constructor(
    private readonly _soak: SoakGame,
    private readonly _booted: BootedGame,
    private readonly _line: Line,
    private readonly _findings: Findings,
  ) {
    const { game } = _booted;
    const frame = game.frame.bind(game);
    game.frame = (seconds) => {
      frame(seconds);
      this._look();
    };
    // Between two frames the server may change twice.
    _line.onServed = () => void this._note();
    _line.onMuddle = () => this._beginAnew();
  }

  private _beginAnew(): void {
    for (const timeline of this._timelines.values()) Object.assign(timeline, { shown: undefined, at: 0 });
  }

  private _note(): Pairs {
    const pairs = this._soak.timelines?.(this._booted, this._line.isInDoubt) ?? {};
    for (const [what, [, served]] of Object.entries(pairs)) {
      const timeline = this._timelines.get(what) ?? { served: [], at: 0 };
      this._timelines.set(what, timeline);
      if (served !== timeline.served.at(-1)) timeline.served.push(served);
    }
    return pairs;
  }

  private _look(): void {
    if (this._stay !== RoomStay.current) this._beginAnew();
    this._stay = RoomStay.current;
    for (const [what, [shown]] of Object.entries(this._note())) {
      const timeline = this._timelines.get(what)!;
      if (shown !== timeline.shown) this._follow(what, timeline, shown);
    }
  }

  private _follow(what: string, timeline: Timeline, shown: unknown): void {
    const { served, at } = timeline;
    const next = shown === undefined ? 0 : served.indexOf(shown, at);
    // What the server never had is the player's own deed.
    if (next < 0 && served.includes(shown))
      this._findings.add(
        `goes back: ${what.replace(/ \d.*/, '')}`,
        `${what} shows ${shown} after ${timeline.shown}; the server had ${served.slice(-6).join(', ')}`,
      );
    timeline.shown = shown;
    if (next >= 0) timeline.at = next;
  }
}
