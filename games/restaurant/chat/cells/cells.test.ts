import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { RichText } from '#engine/view/RichText';
import { App } from '#framework/core/App';
import { ok, slowly } from '#framework/core/gameFixture';
import type { Fields } from '#framework/core/helpers/record';
import type { ChatMessageType } from '#games/restaurant/chat/ChatMessage';
import { type ChatFixture, said, startChat } from '#games/restaurant/chat/chatFixture';
import { dataCenter } from '#games/restaurant/models';
import { AYOU, cookingSeat, DOUDOU, ME } from '#games/restaurant/testing/madeUpRoom';

let chat: ChatFixture;
beforeEach(async () => {
  chat = await startChat();
  const { image } = nodeLoader;
  // A picture's address says how large it is; one that doesn't is broken.
  vi.spyOn(nodeLoader, 'image').mockImplementation(async (address) => {
    if (!address.includes('pictures.test')) return image(address);
    const [, width, height] = /(\d+)x(\d+)/.exec(address) ?? [];
    if (!width) throw new Error('404');
    return { width: Number(width), height: Number(height), image: null };
  });
});
afterEach(() => chat.game.dispose());

const picture = (name: string) => ({
  meta_type: 'image',
  meta: { url: `https://pictures.test/${name}.png` },
});
const gift = (nickname: string) => ({
  meta_type: 'gift_card',
  extra: { gift_card: { targets: [{ ...DOUDOU, nickname }] } },
});
const bug = (more: Fields = {}) => ({
  meta_type: 'bug_card',
  content: '',
  extra: { bug_card: { event_id: 55, order_id: 88, expire_at: Math.floor(Date.now() / 1000) + 91, ...more } },
});
const preview = () => App.instance.uiManager.getUI('ChatImagePreviewPopup');
const richTextOf = (id: number) =>
  [...chat.cell(id).walk()].flatMap((node) => node.getComponent(RichText) ?? [])[0]!;

async function tapWords(id: number, words: string): Promise<void> {
  const text = richTextOf(id);
  const box = text.boxes.find(({ run }) => 'text' in run && run.text === words)!;
  await chat.game.tap(text.node, box.x + box.width / 2, box.y + box.height / 2);
}

test.each<[string, Fields, number]>([
  ['a text', {}, 128],
  ['three lines', { content: '一\n二\n三' }, 184],
  ['a quote', { quote: { preview: '很长'.repeat(20) } }, 164],
  ['a quoted picture', { quote: { meta_type: 'image', preview: 'https://pictures.test/9x9.png' } }, 176],
  ['a refused text', { status: 2, risk_tip: '很长'.repeat(40) }, 200],
  ['a small picture', picture('100x50'), 194],
  ['a tall picture', picture('1000x2000'), 274],
  ['a notice', { meta_type: 'hint' }, 80],
  ['a gift', gift('豆豆'), 176],
  ['a call for help', bug(), 258],
])('%s has its height and stays inside the list', async (_, fields, height) => {
  chat.history([said(1, fields), said(2)]);
  await chat.game.play(0.1);
  expect([chat.cell(1).height, chat.cell(1).y - chat.cell(2).y]).toEqual([height, height + 24]);
  const rightOf = (node: Node) => node.worldBounds().x + node.worldBounds().width;
  const parts = [...chat.cell(1).walk()].filter((node) => node.activeInHierarchy);
  expect(Math.max(...parts.map(rightOf))).toBeLessThan(rightOf(chat.list.node));
});

test.each(['团子', '爱吃三文鱼的小猫咪', '爱吃三文鱼的小猫咪'.repeat(4)])(
  'a call for help against a bug of %s ends above its button',
  (attacker_nickname) => {
    chat.say(said(1, bug({ attacker_nickname, attacker_family_name: '隔壁小馆' })));
    const [words, button] = ['Body', 'HelpBtn'].map((name) => chat.partOf(1, name).worldBounds());
    expect(words!.y).toBeGreaterThan(button!.y + button!.height);
  },
);

test('a line of 10 kB, a broken picture and a line of an unknown kind spoil no other', async () => {
  chat.history([
    said(1),
    said(2, { content: '很长 long @谁 '.repeat(600) }),
    said(3, picture('gone')),
    said(4),
  ]);
  dataCenter().chat.appendMessages([{ id: '5', type: 'vote' as ChatMessageType }]);
  chat.say(said(6));
  await chat.game.play(20);
  chat.list.scrollToKey('3');
  expect([1, 4, 6].map((id) => chat.readLine(id)[1])).toEqual(['第1句', '第4句', '第6句']);
  expect([chat.cell(3).height, chat.readLine(5)]).toEqual([274, []]);
  for (const id of [1, 2, 3, 4, 5])
    expect(chat.cell(id).y - chat.cell(id + 1).y).toBe(chat.cell(id).height + 24);
  expect(chat.cell(2).height).toBe(100 + richTextOf(2).block.lineCount * 28);
});

test('a reused cell keeps nothing of its last line', async () => {
  const refused = { member: { ...ME, wealth_lv: 8 }, status: 2, quote: { preview: '那句' }, timestamp_ms: 1 };
  chat.history([said(1, refused), said(2, picture('100x50'))]);
  await chat.game.play(0.1);
  const cells = [chat.cell(1), chat.cell(2)];
  expect(chat.readLine(1)).toEqual(
    expect.arrayContaining(['家族长', 'Lv.8', '回复：那句', '该消息涉及违规内容，仅你可见']),
  );
  dataCenter().chat.reset();
  chat.history([said(3, { quote: { sender_nickname: '豆豆' } }), said(4, picture('gone'))]);
  expect([chat.cell(3), chat.cell(4)].map((cell) => cells.indexOf(cell))).toEqual([0, 1]);
  expect([chat.readLine(3), chat.partOf(3, 'SendFail'), chat.cell(4).height]).toEqual([
    ['阿柚', '回复 豆豆：', '第3句'],
    null,
    274,
  ]);
});

describe('tags', () => {
  const nickname = '<b><on click="onHintLinkClick" param="/pay">点</on></b>';
  const mentions = [{ ...DOUDOU, nickname }];

  test.each<[string, () => void]>([
    ['a text', () => chat.say(said(1, { content: `@${nickname}`, mentions }))],
    [
      'a hint',
      () => chat.say(said(1, { meta_type: 'hint', content: `@${nickname} 塞了***差评***`, mentions })),
    ],
    [
      'a skill',
      () => chat.roomPush('ReleaseSkillBroadcast', { msg_id: 1, skill_data: { member: { nickname } } }),
    ],
    ['a gift', () => chat.say(said(1, gift(nickname)))],
    [
      'a call for help',
      () => chat.say(said(1, bug({ attacker_nickname: nickname, attacker_family_name: nickname }))),
    ],
  ])('in a nickname stay text in %s', (_, send) => {
    send();
    expect(richTextOf(1).text).toContain(`@${nickname}`);
    expect(richTextOf(1).runs.filter(({ tap }) => tap?.startsWith('onHintLinkClick'))).toEqual([]);
  });

  test("and stars of the server's hints are shown, and their links lead somewhere", async () => {
    const link = { title: '去处理', url: ' /friend/live ' };
    chat.say(said(1, { meta_type: 'hint', hint: { content: '***危机***和**平安**，**a*b**', link } }));
    chat.say(
      said(2, { meta_type: 'hint', content: '<on click="onHintLinkClick" param="/shop">商店</on>**' }),
    );
    expect(richTextOf(1).runs.slice(0, 4)).toEqual([
      { text: '危机', color: '#E3170C', bold: true },
      { text: '和', color: '#9A7939' },
      { text: '平安', color: '#5C9E48', bold: true },
      { text: '，**a*b**', color: '#9A7939' },
    ]);
    await tapWords(1, '去处理');
    await tapWords(2, '商店');
    expect(chat.told('PL_Navigate')).toEqual([{ jump_route: '/friend/live' }, { jump_route: '/shop' }]);
  });
});

describe('presses', () => {
  const inputs = () => chat.told('qz_restaurant_open_input');
  const at = { mode: 'text', atName: '阿柚', atUid: AYOU.id, atMemberId: AYOU.member_id };

  test('on an avatar or a listed mention open a profile; a long one addresses anybody but oneself', async () => {
    const mentions = [DOUDOU, { is_all: true, id: 'all' }];
    chat.history([said(1, { content: '@豆豆 @所有人 @谁', mentions }), said(2, { member: ME })]);
    for (const words of ['@豆豆', '@所有人', '@谁']) {
      await tapWords(1, words);
      // Long enough for a press whose end was missed.
      await chat.game.play(0.5);
    }
    for (const id of [1, 2]) {
      await chat.game.tap(chat.partOf(id, 'Avatar'));
      await chat.hold(chat.partOf(id, 'Avatar'));
    }
    const profiles = [DOUDOU, AYOU, ME].map(({ id, nickname }) => ({ memberId: id, nickname }));
    expect([chat.told('qz_restaurant_open_member'), inputs()]).toEqual([profiles, [at]]);
  });

  test.each([
    ['Bubble', { content: `${'字'.repeat(38)}👍🏽字` }, 'text', '字'.repeat(38)],
    ['Body', { content: '@豆豆', mentions: [DOUDOU] }, 'text', '@豆豆'],
    ['MessageImage', picture('9x9'), 'image', 'https://pictures.test/9x9.png'],
  ])('that are long quote a %s, and open nothing', async (name, fields, meta_type, words) => {
    chat.say(said(1, fields));
    await chat.hold(chat.partOf(1, name));
    const quote = {
      msg_id: '1',
      sender_id: AYOU.member_id,
      sender_nickname: '阿柚',
      meta_type,
      preview: words,
    };
    expect(inputs()).toEqual([{ ...at, quote }]);
    expect([preview(), chat.told('qz_restaurant_open_member')]).toEqual([null, []]);
  });

  test('that are long and end with a swipe leave the next tap on a picture alone', async () => {
    chat.say(said(1, picture('9x9')));
    await chat.game.play(0.1);
    const { x, y } = chat.partOf(1, 'MessageImage').toWorld(5, -5);
    chat.game.input.press(0, x, y);
    await chat.game.play(0.6);
    chat.game.input.cancel(0);
    await chat.game.play(0.1);
    expect([inputs().length, preview()]).toEqual([1, null]);
    await chat.game.tap(chat.partOf(1, 'MessageImage'));
    expect(preview()).not.toBeNull();
  });

  test("on a quote's picture open it as wide as the screen, until a tap closes it", async () => {
    chat.history([said(1, picture('100x50')), said(2, { quote: { meta_type: 'image', msg_id: 1 } })]);
    await chat.game.play(0.1);
    await chat.hold(chat.partOf(2, 'QuoteThumb'));
    await chat.game.play(0.1);
    const shown = preview()!.node.find('Content')!;
    expect([shown.width, shown.height, inputs()]).toEqual([expect.closeTo(691.2), expect.closeTo(345.6), []]);
    await chat.game.tap(shown, 0, 500);
    expect(preview()).toBeNull();
  });
});

describe('a call for help', () => {
  const button = () =>
    chat
      .readLine(1)
      .filter((text) => /虫[(成超]|^0\d:/.test(text))
      .slice(0, 2);
  const stations = () =>
    chat.opened.filter(([screen]) => screen === 'CookStationPopup').map(([, options]) => options);

  test.each([
    ['active', ['帮忙捉虫(2/3)', '01:27']],
    ['done', ['驱虫成功', '01:29']],
    ['expired', ['驱虫超时', '00:00']],
  ])('counts down, and when it is %s reads %j', async (state, words) => {
    vi.setSystemTime(Math.ceil(Date.now() / 1000) * 1000 + 500);
    chat.say(said(1, bug()));
    await chat.game.play(1.1);
    expect(button()).toEqual(['帮忙捉虫(0/3)', '01:29']);
    chat.push('bug_progress', { event_id: 55, progress: 2, state });
    await chat.game.play(2.1);
    expect(button()).toEqual(words);
  });

  test.each<[string, Fields, Fields, number]>([
    ['a cook', said(1), cookingSeat(2, AYOU, 88), 1],
    ['a cook whose order another has taken over', said(1), cookingSeat(2, DOUDOU, 88), 1],
    ['one who no longer cooks', said(1), cookingSeat(2, DOUDOU, 89), 0],
    ['oneself', said(1, { member: ME }), cookingSeat(2, ME, 88), 0],
    ['a hunt that is over', said(1, bug({ state: 'DONE' })), cookingSeat(2, AYOU, 88), 0],
  ])('of %s, tapped twice, opens that many stations', async (_, message, seat, count) => {
    chat.answers['cooking/room_seats'] = slowly(ok({ seats: [seat] }));
    chat.say({ ...bug(), ...message });
    for (const _ of [1, 2]) await chat.game.tap(chat.partOf(1, 'HelpBtn'));
    await chat.game.play(1);
    const options = {
      hasOrder: true,
      orderId: '88',
      targetMemberId: AYOU.member_id,
      targetUid: AYOU.id,
      micNum: 2,
    };
    expect(stations()).toEqual(Array(count).fill(options));
  });
});
