import { clamp } from '#framework/core/helpers/numbers';
import { GOLD } from '#games/mining/room/chat/chatRunPieces';
import type { MiningChatMessage } from '#games/mining/room/chat/MiningChatMessage';
import { colorRuns, isHexColor, NAMING_COLORS } from '#games/mining/room/mic/decor/namePieces';

/** One part of the line above a bubble. A picture's `aspect` holds until it has loaded. */
export type HeaderPiece =
  | { text: string; color: string; isOutlined?: boolean }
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
  const colors = (message.nameColors ?? []).filter(isHexColor);
  const league = `icon_league_punish_${message.sex === 1 ? 'female' : 'male'}`;
  return [
    ...standing(message),
    ...(medalUrl ? [{ address: medalUrl, aspect: 1 }] : []),
    ...(titleUrl ? [{ address: titleUrl, aspect: 3 }] : []),
    ...(pkTag ? [{ badge: league, width: 120, height: 28, text: pkTag }] : []),
    ...naming(message),
    ...colorRuns(message.name || '房间成员', colors.length > 0 ? colors : [GOLD]),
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

function naming({ namingName, namingType = '', namingExpireAt = 0 }: MiningChatMessage): HeaderPiece[] {
  const color = Object.hasOwn(NAMING_COLORS, namingType) && NAMING_COLORS[namingType];
  if (!color || !namingName || namingExpireAt <= Date.now() / 1000) return [];
  return [
    { text: namingName, color, isOutlined: true },
    { badge: `ic_naming_${namingType}_decoration`, width: 36, height: 36 },
  ];
}

function apprenticeship({ fishingFlag, acceptFlag }: MiningChatMessage): HeaderPiece[] {
  if (fishingFlag) return [{ badge: 'ic_fishing_meng_new', width: 102, height: 32 }];
  return acceptFlag ? [{ badge: 'ic_mentor_can_accept_student', width: 78, height: 28 }] : [];
}
