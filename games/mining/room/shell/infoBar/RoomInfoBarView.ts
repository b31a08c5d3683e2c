import { Component } from '#engine/scene/Component';
import { Label } from '#engine/view/Label';
import { grouped, minutesClock } from '#framework/core/helpers/format';
import { toCount } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';

/** Half the width that the two cards span. */
export const INFO_CONTENT_HALF = 191;

const WORDS = { fontSize: 24, lineHeight: 32 };
const FIGURE = { fontSize: 32, lineHeight: 43.2 };

/** Two cards below the top bar: the time that is left, and the round's coins. */
export class RoomInfoBarView extends Component {
  /** "03:00", and from an hour on "1:05:09". */
  static formatClock(seconds: number): string {
    const left = toCount(seconds);
    const hours = Math.floor(left / 3600);
    return `${hours > 0 ? `${hours}:` : ''}${minutesClock(left % 3600)}`;
  }

  setRemaining(seconds: number): void {
    write(this.node, 'TimerValue', RoomInfoBarView.formatClock(seconds));
  }

  setRoundCoins(coins: number | null, playing: boolean): void {
    const label = componentIn(this.node, 'CoinValue', Label);
    const isKnown = coins !== null && Number.isSafeInteger(coins) && coins >= 0;
    if (playing && isKnown) label.set({ text: grouped(coins), ...FIGURE });
    else label.set({ text: playing ? '同步中' : '未开始', ...WORDS });
  }

  setTimerVisible(visible: boolean): void {
    setShown(this.node, 'Timer', visible);
  }
}
