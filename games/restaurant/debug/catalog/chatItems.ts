/*
 * Lists the entries that put made-up messages into the public chat. Most call ready mocks from the
 * chat module; the three skill entries build a broadcast record here and send it through
 * `pushReleaseSkillBroadcast`. The room's family is read from the restaurant model at the tap, so
 * the caster can be given the same family as the current room or another one.
 */
import { type Fields, textOf } from '#framework/core/helpers/record';
import type { UiMockItem } from '#framework/ui/developer/MockPanelBase';
import { pushReleaseSkillBroadcast } from '#games/restaurant/chat/mapping/chatPushes';
import {
  mockBugHelpChatMessage,
  mockBugHelpChatMessageAllStates,
  mockChatBadgesMessage,
  mockChatManageRoleMessage,
  mockClearCrisisHintChatMessage,
  mockFraudWarnChatMessage,
  mockGiftChatMessage,
  mockGiftChatMessageMany,
  mockRoomHintChatMessage,
  mockViolationHintChatMessage,
} from '#games/restaurant/chat/mockChat';
import { EWebSocketMessageType } from '#games/restaurant/messages';
import { dataCenter } from '#games/restaurant/models';
import { telling } from './items';

const RESTAURANT_MODE = 31;
const SKILL = { skill_name: '猪头术', skill_desc: '使头像变为猪头，持续30秒', effect_duration_second: 30 };

export function chatItems(onOwnFamilySheet?: () => void): UiMockItem[] {
  // The sheet callback runs before the line is added; when the shell gave none, the line is added
  // all the same.
  const onSheet = (label: string, toast: string, addLine: () => void) =>
    telling(label, toast, () => {
      onOwnFamilySheet?.();
      addLine();
    });
  // The 4 and 6 in the last two entries are `FamilyManageRole.OWNER` and
  // `FamilyManageRole.VICE_OWNER`.
  return [
    onSheet('求救卡·三态一次性', 'bug_card×3：active/done/expired', mockBugHelpChatMessageAllStates),
    onSheet('求救卡·active', 'bug_card state=active (1/3·倒计时)', () => mockBugHelpChatMessage('active')),
    onSheet('求救卡·done', 'bug_card state=done (3/3)', () => mockBugHelpChatMessage('done')),
    onSheet('求救卡·expired', 'bug_card state=expired (已过期)', () => mockBugHelpChatMessage('expired')),
    telling('防诈警示 tip', '已上屏·防诈 ***红*** **绿**', mockFraudWarnChatMessage),
    telling('公屏 Hint+蓝链', '已上屏·差评危机+去处理', mockRoomHintChatMessage),
    telling('刷好评 Hint+@', '已上屏·@带 mentions.id', mockClearCrisisHintChatMessage),
    telling('风控拒绝 Hint', '已上屏·红点+违规Hint', mockViolationHintChatMessage),
    telling('技能 Hint·广播消息', '已上屏·ReleaseSkillBroadcast 技能 Hint', pushFullBroadcast),
    telling('技能 Hint·同家族', '已上屏·技能 Hint（同家族）', pushRelativesSkill),
    telling('技能 Hint·跨家族', '已上屏·技能 Hint（跨家族）', pushStrangersSkill),
    onSheet('送礼卡', '已上屏·送给二当家 惊喜盒 X2', mockGiftChatMessage),
    onSheet('送礼卡·多人', '已上屏·送给二当家、老饕、小帮厨（两行）', mockGiftChatMessageMany),
    telling('身份铭牌×4', '已上屏·族长/副族长/长老/菁英', mockChatBadgesMessage),
    telling('公屏·家族长发言', '已上屏·家族长铭牌', () => mockChatManageRoleMessage(4)),
    telling('公屏·副族长发言', '已上屏·副族长铭牌', () => mockChatManageRoleMessage(6)),
  ];
}

/**
 * Both ids come from one stem: 'mock_skill_target' gives 'mock_skill_target_uid' and
 * 'mock_skill_target_mid'. The suffix makes a second member from the same stem, since records that
 * share an id count as the same member.
 */
const member = (id: string, nickname: string, suffix = '') => ({
  id: `${id}_uid${suffix}`,
  member_id: `${id}_mid${suffix}`,
  nickname,
});

/**
 * The same-family push uses this for the caster and the room alike, so their ids agree even when
 * both fall back to 'mock_family'.
 */
function roomsFamily() {
  const room = dataCenter().restaurant.roomSnapshot;
  return {
    id: textOf(room, 'id', 'family_id') || 'mock_family',
    title_theme: textOf(room, 'title_theme') || '本家族',
  };
}

/** With all fields that the server may send. */
function pushFullBroadcast(): void {
  // The viewer's own family is preferred here and the room's record only fills in; caster and room
  // then carry the same `family.id`.
  const { selfFamilyId, roomSnapshot: room } = dataCenter().restaurant;
  const family = {
    id: selfFamilyId || textOf(room, 'family_id', 'familyId', 'id') || 'mock_family',
    title_theme: textOf(room, 'title_theme', 'family_name', 'familyName') || '本家族',
  };
  pushReleaseSkillBroadcast({
    msgType: EWebSocketMessageType.RELEASE_SKILL_BROADCAST,
    msg_id: `mock_skill_broadcast_${Date.now()}`,
    room: { mode: RESTAURANT_MODE, family_id: family.id },
    skill_data: {
      ...SKILL,
      skill_id: 12,
      member: { ...member('mock_skill_broadcast_source', '掌勺大厨'), family },
      target: member('mock_skill_broadcast_target', '小帮厨'),
    },
  });
}

function pushRelativesSkill(): void {
  const caster = { ...member('mock_skill_source', '二当家'), family: roomsFamily() };
  pushSkill('mock_skill_same_', caster, member('mock_skill_target', '老饕'));
}

function pushStrangersSkill(): void {
  // Differing from the id that `roomsFamily` gives the room is what makes this caster a stranger.
  const family = { id: 'mock_other_family', title_theme: '隔壁厨房' };
  const caster = { ...member('mock_skill_other_source', '捣蛋鬼'), family };
  pushSkill('mock_skill_other_', caster, member('mock_skill_target', '小帮厨', '_2'));
}

/**
 * The time in `msg_id` gives a later tap an id of its own.
 */
function pushSkill(idPrefix: string, caster: Fields, target: Fields): void {
  pushReleaseSkillBroadcast({
    msg_id: idPrefix + Date.now(),
    room: { ...roomsFamily(), mode: RESTAURANT_MODE },
    skill_data: { ...SKILL, member: caster, target },
  });
}
