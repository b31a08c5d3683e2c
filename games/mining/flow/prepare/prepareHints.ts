import { clampText } from '#engine/text/fitText';
import { textValues } from '#engine/text/TextStyle';
import { textWidth } from '#engine/text/textWidth';
import { GAME_PICK_TEXT, type GamePick } from '#games/mining/popups/gameSelect/gamePick';
import { MiningChoice } from '#games/mining/session/model/MiningChoice';
import { hintWords, WAITING_FOR_READY } from './PrepareButtonView';

export const WAITING_FOR_PARTNER = '等待对方准备';
export const NO_TICKET = '入场券不足，每局需要1张';
/** So that it lies clear of the chat's toggle and of the side seats. */
const WIDEST_HINT = 432;
const STYLE = { ...textValues, ...hintWords };

/** One of the two players, as the hints speak of them. */
export interface Preparing {
  name: string;
  isReady: boolean;
  pick: GamePick | null;
}

export function pickOf(choice: number | undefined): GamePick | null {
  if (!choice) return null;
  return choice === MiningChoice.Advanced ? 'stack' : 'mining';
}

export function readyHint(left: Preparing, right: Preparing): string {
  if (left.isReady === right.isReady) return left.isReady ? '双方已准备' : WAITING_FOR_READY;
  const [first, second] = left.isReady ? [left, right] : [right, left];
  return waitingLine(first.name, '已准备，等待', second.name);
}

export function selectHint(left: Preparing, right: Preparing): string {
  const [first, second] = left.pick ? [left, right] : [right, left];
  if (!first.pick) return '等待玩家选择中';
  const picked = GAME_PICK_TEXT[first.pick];
  if (!second.pick) return waitingLine(first.name, `已选${picked}，等待`, second.name);
  return first.pick === second.pick ? `双方已选${picked}，即将开始` : '双方选择不一致，等待重新选择';
}

/** Names are cut only in a line that is too long, and a short one leaves its room to the other. */
function waitingLine(first: string, words: string, second: string): string {
  const room = WIDEST_HINT - textWidth(words, STYLE);
  const fitted = (name: string, other: string) => {
    const width = Math.max(room / 2, room - textWidth(other, STYLE));
    return clampText(name, STYLE, { width, height: STYLE.lineHeight }, false);
  };
  return fitted(first, second) + words + fitted(second, first);
}
