import { expect, test, vi } from 'vitest';
import { people } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { inSight } from '#apps/host/testing/inSight';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { Miner } from '#apps/mining/Miner';
import { profile } from '#apps/mining/profile';
import type { Node } from '#engine/scene/Node';
import { shownIn, textsIn } from '#engine/testing/shown';
import { RichText } from '#engine/view/RichText';
import { Sprite } from '#engine/view/Sprite';
import type { Fields } from '#framework/core/helpers/record';
import { dataCenter } from '#games/mining/models';
import { sampleLines } from './sampleLines';

const playing = playEachTest(profile);
const lines = sampleLines('https://pictures.test');
const roomId = String(ROOM_IDS.mining);

async function hostSays(type: string, data: Fields): Promise<void> {
  playing.host.tell({ type, data: { roomId, ...data } });
  await playing.game.play(0.1);
}

const showOnly = async (line: Fields) => {
  await hostSays('GC_ChatClear', {});
  await hostSays('GC_ChatUpsert', { id: '700', ...line });
};

const arrive = (from: number, count: number) =>
  hostSays('GC_ChatBatch', {
    msgs: Array.from({ length: count }, (_, i) => ({
      id: `line${from + i}`,
      name: '阿柚',
      text: `第${from + i}句`,
    })),
  });

const rows = () => shownIn(playing.node('PublicScreen')).filter(({ name }) => name === 'ChatMessageItem');
const part = (name: string) => rows()[0]!.find(name)!;
const bodyOf = (row: Node) => row.find('Body')!.ensure(RichText).text;
const heard = (type: RegExp) =>
  playing.host.traffic
    .filter((entry) => entry.from === 'game' && type.test(entry.type))
    .map(({ type, data }) => [type, data]);

/** The words of the rows that reach into the view, from top to bottom, with their heights on the screen. */
function inView(): [string, number][] {
  const view = playing.node('view').worldBounds();
  return rows()
    .map((row) => ({ text: bodyOf(row), ...row.worldBounds() }))
    .filter(({ y, height }) => y + height > view.y && y < view.y + view.height)
    .sort((a, b) => b.y - a.y)
    .map(({ text, y }) => [text, Math.round(y)]);
}
const wordsInView = () => inView().map(([text]) => text);

async function scrollUp(): Promise<void> {
  const { x, y } = playing.node('view').toWorld();
  await playing.game.drag({ x, y: y + 150 }, { x, y: y - 150 }, 1);
  await playing.game.play(3);
}

test('an own line shows once, though both host and server tell of it', async () => {
  await hostSays('GC_ChatClear', {});
  for (const text of ['大家好', '大家好']) {
    await playing.host.room.chat.send({ text });
    await playing.game.play(1);
  }
  expect(wordsInView()).toEqual(['大家好', '大家好']);
  const whole = {
    localId: expect.any(String),
    serverId: expect.any(String),
    wireId: expect.any(String),
    sendStatus: 2,
  };
  expect(dataCenter().chat.messages).toMatchObject([whole, whole]);
});

test('pushes without an id stay apart, and an own one is joined by the local copy that follows', async () => {
  await hostSays('GC_ChatClear', {});
  const { uid, member_id } = people[0]!;
  for (const chatMsg of [{ text: '一' }, { text: '二' }, { text: '三', msg_id: '9' }])
    await hostSays('WebSocketMessageTrans', {
      msgType: 'CHAT_MESSAGES',
      member: { uid, member_id },
      chatMsg,
    });
  await hostSays('GC_ChatUpsert', { localMsgId: 'mine', uid, text: '三' });
  expect(wordsInView()).toEqual(['一', '二', '三']);
});

test('scrolled up, 30 new lines move nothing and the tip counts them', async () => {
  await arrive(0, 90);
  expect(wordsInView().at(-1)).toBe('第89句');
  expect(rows().length).toBeLessThan(16);
  await scrollUp();
  const before = inView();
  expect(wordsInView()).not.toContain('第89句');
  expect(inSight('NewMsgTip')).toBeNull();

  // These push the oldest lines out, above the reader.
  for (let line = 90; line < 120; line++) await arrive(line, 1);
  await arrive(119, 1);
  expect(inView()).toEqual(before);
  expect(playing.read('NewMsgTip')).toEqual(['有30条新消息']);

  await playing.tap('NewMsgTip');
  await arrive(120, 1);
  expect(wordsInView().at(-1)).toBe('第120句');
  expect(inSight('NewMsgTip')).toBeNull();
});

test('the chat folds away for a player, and shows what came meanwhile when it is opened', async () => {
  await new Miner(playing).sitDown();
  expect(inSight('ChatDrawer')).toBeNull();
  await arrive(0, 20);
  await playing.tap('PublicScreenToggle', 0.3);
  expect(playing.node('ChatDrawer').x).toBe(0);
  expect(wordsInView().at(-1)).toBe('第19句');
});

test('a room change empties the chat and its tip, and the old room’s lines stay out', async () => {
  await arrive(0, 40);
  await scrollUp();
  await arrive(40, 3);
  expect(inSight('NewMsgTip')).not.toBeNull();
  await playing.host.room.enter(ROOM_IDS.otherMining);
  await playing.game.play(1.5);
  await arrive(43, 1);
  expect(inSight('NewMsgTip')).toBeNull();
  expect(wordsInView()).toEqual([]);
  await playing.host.room.chat.send({ text: '新房间' });
  await playing.game.play(1);
  expect(wordsInView()).toEqual(['新房间']);
});

const TAGGED = '<b>&lt;<img src=x/>';
test.each([
  ['a name', { name: TAGGED, text: '好' }],
  ['a text', { text: TAGGED }],
  ['a quote', { text: '好', quote: { sender_nickname: TAGGED } }],
  ['a notice', { metaType: 'join_room', member: { nickname: TAGGED } }],
])('tags in %s stay text', async (_, line) => {
  await showOnly(line);
  expect(textsIn(rows()[0]!).join('')).toContain(TAGGED);
});

test.each<[string, unknown]>([
  ['no record', null],
  ['half a JSON text', '{"id":'],
  ['no id', { text: '无名' }],
  [
    'wrong types',
    { id: 'x', text: {}, member: 7, mentions: 'a', actions: [null], quote: { preview: { toString: 1 } } },
  ],
  ['absurd sizes', { id: 'x', metaType: 'image', imageUrl: 'nowhere', imageWidth: -1, imageHeight: 1e308 }],
  ['an unknown relation', { id: 'x', metaType: 'join_room', relationType: 99, member: [] }],
])('a line with %s spoils no other', async (_, broken) => {
  await hostSays('GC_ChatClear', {});
  await hostSays('GC_ChatBatch', { msgs: [{ id: 'a', text: '前' }, broken, { id: 'b', text: '后' }] });
  expect([wordsInView()[0], wordsInView().at(-1)]).toEqual(['前', '后']);
  expect(console.error).not.toHaveBeenCalled();
});

test('a row is reused for every kind of line, finds its pictures and keeps nothing of the line before', async () => {
  const partsOfRow = () => shownIn(rows()[0]!).map(({ name }) => name);
  await showOnly(lines.text);
  const [row, plain] = [rows()[0], partsOfRow()];
  for (const line of Object.values(lines)) {
    await showOnly(line);
    expect(rows()).toEqual([row]);
    await showOnly(lines.text);
    expect(partsOfRow()).toEqual(plain);
  }
  expect(vi.mocked(console.warn).mock.calls.join()).not.toContain('mining/room/chat');
});

test.each<[keyof typeof lines, string, string[]]>([
  ['reply', '回复 阿柚：[图片/表情]\n来了', ['Avatar', 'NameDecorations']],
  ['rejected', '加我\n该消息涉及违规内容，仅你可见', ['Avatar', 'NameDecorations', 'SendFailure']],
  ['image', '', ['Avatar', 'NameDecorations']],
  ['entry', '你的  木子 加入房间', ['Avatar']],
  ['invite', '周末矿工局\n就差你了', ['NameDecorations']],
  ['friend', '阿柚 同意 木子 的申请 恭喜他们成为玩伴', []],
])('what the row of the line "%s" shows', async (kind, words, beside) => {
  await showOnly(lines[kind]);
  expect(bodyOf(rows()[0]!)).toBe(words);
  expect(['Avatar', 'NameDecorations', 'SendFailure'].filter((name) => part(name).active)).toEqual(beside);
});

const TAPS = /^PL_(Open|Preview|Retry|RoomChatAction)/;
const withPet = { ...lines.text, pet: { pet_id: 1 }, nativeId: 'n' };
test.each<[string, Fields, unknown[]]>([
  ['Avatar', lines.text, [['PL_OpenMember', { memberId: 'ayou', nickname: '阿柚' }]]],
  ['NameDecorations', withPet, [['PL_OpenChatMember', { nativeId: 'n', roomId }]]],
  ['Avatar', { name: '无号', text: '好' }, []],
  ['Media', lines.image, [['PL_PreviewChatImage', { url: lines.image.meta.url }]]],
  ['Media', lines.dice, []],
  ['SendFailure', lines.failed, [['PL_RetryChatMessage', { localMsgId: 'unsent' }]]],
  ['SendFailure', lines.rejected, []],
  ['ChatAction_do0', lines.buttons, [['PL_RoomChatAction', { nativeId: 'handle', action: 'do0', roomId }]]],
  ['ChatAction_do1', lines.buttons, []],
])('what a tap on %s asks of the host (%#)', async (name, line, asked) => {
  await showOnly(line);
  await playing.tap(part(name));
  expect(heard(TAPS)).toEqual(asked);
});

test('a name under a quote is a link to that member, and a long press on it still a reply', async () => {
  await showOnly({ ...withPet, quote: { preview: '在吗' } });
  const { x, y, width, height } = part('Body')
    .ensure(RichText)
    .boxes.find(({ run }) => 'text' in run && run.text === '@木子')!;
  const at = part('Body').toWorld(x + width / 2, y + height / 2);
  await playing.game.drag(at, at, 0.05);
  await playing.game.play(1);
  expect(heard(TAPS)).toEqual([['PL_OpenMember', { memberId: 'muzi', nickname: '木子' }]]);
  await playing.game.drag(at, at, 0.65);
  expect(heard(TAPS).map(([type]) => type)).toEqual(['PL_OpenMember', 'PL_OpenInput']);
});

test('a button takes neither a swipe nor the second of a double tap', async () => {
  await showOnly(lines.buttons);
  const button = part('ChatAction_do0');
  await playing.game.drag(button.toWorld(-10), button.toWorld(10));
  expect(heard(TAPS)).toHaveLength(0);
  for (const pause of [0.2, 0.5, 0.1]) await playing.tap(button, pause);
  expect(heard(TAPS)).toHaveLength(2);
});

test('a long press on a bubble begins a reply', async () => {
  await showOnly(lines.reply);
  const at = part('Bubble').toWorld(8, -8);
  await playing.game.drag(at, at, 0.45);
  await playing.game.play(1);
  expect(heard(TAPS)).toEqual([]);
  await playing.game.drag(at, at, 0.65);
  const quote = {
    msg_id: '700',
    sender_id: '12',
    sender_nickname: '木子',
    meta_type: 'text',
    preview: '来了',
  };
  expect(heard(TAPS)).toEqual([['PL_OpenInput', { mode: 'text', quote }]]);
});

test('a framed bubble is asked for once in each visit, and only a picture of its size is shown', async () => {
  vi.spyOn(playing.game.assets, 'loadImage').mockImplementation(async () =>
    playing.game.assets.frame('common/white'),
  );
  await showOnly(lines.framed);
  const size = { width: Math.ceil(part('Bubble').width), height: Math.ceil(part('Bubble').height) };
  const answer = { nativeId: 'framed', image: 'data:image/png;base64,AAAA', color: '#7A4A2A', ...size };
  await hostSays('GC_ChatBubble', { ...answer, height: size.height + 1 });
  expect(part('NativeChatBubble').getComponent(Sprite)).toBeNull();
  await hostSays('GC_ChatBubble', answer);
  expect(part('NativeChatBubble').getComponent(Sprite)?.frame).toBeTruthy();
  const request = ['PL_RoomChatBubble', { nativeId: 'framed', roomId, ...size }];
  expect(heard(/ChatBubble/)).toEqual([request]);

  await playing.host.room.enter();
  await playing.game.play(2);
  await hostSays('GC_ChatUpsert', { id: '700', ...lines.framed });
  expect(heard(/ChatBubble/)).toEqual([request, request]);
});
