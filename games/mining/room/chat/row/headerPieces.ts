import { clamp } from '#framework/core/helpers/numbers';
import { GOLD } from '#games/mining/room/chat/chatRunPieces';
import type { MiningChatMessage } from '#games/mining/room/chat/MiningChatMessage';
import { colorRuns, type NameText, namingOf } from '#games/mining/room/nameText';

/** One part of the line above a bubble. A picture's `aspect` holds until it has loaded. */
export type HeaderPiece =
  | NameText
  | { badge: string; width: number; height: number; text?: string }
  | { address: string; aspect: number; isRound?: boolean };

/** Notices that speak for the room, whoever has sent them. */
const UNSIGNED = [
  'tips',
  'tips2',
  'hint_text',
  'add_playmate_tip',
  'invite_add_playmate_tip',
  'host_mic_reward_invite',
];

export function hasHeader({ rowLayout, notice, name, metaType = 'text' }: MiningChatMessage): boolean {
  if (rowLayout === 'inline' || rowLayout === 'join') return false;
  return !notice || (Boolean(name) && !UNSIGNED.includes(metaType));
}

/** The sender's badges and name, from left to right. */
export function headerPieces(message: MiningChatMessage): HeaderPiece[] {
  const { medalUrl, titleUrl, pendantUrl, pkTag } = message;
  const naming = namingOf(message);
  const league = `icon_league_punish_${message.sex === 1 ? 'female' : 'male'}`;
  return [
    ...standing(message),
    ...(medalUrl ? [{ address: medalUrl, aspect: 1 }] : []),
    ...(titleUrl ? [{ address: titleUrl, aspect: 3 }] : []),
    ...(pkTag ? [{ badge: league, width: 120, height: 28, text: pkTag }] : []),
    ...(naming ? [naming.words, { badge: naming.ornament, width: 36, height: 36 }] : []),
    ...colorRuns(message.name || '房间成员', message.nameColors, GOLD),
    ...(pendantUrl ? [{ address: pendantUrl, aspect: 1, isRound: true }] : []),
    ...apprenticeship(message),
    ...(message.needShowColon === false ? [] : [{ text: '：', color: GOLD }]),
  ];
}

function standing(message: MiningChatMessage): HeaderPiece[] {
  const { wealthLevel = 0, wealthClass = 1, newFlag, fishingFlag, acceptFlag } = message;
  if (wealthLevel > 0 && message.showWealthLevel !== false) {
    const badge = `public_live_assets_level_${clamp(wealthClass, 1, 7)}`;
    return [{ badge, width: 92, height: 28, text: `Lv.${wealthLevel}` }];
  }
  const isNew = newFlag && !fishingFlag && !acceptFlag;
  return isNew ? [{ badge: 'public_live_ic_new_flag', width: 38.8, height: 28 }] : [];
}

function apprenticeship({ fishingFlag, acceptFlag }: MiningChatMessage): HeaderPiece[] {
  if (fishingFlag) return [{ badge: 'ic_fishing_meng_new', width: 102, height: 32 }];
  return acceptFlag ? [{ badge: 'ic_mentor_can_accept_student', width: 78, height: 28 }] : [];
}
