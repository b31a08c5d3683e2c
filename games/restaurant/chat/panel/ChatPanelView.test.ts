import { afterEach, beforeEach, expect, test } from 'vitest';
import { textsIn } from '#engine/testing/shown';
import { textOf } from '#framework/core/helpers/record';
import { type ChatFixture, said, startChat } from '#games/restaurant/chat/chatFixture';
import { dataCenter } from '#games/restaurant/models';
import { ME } from '#games/restaurant/testing/madeUpRoom';

let chat: ChatFixture;
beforeEach(async () => {
  chat = await startChat();
});
afterEach(() => chat.game.dispose());

const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);
const tip = () => chat.part('NewMsgTip') && chat.read('NewMsgTip')[0];
const badge = () => chat.part('MsgCountBadge') && chat.read('MsgCountBadge')[0];
const topOf = (id: number | string) => chat.cell(id).toWorld().y;
const olderRequests = () =>
  chat.told('qz_restaurant_load_older_chat').map((data) => textOf(data, 'beforeId'));

/** The ids of the lines that reach into the view, from the top. */
function inView(): number[] {
  const { y, height } = chat.list.node.worldBounds();
  const ids = dataCenter().chat.messages.map(({ id }) => Number(id));
  return ids.filter((id) => chat.cell(id) && topOf(id) > y && topOf(id) - chat.cell(id).height < y + height);
}

/** Pulls the lines down, towards the older ones, and lets go without a fling. */
async function pull(distance: number): Promise<void> {
  const { input } = chat.game;
  const { x, y } = chat.list.node.toWorld(100, 200);
  input.press(0, x, y);
  input.move(0, x, y - distance);
  await chat.game.play(0.15);
  input.release(0, x, y - distance);
  await chat.game.play(0.05);
}

test('paging through 300 lines of all heights while new ones come, nothing jumps and none is double', async () => {
  const picture = (id: number) => ({ meta_type: 'image', meta: { url: `https://pictures.test/${id}.png` } });
  const line = (id: number) =>
    said(id, id % 7 ? { content: `第${id}句${'wide 宽'.repeat(id % 23)}` } : picture(id));
  const page = (beforeId: number) => {
    const last = (beforeId || 301) - 1;
    chat.history(range(last - 19, last).map(line), { beforeId, nextBeforeId: last - 19, hasMore: last > 20 });
  };
  page(0);
  await chat.game.play(0.1);
  const seen = new Set(inView());
  let [newest, answered] = [300, 0];
  for (let pulls = 0; !seen.has(1) && pulls < 400; pulls++) {
    await pull(400);
    if (chat.scroll.offset < 0) await chat.game.play(0.8);
    const view = inView();
    const before = view.map(topOf);
    if (pulls % 5 === 0) chat.say(line(++newest));
    for (const beforeId of olderRequests().slice(answered)) page(Number(beforeId));
    answered = olderRequests().length;
    await chat.game.play(0.05);
    expect(view.map(topOf)).toEqual(before.map((top) => expect.closeTo(top, 3)));
    const words = textsIn(chat.list.node).filter((text) => text.startsWith('第'));
    expect(new Set(words).size).toBe(words.length);
    for (const id of view) seen.add(id);
  }
  expect([...seen].sort((a, b) => a - b)).toEqual(range(1, 300));
  expect(dataCenter().chat.messages.map(({ id }) => Number(id))).toEqual(range(1, newest));
  expect([olderRequests().length, tip()]).toEqual([14, `有${newest - 300}条新消息`]);
  expect(chat.scroll.content.children.length).toBeLessThan(30);
});

test('a failed page is asked for again, but not within the same touch', async () => {
  chat.history(
    range(21, 22).map((id) => said(id)),
    { nextBeforeId: 21, hasMore: true },
  );
  const { x, y } = chat.list.node.toWorld(100, 0);
  chat.game.input.press(0, x, y);
  for (const step of [-60, 200, -200]) {
    chat.game.input.move(0, x, y + step);
    await chat.game.play(0.1);
    chat.history([], { beforeId: 21, error: 'offline' });
  }
  chat.game.input.release(0, x, y);
  await chat.game.play(1);
  expect(olderRequests()).toEqual(['21']);
  await pull(60);
  expect(olderRequests()).toEqual(['21', '21']);
});

test('the tip counts for a reader further up, and leads to each mention and then to the end', async () => {
  chat.history(range(1, 20).map((id) => said(id)));
  chat.say(said(21));
  expect([inView().at(-1), tip()]).toEqual([21, null]);
  await pull(300);
  for (const id of [22, 23]) chat.say(said(id));
  expect(tip()).toBe('有2条新消息');
  const mentions: Record<number, object[]> = { 24: [{ is_all: true }], 34: [{ id: ME.id }] };
  for (const id of range(24, 45)) chat.say(said(id, { mentions: mentions[id] }));
  for (const [text, id] of [
    ['有@所有人新消息', 24],
    ['有@我的新消息', 34],
  ]) {
    expect(tip()).toBe(text);
    await chat.press('NewMsgTip');
    expect(inView()[0]).toBe(id);
  }
  expect(tip()).toBe(`有${45 - inView().at(-1)!}条新消息`);
  await chat.press('NewMsgTip');
  await chat.game.play(0.3);
  expect([inView().at(-1), tip()]).toEqual([45, null]);
});

test("the chat opens at the first unread line, and the viewer's own line takes it to the end", () => {
  chat.history(
    range(1, 20).map((id) => said(id)),
    { scrollToMsgId: 5 },
  );
  expect([inView()[0], tip()]).toEqual([5, `有${20 - inView().at(-1)!}条新消息`]);
  chat.hostSays('qz_restaurant_chat_upsert', { localMsgId: 21, sendStatus: 1, text: '我来了' });
  expect([inView().at(-1), tip()]).toEqual([21, null]);
});

test.each([
  ['at the end', 0, null],
  ['further up', 300, '有5条新消息'],
])(
  'lines that come while the sheet is at its smallest are counted, then shown: a reader %s',
  async (_, way, text) => {
    chat.history(range(1, 20).map((id) => said(id)));
    if (way) await pull(way);
    const read = inView();
    await chat.press('BtnLayoutMini');
    for (const id of range(21, 25)) chat.say(said(id));
    expect([badge(), tip()]).toEqual(['5', null]);
    await chat.press('BtnLayoutMini');
    expect([badge(), tip(), inView().at(-1)]).toEqual([null, text, way ? read.at(-1) : 25]);
  },
);

test.each<[string, () => Promise<void>]>([
  ['with its button', () => chat.press('BtnLayoutMini')],
  [
    'by its header',
    () => {
      const { x, y } = chat.part('SheetHeader')!.toWorld();
      return chat.game.drag({ x, y }, { x, y: y + 500 }, 0.5);
    },
  ],
])(
  'a sheet that is opened %s leads to a mention that came meanwhile, and then to the end',
  async (_, open) => {
    chat.history(range(1, 3).map((id) => said(id)));
    await chat.press('BtnLayoutMini');
    for (const id of range(4, 30)) chat.say(said(id, { mentions: id === 4 ? [{ id: ME.id }] : [] }));
    await open();
    expect([inView()[0], tip()]).toEqual([4, `有${30 - inView().at(-1)!}条新消息`]);
    await chat.press('NewMsgTip');
    await chat.game.play(0.3);
    expect([inView().at(-1), tip()]).toEqual([30, null]);
  },
);

test('a mention that was read before is no news, and what is new is seen at the end', async () => {
  chat.history(range(1, 20).map((id) => said(id, { mentions: id === 19 ? [{ id: ME.id }] : [] })));
  await pull(600);
  expect(inView()).not.toContain(19);
  chat.say(said(21));
  expect(tip()).toBe('有1条新消息');
  await pull(-800);
  expect([inView().at(-1), tip()]).toEqual([21, null]);
});

test('the tip speaks of a mention only until the reader has come to it', async () => {
  chat.history(range(1, 20).map((id) => said(id)));
  await pull(300);
  for (const id of range(21, 40)) chat.say(said(id, { mentions: id === 21 ? [{ id: ME.id }] : [] }));
  expect(tip()).toBe('有@我的新消息');
  await pull(-600);
  expect([inView().includes(21), tip()]).toEqual([true, '有20条新消息']);
});

test('a new line that a higher sheet still hides stays unseen', async () => {
  chat.history(range(1, 20).map((id) => said(id)));
  await pull(150);
  chat.say(said(21));
  await chat.press('BtnLayoutZoom');
  expect([inView().at(-1), tip()]).toEqual([19, '有1条新消息']);
});

test('lines stay unseen while only the fish bag is looked at', async () => {
  chat.history(range(1, 20).map((id) => said(id)));
  await chat.press('TabFish');
  for (const id of range(21, 23)) chat.say(said(id));
  await chat.press('BtnLayoutMini');
  expect(badge()).toBe('3');
  await chat.press('TabFish');
  await chat.press('BtnLayoutMini');
  expect(badge()).toBe('3');
  await chat.press('TabFamily');
  expect([inView().at(-1), tip()]).toEqual([23, null]);
  await chat.press('BtnLayoutMini');
  expect(badge()).toBeNull();
  await chat.press('TabFish');
  chat.say(said(24));
  await chat.press('TabFamily');
  expect([inView().at(-1), tip()]).toEqual([24, null]);
});

test('a history that first comes while the sheet is at its smallest is there when it opens', async () => {
  await chat.press('BtnLayoutMini');
  chat.history(
    range(1, 20).map((id) => said(id)),
    { scrollToMsgId: 5 },
  );
  chat.say(said(21));
  chat.hostSays('qz_restaurant_chat_upsert', { localMsgId: 22, sendStatus: 1, text: '我来了' });
  expect(badge()).toBe('1');
  await chat.press('BtnLayoutMini');
  expect(inView().slice(-3)).toEqual([20, 21, 22]);
});
