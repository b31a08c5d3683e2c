import { expect, test } from 'vitest';
import { normalizeMiningChatColor, parseMiningChatMessage } from './parseMiningChatMessage';

const parse = (fields: object) => parseMiningChatMessage({ id: 'm1', ...fields })!;
const textsOf = (fields: object) =>
  parse(fields).runs?.map((run) => run.text ?? `<${run.localImage ?? 'image'}>`);

test('an ordinary message holds what the host gave and nothing else', () => {
  const member = { member_id: 'enc-7', id: 7, nickname: 'Mia', avatar_url: 'https://a/7.png' };
  expect(
    parseMiningChatMessage(
      JSON.stringify({ id: '42', text: ' hello ', created_timestamp: 1_700_000_000, member }),
    ),
  ).toEqual({
    id: '42',
    serverId: '42',
    wireId: 'wire:["enc-7",1700000000000,"text"," hello ",""]',
    timestamp: 1_700_000_000_000,
    text: ' hello ',
    name: 'Mia',
    senderId: 'enc-7',
    senderUid: '7',
    avatarUrl: 'https://a/7.png',
    medalUrl: '',
    titleUrl: '',
    pendantUrl: '',
    nameColors: [],
    pkTag: '',
    sex: null,
    namingName: '',
    namingType: '',
    namingExpireAt: 0,
    newFlag: false,
    fishingFlag: false,
    acceptFlag: false,
  });
});

test.each([
  ['not json'],
  ['[1]'],
  [null],
  [{ text: 'hi' }],
  [{ text: 'hi', timestamp_ms: 5 }],
  [{ memberId: 3 }],
])('%o is no message', (source) => {
  expect(parseMiningChatMessage(source)).toBeUndefined();
});

test('the same content relayed twice without an id is the same message', () => {
  const content = { timestamp_ms: 5, memberId: 3, metaType: 'IMAGE', meta: { url: 'https://a/"b".png' } };
  const first = parseMiningChatMessage(content);
  expect(first?.id).toBe(String.raw`wire:["3",5,"image","","https://a/\"b\".png"]`);
  expect(parseMiningChatMessage({ ...content })?.id).toBe(first?.id);
});

test.each([
  [{ id: 'abc' }, { id: 'abc' }],
  [{ id: 12 }, { id: '12' }],
  [
    { localMsgId: ' ', msg_id: 9 },
    { id: 'm1', serverId: '9' },
  ],
  [{ localMsgId: 'null' }, { id: 'm1' }],
  [
    { localMsgId: 'l1', serverMsgId: '8' },
    { id: 'l1', localId: 'l1', serverId: '8' },
  ],
])('the ids of %o', (fields, ids) => {
  expect(parse(fields)).toEqual(ids);
});

test('long texts are cut and unusable actions dropped', () => {
  const action = (text: unknown, enabled?: boolean) => ({ kind: 'copy', text, enabled });
  const actions = [action(5), action('x'.repeat(30)), action('b', false), action('c'), action('d')];
  const message = parse({ text: 'x'.repeat(2500), name: 'n'.repeat(50), actions });
  expect(message.text).toHaveLength(2000);
  expect(message.name).toHaveLength(40);
  expect(message.actions).toEqual([
    { kind: 'copy', text: 'x'.repeat(20), enabled: true },
    { kind: 'copy', text: 'b', enabled: false },
    { kind: 'copy', text: 'c', enabled: true },
  ]);
});

test.each([
  [{ metaType: 'dice', text: '9' }, { dice: 6 }],
  [{ metaType: 'dice', text: 'x' }, { dice: 1 }],
  [
    { metaType: 'gif', meta: { url: 'u', w: '0', h: 40 } },
    { text: '[表情]', imageUrl: 'u', imageWidth: 120, imageHeight: 40 },
  ],
  [
    { status: 2, sendStatus: 2 },
    { riskRejected: true, sendStatus: 3 },
  ],
  [
    { status: 1, sendStatus: 2 },
    { riskRejected: false, sendStatus: 2 },
  ],
  [{ quoteSummary: 'hey', quoteMsgId: 0 }, { quote: { msg_id: '', preview: 'hey' } }],
  [{ extra: { quote: { msg_id: 4, sender_id: 5 } } }, { quote: { msg_id: '4', sender_id: 5 } }],
  [{ bgColor: '#80FF0000' }, { bgColor: '#FF000080', borderColor: '#FF000080' }],
  [{ bgColor: '#FF0000' }, { bgColor: '#FF000033', borderColor: '#FF0000' }],
])('%o', (fields, expected) => {
  expect(parse(fields)).toMatchObject(expected);
});

test('only colours are colours', () => {
  for (const value of ['red', '#FFF', '#GG0000', '#FF0000;', 0xff0000]) {
    expect(normalizeMiningChatColor(value)).toBeUndefined();
  }
});

test('names in a text open profiles, placed mentions first', () => {
  const text = '@Mia hi Mia and Miami';
  const mentions = [
    { id: 1, start: 0, end: 4 },
    { id: 2, start: 16, end: 99, nickname: 'Miami' },
    { id: 3, start: 0, end: 4, is_all: true },
  ];
  expect(parse({ text, mentions, receiver: { id: 9, nickname: 'Mia' } }).links).toEqual([
    { start: 0, end: 4, uid: '1', name: 'Mia' },
    { start: 8, end: 11, uid: '9', name: 'Mia' },
    { start: 16, end: 19, uid: '9', name: 'Mia' },
  ]);
});

test.each([{ uid: 0 }, { id: '0', uid: '0' }])('a name with the id %o opens nothing', (ids) => {
  const person = { ...ids, nickname: 'Mia' };
  const lines = [
    { text: 'hi Mia', receiver: person },
    { text: 'hi Mia', mentions: [{ ...person, start: 3, end: 6 }] },
    { metaType: 'follow_operate', member: person },
    { metaType: 'join_room', member: person },
  ];
  expect(lines.flatMap((line) => parse(line).links ?? [])).toEqual([]);
});

const gift = {
  member: { id: 1, nickname: 'Ann' },
  targets: [
    { id: 2, nickname: 'Bo', gift_num: 2 },
    { id: 3, nickname: 'Cy', gift_num: '3', sharing_balance: 129 },
  ],
  gift: { name: 'Rose', price: 10 },
  blind_box_gift: { name: 'Star', price: 99 },
};

test.each<[string, object, string]>([
  ['the giver', { metaType: 'send_gift', selfUid: 1 }, '我 送给 Bo x2、Cy x3 Rose\n我的 财富值 +50'],
  ['a target', { metaType: 'send_gift', selfUid: 2 }, 'Ann 送给 Bo x2、Cy x3 Rose'],
  [
    'a blessing',
    { metaType: 'send_gift', come_from: 'bless', selfUid: 1 },
    '我 给 Bo、Cy 送上祝福 Rosex1\n我的 财富值 +20',
  ],
  [
    'a blind box',
    { metaType: 'blind_box_send_gift', selfUid: 3 },
    'Ann 从【Orvessa】开出价值99银币的 Star送给了Bo x2、Cy x3 \n我获得12银币',
  ],
  ['a keepsake', { metaType: 'keepsake_gift', selfUid: 1 }, 'Ann 向Bo、Cy 赠送了Rose，\n发送申请'],
])('a gift as read by %s', (_, fields, text) => {
  expect(parse({ giftSend: gift, ...fields }).text).toBe(text);
});

test('wealth is not shown for gifts that hide it', () => {
  const textOf = (fields: object) =>
    parse({ metaType: 'send_gift', selfUid: 1, gift_send: { ...gift, gift: { ...gift.gift, ...fields } } })
      .text;
  expect(textOf({ extend: '{"no_show_wealth":true}' })).not.toContain('财富值');
  expect(textOf({ cost_type: 1 })).not.toContain('财富值');
  expect(textOf({ extend: '{broken' })).toContain('财富值 +50');
});

test('the runs of a notice replace its text and its links', () => {
  const message = parse({
    metaType: 'add_friend_apply',
    text: 'ignored',
    showType: 1,
    sender: { id: 1, nickname: 'Ann' },
    receiver: { id: 2, nickname: 'Bo' },
  });
  expect(message).toMatchObject({
    notice: true,
    rowLayout: 'inline',
    cardStyle: 'friend',
    text: 'Ann 同意 Bo 的申请 恭喜他们成为玩伴',
    links: [
      { start: 0, end: 4, uid: '1', name: 'Ann' },
      { start: 7, end: 10, uid: '2', name: 'Bo' },
    ],
  });
});

test('a member without an id is not taken for a viewer whose id is unknown', () => {
  expect(parse({ metaType: 'follow_operate', member: { nickname: 'Ann' } }).text).toBe('Ann 关注了你');
});

const newcomer = {
  nickname: 'Ann',
  wealth_info: { wealth_lv: 12, wealth_class: 9 },
  is_meng_new: 1,
  pk_tag: 'Owls',
  sex: 1,
  brand: { color_nick: ['#111111', 'oops', '#222222'] },
};

test.each<[string, object, string[]]>([
  [
    'a line',
    { metaType: 'nickname', text: 'hi' },
    ['<public_live_assets_level_7>', '<icon_league_punish_female>', 'A', 'n', 'n', '：', 'hi'],
  ],
  [
    'an entry',
    { metaType: 'join_room', relationType: 2, needShowColon: false },
    [
      '你的 ',
      '闺蜜',
      ' ',
      '<public_live_assets_level_7>',
      '<public_live_ic_new_flag>',
      'A',
      'n',
      'n',
      ' 加入房间',
    ],
  ],
  [
    'a blessing entry',
    { metaType: 'join_room', come_from: 'bless', showWealthLevel: false },
    ['<public_live_assets_level_7>', 'Ann', ' 进入直播间送祝福'],
  ],
])("the sender's decorations in %s", (_, fields, texts) => {
  expect(textsOf({ member: newcomer, ...fields })).toEqual(texts);
});

test('name colours share the letters out', () => {
  const member = { nickname: '四👍🏽字名', brand: { color_nick: ['#111111', '#222222'] } };
  const runs = parse({ metaType: 'join_room', member }).runs!.slice(0, 4);
  expect(runs.map(({ text, color }) => `${text}${color}`)).toEqual([
    '四#111111',
    '👍🏽#111111',
    '字#222222',
    '名#222222',
  ]);
});

test.each<[string, object, object]>([
  ['tips', {}, { text: '平台公示：请文明聊天，谨防诈骗。' }],
  ['hint_text', { text: 'Hush', contentColor: '#123456' }, { runs: [{ text: 'Hush', color: '#123456' }] }],
  ['skill', { text: 'plain' }, { text: 'plain' }],
  ['follow', { sender: { nickname: 'Ann' } }, { text: 'Ann向你碰拳', cardStyle: 'follow' }],
  [
    'skill',
    { skillInfo: { member: { nickname: 'Ann' }, target: { nickname: 'Bo' }, skill_name: '雷' } },
    { text: 'Ann 对 Bo 释放了 1次 雷 技能' },
  ],
  [
    'host_mic_reward_invite',
    { host_mic_reward_invite: { member: { nickname: 'Clementine' }, on_live_mins: 5 } },
    { text: '邀请 Cleme... 上麦并停留5分钟，完成可得0红钻', cardStyle: 'task' },
  ],
  [
    'invite_league_to_room',
    { ext: { title_theme: 'Owls', background: 'u', n_type: '2' } },
    { text: 'Owls', rowLayout: 'card', cardDescription: '', cardImageUrl: 'u', inviteType: 2 },
  ],
  ['invite_league_to_room', {}, { text: '邀请你加入房间', cardImageUrl: '' }],
  [
    'fleet_invite',
    {
      room: {
        ext: { leader: { nickname: 'Ann', location: { province: '浙江' } }, game_card: { area: '一区' } },
        online_avatar_list: ['1', '2', '3', '4'],
      },
    },
    { text: 'Ann\n浙江 - 一区\n', cardAvatars: ['1', '2', '3'], cardStyle: 'fleet' },
  ],
])('a notice of kind %s with %o', (metaType, fields, expected) => {
  expect(parse({ metaType, ...fields })).toMatchObject({ notice: true, ...expected });
});
