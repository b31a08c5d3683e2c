/*
 * Puts sample lines into the chat for the developer's panel. Plates, hints and the refused message
 * are built here and appended directly. Gifts are sent as a broadcast and bug cards are mapped
 * from an envelope, so those two also exercise the code that handles real messages. Most ids carry
 * the current time, so that repeated use adds new lines, while bug cards have fixed ids.
 */
import type { Fields } from '#framework/core/helpers/record';
import { FamilyRoleUtil } from '#games/restaurant/core/FamilyRoleUtil';
import { EWebSocketMessageType } from '#games/restaurant/messages';
import { dataCenter } from '#games/restaurant/models';
import { BUG_CARD_CONTENT_TEMPLATE, mapBugHelpFromChatEnvelope } from './bugHelp/ChatBugHelpSync';
import {
  type ChatMessage,
  ChatMessageType,
  ChatSendStatus,
  formatChatTime,
  MOCK_CHAT_AVATAR_URL,
} from './ChatMessage';
import { pushSendGiftBroadcast } from './mapping/chatPushes';
import { familyPlateOf } from './mapping/chatSender';
import { formatViolationHintText } from './text/ChatHintFormat';

/** Made-up lines of every kind, for the developer's panel. Their pictures are the game's own and need no server. */

const NAMES = ['掌勺大厨', '二当家', '老饕', '小帮厨'];
const WEALTH = [
  { wealthLv: 8, wealthClass: 1 },
  { wealthLv: 28, wealthClass: 4 },
  { wealthLv: 88, wealthClass: 7 },
];
/**
 * A negative secondsLeft puts the expiry in the past. Each state has its own event and message id,
 * so that the three cards can stand side by side.
 */
const BUG_CARDS = {
  active: { eventId: 55, msgId: 10091, progress: 1, secondsLeft: 90, victim: NAMES[1] },
  done: { eventId: 56, msgId: 10092, progress: 3, secondsLeft: -10, victim: NAMES[2] },
  expired: { eventId: 57, msgId: 10093, progress: 1, secondsLeft: -10, victim: NAMES[3] },
};

const append = (...lines: ChatMessage[]) => dataCenter().chat.appendMessages(lines);

function plateLine(
  idPrefix: string,
  role: number,
  textOf: (plate: string, wealth: string) => string,
): ChatMessage {
  // The role's place in the list picks its name and wealth. Wealth starts again after three, so
  // place 3 gets the first entry; a role beyond the four names is called by its plate.
  const rank = FamilyRoleUtil.NAMEPLATE_MANAGE_ROLES.indexOf(role);
  const plate = FamilyRoleUtil.getManageText(role) ?? '';
  const wealth = WEALTH[rank % WEALTH.length];
  // The role is part of the id because several of these lines can be made in the same millisecond.
  return {
    id: `${idPrefix}${Date.now()}_${role}`,
    type: ChatMessageType.Text,
    text: textOf(plate, `Lv.${wealth?.wealthLv}/class${wealth?.wealthClass}`),
    timeText: formatChatTime(Date.now()),
    sender: {
      userId: `mock_role_${role}`,
      name: NAMES[rank] ?? plate,
      avatarUrl: MOCK_CHAT_AVATAR_URL,
      familyManageRole: role,
      familyPlateText: plate,
      familyPlateBgUrl: familyPlateOf(role),
      titlePlateUrl: 'common/crown',
      ...wealth,
    },
  };
}

export function mockChatBadgesMessage(): void {
  const textOf = (plate: string, wealth: string) => `铭牌 Mock：${plate} · ${wealth}`;
  // Gathers all plates into a single append.
  append(...FamilyRoleUtil.PLATE_IDENTITIES.map(({ role }) => plateLine('mock_badges_', role, textOf)));
}

export function mockChatManageRoleMessage(role: number): void {
  // A role without a nameplate adds nothing.
  if (FamilyRoleUtil.isNameplateRole(role))
    append(plateLine('mock_manage_role_', role, (plate) => `你好，我是${plate}`));
}

/**
 * The extra fields are spread last, so they can also replace the defaults.
 */
function appendHint(idPrefix: string, text: string, more: Partial<ChatMessage> = {}): void {
  append({
    id: idPrefix + Date.now(),
    type: ChatMessageType.Notice,
    noticeStyle: 'fraud',
    sourceMetaType: 'hint',
    text,
    ...more,
  });
}

/**
 * The asterisks are part of the text and mark the stretches to be emphasised.
 */
export const formatFraudWarnHintContent = (): string =>
  '警惕！本次聊天提及内容涉及高危***诈骗风险***。请勿相信任何平台交易，代充，有偿代玩，**谨防诈骗**。';

/**
 * A mention of the nickname has to be passed separately, as this returns only text.
 */
export const formatClearCrisisHintContent = (nickname = NAMES[0], amount = 12000): string =>
  `家族陷入***差评危机***，家族长@${nickname} 怒花 ***${amount}营业额*** 刷好评，成功挽回餐厅口碑！`;

export function mockFraudWarnChatMessage(): void {
  appendHint('fraud_warn_', formatFraudWarnHintContent());
}

export function mockRoomHintChatMessage(): void {
  appendHint('room_hint_', '家族进入 ***差评危机***', { hintLink: { title: '去处理', url: '/friend/live' } });
}

export function mockClearCrisisHintChatMessage(): void {
  // The mention carries the same name as the text's default; it has no start or end, so only the
  // name ties the two together.
  appendHint('clear_crisis_hint_', formatClearCrisisHintContent(), {
    mentions: [{ id: 'mock_owner', nickname: NAMES[0] }],
  });
}

/**
 * Has the three fields that a refused message gets from the server's verdict: the failed status,
 * the flag and the tip.
 */
export function mockViolationHintChatMessage(): void {
  append({
    id: `violation_msg_${Date.now()}`,
    type: ChatMessageType.Text,
    text: '这是一条被风控拒绝的消息（Mock）',
    timeText: formatChatTime(Date.now()),
    sendStatus: ChatSendStatus.Failed,
    riskRejected: true,
    riskTip: formatViolationHintText(),
    sender: { userId: 'mock_self', name: '我', avatarUrl: MOCK_CHAT_AVATAR_URL },
  });
}

/**
 * The first name gives and the following ones receive, one for each count, so there are names for
 * three counts at most.
 */
function give(gift: Fields, counts: number[]): void {
  const member = (i: number) => ({ id: `mock_member_${i}`, member_id: 9000 + i, nickname: NAMES[i] });
  const targets = counts.map((gift_num, i) => ({ ...member(i + 1), gift_num }));
  // With is_multi set, the wrapper is required: giftLinesOf makes no line of a multi sending
  // without one. No room is named, so the room check lets it pass.
  pushSendGiftBroadcast({
    msgType: EWebSocketMessageType.SEND_GIFT_BROADCAST,
    is_multi: true,
    gift_send: {
      member: { ...member(0), avatar: MOCK_CHAT_AVATAR_URL },
      gift,
      multi_gift_wrapper: [{ gift, targets }],
    },
  });
}

/**
 * One target with a count of 2, at 99 each, comes to 198 coins.
 */
export function mockGiftChatMessage(): void {
  give(
    {
      id: 8568,
      uuid: 'mock-gift-butterfly',
      name: '惊喜盒',
      icon_url: 'common/gift',
      price: 99,
      gift_count: 2,
    },
    [2],
  );
}

/**
 * Three targets with one gift each, at 39, come to 117 coins on a single line.
 */
export function mockGiftChatMessageMany(): void {
  give(
    { id: 8569, uuid: 'mock-gift-many', name: '小心心', icon_url: 'common/heart', price: 39, gift_count: 3 },
    [1, 1, 1],
  );
}

export function mockBugHelpChatMessage(state: keyof typeof BUG_CARDS = 'active'): void {
  const { eventId, msgId, progress, secondsLeft, victim } = BUG_CARDS[state];
  // The expiry is in seconds and counted from now, so the active card has 90 seconds left whenever
  // it is made.
  const card = {
    event_id: eventId,
    order_id: 10001,
    attacker_family_id: 789,
    attacker_family_name: '我家',
    attacker_member_id: 123,
    attacker_nickname: '捣蛋鬼',
    target_member_id: 321,
    progress,
    need: 3,
    expire_at: Math.floor(Date.now() / 1000) + secondsLeft,
    state,
  };
  const line = mapBugHelpFromChatEnvelope({
    member: { member_id: 321, nickname: victim, avatar_url: MOCK_CHAT_AVATAR_URL },
    chatMsg: {
      msg_id: msgId,
      meta_type: 'bug_card',
      content: BUG_CARD_CONTENT_TEMPLATE,
      extra: { bug_card: card },
    },
  });
  // Upserted instead of appended because the ids are the same at every call. The mapped sender
  // gets a wealth level added, which the envelope doesn't have.
  if (line?.sender) dataCenter().chat.upsertMessage({ ...line, sender: { ...line.sender, ...WEALTH[0] } });
}

export function mockBugHelpChatMessageAllStates(): void {
  for (const state of ['active', 'done', 'expired'] as const) mockBugHelpChatMessage(state);
}
