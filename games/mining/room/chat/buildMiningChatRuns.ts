import { shortened } from '#framework/core/helpers/format';
import { asRecord, type Fields, isRecord, listOf, toNumber } from '#framework/core/helpers/record';
import { avatarRuns, badgeRun, GOLD, isViewer, personRun, RELATION_NAMES } from './chatRunPieces';
import { giftOf, plainText } from './chatValues';
import { giftRuns } from './giftRuns';
import type { MiningChatCardStyle, MiningChatMessage, MiningChatRun } from './MiningChatMessage';
import { senderRuns } from './senderRuns';

interface Notice {
  /** The host's record. */
  input: Fields;
  kind: string;
  sender: Fields;
  /** The viewer's own user id, empty when it is not known. */
  viewer: string;
  /** What has been read of the message so far. */
  message: MiningChatMessage;
}

type NoticeFields = Partial<MiningChatMessage> & { runs: MiningChatRun[] };

const CARD_TEXT = '#333333';

const NOTICES = new Map<string, (notice: Notice) => NoticeFields | undefined>([
  ['send_gift', gift],
  ['blind_box_send_gift', gift],
  ['keepsake_gift', gift],
  ['add_friend_apply', friendRequest],
  ['skill', skill],
  ['attention', attention],
  ['follow', follow],
  ['follow_operate', followBack],
  ['join_room', entry],
  ['nickname', nickname],
  ['tips', tip('平台公示：请文明聊天，谨防诈骗。', '#DDFFF7')],
  ['tips2', tip('平台用户所有行为均为个人行为，与平台无关', '#DDFFF7')],
  ['add_playmate_tip', tip('一起上麦这么久，可以加对方玩伴方便沟通')],
  ['invite_add_playmate_tip', tip('一起上麦这么久，邀请对方加你玩伴')],
  ['hint_text', tip('')],
  ['host_mic_reward_invite', micTask],
  ['invite_league_to_room', roomInvitation],
  ['fleet_invite', teamInvitation],
]);

/** The ready-made text of a notice and the shape of its row; nothing for ordinary messages. */
export function buildMiningChatRuns(notice: Notice): NoticeFields | undefined {
  return NOTICES.get(notice.kind)?.(notice);
}

function inline(runs: MiningChatRun[], cardStyle?: MiningChatCardStyle): NoticeFields {
  return cardStyle === undefined ? { rowLayout: 'inline', runs } : { rowLayout: 'inline', cardStyle, runs };
}

function gift({ input, kind, viewer }: Notice): NoticeFields | undefined {
  const send = giftOf(input);
  if (!send) return undefined;
  const runs = giftRuns(kind, send, viewer, input.come_from === 'bless');
  return inline(runs, kind === 'keepsake_gift' ? 'keepsake' : undefined);
}

function friendRequest({ input, viewer }: Notice): NoticeFields {
  const from = asRecord(input.sender);
  const to = asRecord(input.receiver);
  const accepted = toNumber(input.showType) === 1;
  const others = isViewer(from, viewer) || isViewer(to, viewer) ? '' : '他们';
  return inline(
    [
      personRun(from, viewer, '我', ' '),
      { text: accepted ? '同意 ' : '向 ' },
      personRun(to, viewer, '我', ' '),
      { text: accepted ? `的申请 恭喜${others}成为玩伴` : '发起玩伴申请' },
    ],
    'friend',
  );
}

function skill({ input, viewer }: Notice): NoticeFields | undefined {
  if (!isRecord(input.skillInfo)) return undefined;
  const { member, target, hit_times, skill_name } = input.skillInfo;
  const victim = asRecord(target);
  return inline([
    ...avatarRuns(asRecord(member)),
    personRun(asRecord(member), viewer, '我', ' '),
    { text: '对 ' },
    personRun(victim, viewer, plainText(victim.nickname) || '用户'),
    { text: ` 释放了 ${plainText(hit_times ?? 1)}次 ${plainText(skill_name) || ' '} 技能` },
  ]);
}

function attention({ input, sender }: Notice): NoticeFields {
  const member = asRecord(input.attentionMember ?? sender);
  return inline([...avatarRuns(member, 60), { text: '连麦成功，关注解锁亲密度', size: 26 }], 'attention');
}

function follow({ sender }: Notice): NoticeFields {
  const text = `${plainText(sender.nickname)}向你碰拳`;
  return inline([...avatarRuns(sender, 60), { text, color: '#602398', size: 28 }], 'follow');
}

function followBack({ input, sender, viewer }: Notice): NoticeFields {
  const text = toNumber(input.followType) === 3 ? '回关了你' : '关注了你';
  return inline([...avatarRuns(sender, 60), personRun(sender, viewer, '你', ' '), { text, bold: true }], '');
}

function entry({ input, message }: Notice): NoticeFields {
  const relationType = toNumber(input.relationType) || -1;
  const relation = RELATION_NAMES[relationType] ?? '';
  const blessing = input.come_from === 'bless';
  const known = [
    { text: '你的 ' },
    { text: relation, ...badgeRun(`relation_${relationType}`, 56, 28, relation) },
    { text: ' ' },
  ];
  return {
    rowLayout: 'join',
    relationType,
    runs: [
      ...(relationType > 0 ? known : []),
      ...senderRuns(message, true, blessing),
      { text: blessing ? ' 进入直播间送祝福' : ' 加入房间' },
    ],
  };
}

function nickname({ input, message }: Notice): NoticeFields {
  const colon = { text: input.needShowColon === false ? ' ' : '：', color: GOLD };
  const text = { text: message.text ?? '' };
  return { rowLayout: 'join', runs: [...senderRuns(message, false, false), colon, text] };
}

function tip(standard: string, color?: string): (notice: Notice) => NoticeFields {
  return ({ input, kind, message }) => {
    const run: MiningChatRun = { text: plainText(input.text ?? asRecord(input.meta).content ?? standard) };
    const runColor = color ?? message.contentColor;
    if (runColor) run.color = runColor;
    if (kind !== 'hint_text') run.bold = true;
    return inline([run]);
  };
}

function micTask({ input, sender }: Notice): NoticeFields {
  const task = asRecord(input.host_mic_reward_invite);
  const name = plainText(asRecord(task.member ?? sender).nickname) || 'TA';
  const strong = { color: GOLD, bold: true };
  return inline(
    [
      badgeRun('ic_host_mic_reward_task_badge', 120, 40),
      { text: '邀请 ' },
      { text: shortened(name, 5, '...'), color: GOLD },
      { text: ' 上麦并停留' },
      { text: plainText(task.on_live_mins) || '0', ...strong },
      { text: '分钟，完成可得' },
      { text: plainText(task.reward_score) || '0', ...strong, size: 28 },
      { text: '红钻', ...strong },
    ],
    'task',
  );
}

function roomInvitation({ input, message }: Notice): NoticeFields {
  const { title_theme, desc, background, n_type } = asRecord(input.ext);
  const cardTitle = plainText(title_theme);
  const cardDescription = plainText(desc);
  const text = [cardTitle, cardDescription].filter(Boolean).join('\n') || message.text || '邀请你加入房间';
  return {
    rowLayout: 'card',
    cardStyle: 'invite',
    cardTitle,
    cardDescription,
    cardImageUrl: plainText(background),
    inviteType: toNumber(n_type),
    runs: [{ text, color: CARD_TEXT }],
  };
}

function teamInvitation({ input }: Notice): NoticeFields {
  const room = asRecord(input.room);
  const leader = asRecord(asRecord(room.ext).leader);
  const card = asRecord(asRecord(room.ext).game_card);
  const cardTitle = plainText(leader.nickname);
  const cardDescription = `${plainText(asRecord(leader.location).province)} - ${plainText(card.area)}`;
  const style = { color: CARD_TEXT, bold: true };
  return {
    ...inline(
      [
        { text: cardTitle, ...style, size: 22 },
        { text: `\n${cardDescription}`, ...style, size: 18 },
        { text: `\n${plainText(card.nickname)}`, ...style, size: 22 },
      ],
      'fleet',
    ),
    cardTitle,
    cardDescription,
    cardAvatars: listOf(room, 'online_avatar_list').slice(0, 3).map(plainText),
    cardAvatar: plainText(leader.avatar_url || leader.avatar),
    cardSex: toNumber(leader.sex),
  };
}
