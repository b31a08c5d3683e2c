import type { Node } from '#engine/scene/Node';
import { minutesClock } from '#framework/core/helpers/format';
import { write } from '#framework/ui/write';

interface Status {
  tierName: string;
  score: number;
  /** Null while no clock runs. */
  secondsLeft: number | null;
  isWatching: boolean;
}

/** The board's own status line and tip. In the room they are hidden, since its bars tell time and coins. */
export class BoardHud {
  private readonly _status: Status = { tierName: '石场', score: 0, secondsLeft: null, isWatching: false };

  constructor(private readonly _board: Node) {
    this.show({});
  }

  show(changes: Partial<Status>): void {
    const { tierName, score, secondsLeft, isWatching } = Object.assign(this._status, changes);
    const clock = secondsLeft === null ? '' : ` · ${minutesClock(secondsLeft)}`;
    write(this._board, 'Hud', `${tierName} · 得分 ${score}${clock}${isWatching ? ' · 观战' : ''}`);
  }

  tip(text: string): void {
    write(this._board, 'Tip', text);
  }

  /** The tip after a hook has come back: with so many coins, or with null when it was empty. */
  tipOnReturn(coin: number | null): void {
    this.tip(coin === null ? '空钩…再试一次' : `+${coin}！继续点击出钩`);
  }

  layOut(isEmbedded: boolean): void {
    const { height } = this._board;
    const [hud, tip] = [this._board.child('Hud')!, this._board.child('Tip')!];
    hud.active = tip.active = !isEmbedded;
    hud.y = height / 2 - 70;
    tip.y = height * (0.5 - 0.28);
  }
}
