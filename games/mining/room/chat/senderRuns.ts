import { lettersOf } from '#engine/text/letters';
import { clamp } from '#framework/core/helpers/numbers';
import { isHexColor } from '#games/mining/room/isHexColor';
import { badgeRun, GOLD, imageRuns } from './chatRunPieces';
import type { MiningChatMessage, MiningChatRun } from './MiningChatMessage';

/** The sender's badges and name. Lines about entering the room leave some out, blessings nearly all. */
export function senderRuns(
  message: MiningChatMessage,
  entering: boolean,
  blessing: boolean,
): MiningChatRun[] {
  const { wealthLevel = 0, newFlag, fishingFlag, acceptFlag, pkTag } = message;
  const wealthy = wealthLevel > 0 && (message.showWealthLevel !== false || blessing);
  const newcomer = newFlag && !fishingFlag && !acceptFlag && !blessing && (entering || !wealthy);
  const wealthClass = clamp(message.wealthClass ?? 1, 1, 7);
  const league = `icon_league_punish_${message.sex === 1 ? 'female' : 'male'}`;
  return [
    ...(wealthy ? [badgeRun(`public_live_assets_level_${wealthClass}`, 92, 28, `Lv.${wealthLevel}`)] : []),
    ...(newcomer ? [badgeRun('public_live_ic_new_flag', 39, 28)] : []),
    ...imageRuns(message.medalUrl, 28),
    ...imageRuns(message.titleUrl, 84, 28),
    ...(pkTag && !entering ? [badgeRun(league, 120, 28, pkTag)] : []),
    ...namingRuns(message),
    ...nameRuns(message, blessing),
    ...(entering ? [] : imageRuns(message.pendantUrl, 28)),
    ...(fishingFlag && !blessing ? [badgeRun('ic_fishing_meng_new', 102, 32)] : []),
    ...(acceptFlag && !blessing ? [badgeRun('ic_mentor_can_accept_student', 78, 28)] : []),
  ];
}

function namingRuns({ namingName, namingType, namingExpireAt = 0 }: MiningChatMessage): MiningChatRun[] {
  if (!namingName || namingExpireAt <= Date.now() / 1000) return [];
  const title = { text: namingName, bold: true, color: namingType === 'cp' ? '#FF4273' : '#2965FB' };
  const decorated = namingType === 'cp' || namingType === 'friend';
  return decorated ? [title, badgeRun(`ic_naming_${namingType}_decoration`, 36, 36)] : [title];
}

/** Several colours share the name out among them, letter by letter. */
function nameRuns(message: MiningChatMessage, plain: boolean): MiningChatRun[] {
  const name = message.name || '用户';
  const profile = { uid: message.senderUid ?? '', name };
  const colors = plain ? [] : (message.nameColors ?? []).filter(isHexColor);
  if (colors.length === 0) return [{ text: name, color: GOLD, ...profile }];
  return lettersOf(name).map((text, index, letters) => ({
    text,
    color: colors[Math.floor((index * colors.length) / letters.length)]!,
    ...profile,
  }));
}
