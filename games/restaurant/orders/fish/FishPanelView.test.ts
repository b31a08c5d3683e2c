import { afterEach, expect, test } from 'vitest';
import { findShown, textsIn } from '#engine/testing/shown';
import { build } from '#engine/view/build';
import { EditBox } from '#engine/view/EditBox';
import { ScrollView } from '#engine/view/ScrollView';
import { type GameFixture, ok, slowly } from '#framework/core/gameFixture';
import { asRecord } from '#framework/core/helpers/record';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { FishPanelView } from './FishPanelView';
import { fishPanel } from './fish.prefab';

let room: RoomFixture;
afterEach(() => room.game.dispose());

const bagOf = (...stocks: number[]) =>
  ok({ list: stocks.map((quantity, i) => ({ fish_id: i, name: `鱼${i}`, coin: 10 * i, quantity })) });

async function showBag(answer: GameFixture['answers'][string]) {
  room = await startRoom({ fish_bag: answer });
  const node = room.game.root.addChild(build({ ...fishPanel, x: 360, y: 800, size: [720, 660] }));
  await room.game.play(0.5);
  return { node, panel: node.ensure(FishPanelView), shows: (name: string) => findShown(node, name) !== null };
}

const REFUSED = { code: 5, error: '稍后再试' };

/** Each request as "tab sort keyword". */
const queries = () =>
  room.asked
    .filter(({ path }) => path === 'fish_bag')
    .map(({ sent }) => asRecord(sent))
    .map(({ tab, sort, keyword }) => [tab, sort, keyword].filter(Boolean).join(' '));

test.each([
  ['an empty bag', bagOf(), { overlay: true, masks: 0, toasts: [] }],
  ['only fish that have run out', bagOf(0, 0), { overlay: true, masks: 0, toasts: [] }],
  ['one that has run out', bagOf(3, 0), { overlay: false, masks: 1, toasts: [] }],
  ['a failure', REFUSED, { overlay: false, masks: 0, toasts: ['稍后再试'] }],
])('%s', async (_, answer, expected) => {
  const { node, shows } = await showBag(answer);
  const masks = node.find('Content')!.children.filter((cell) => findShown(cell, 'StockZeroMask')).length;
  expect({ overlay: shows('鱼库暂时无鱼'), masks, toasts: room.toasts }).toEqual(expected);
});

test('the empty bag sends the member fishing', async () => {
  await showBag(bagOf());
  await room.tap('BtnGoFish');
  expect(room.told('PL_Navigate')).toEqual([{ jump_route: '/varno/fishing/recommend' }]);
});

test.each<[string, () => unknown]>([
  ['the page is visible again', () => room.game.emit('show')],
  [
    'the host says that the room is on display',
    () => room.hostSays('GC_Event', { event: 'qz_restaurant_room_displayed' }),
  ],
])('back from fishing, when %s, the player sees the catch', async (_, comeBack) => {
  const { shows } = await showBag([bagOf(), bagOf(3)]);
  expect(shows('鱼库暂时无鱼')).toBe(true);
  comeBack();
  await room.game.play(0.5);
  expect([shows('鱼库暂时无鱼'), shows('库存3')]).toEqual([false, true]);
});

test('news of the bag leaves the player their place, and a failure leaves them the bag', async () => {
  const { node } = await showBag([bagOf(...Array(60).fill(1)), bagOf(...Array(60).fill(2)), { code: 5 }]);
  const list = node.find('FishGrid')!.getComponent(ScrollView)!;
  list.offset = 400;
  for (const _ of [1, 2]) {
    room.game.emit('show');
    await room.game.play(0.5);
  }
  expect([queries().length, list.offset, textsIn(list.node).at(-1), room.toasts]).toEqual([
    3,
    400,
    '库存2',
    [],
  ]);
});

test.each<[string, Parameters<typeof showBag>[0], string[]]>([
  ['an empty bag', [bagOf(), REFUSED], []],
  ['a chip that still waits for its fish', [bagOf(1), slowly(bagOf(2)), REFUSED], ['ChipS']],
])('with %s, the player is told that the news of it failed', async (_, answers, chips) => {
  const { node, shows } = await showBag(answers);
  for (const chip of chips) await room.tap(chip);
  room.game.emit('show');
  await room.game.play(2);
  expect([shows('鱼库暂时无鱼'), textsIn(node.find('FishGrid')!), room.toasts]).toEqual([
    false,
    [],
    ['稍后再试'],
  ]);
});

test("an earlier chip's late answer is dropped, and the chosen chip asks nothing", async () => {
  const { node } = await showBag([bagOf(1), slowly(bagOf(2)), bagOf(3)]);
  for (const chip of ['ChipS', 'ChipA', 'ChipA']) await room.tap(chip);
  await room.game.play(1);
  expect(queries()).toEqual(['all', 's', 'a']);
  expect(textsIn(node.find('FishGrid')!)).toEqual(['普通', '鱼0', '0', '库存3']);
});

test('a new list starts at the top, in the chosen order whatever the server did', async () => {
  const { node, panel } = await showBag(bagOf(...Array.from({ length: 30 }, (_, i) => i + 1)));
  await room.game.drag({ x: 360, y: 600 }, { x: 360, y: 1000 });
  expect(panel.grid.node.ensure(ScrollView).offset).toBeGreaterThan(318);
  for (const name of ['BtnSort', 'ItemCount']) await room.tap(name);
  expect(textsIn(room.cell('FishGrid', 0)!)).toContain('库存30');
  expect(node.find('Content')!.children.length).toBeLessThanOrEqual(12);
});

test('search asks once for each new keyword, keeps filter and order, and starts empty', async () => {
  const { node, shows } = await showBag(bagOf(1));
  for (const name of ['ChipSSS', 'BtnSort', 'ItemAsc', 'BtnSort', 'BtnSearch']) await room.tap(name);
  await room.game.play(0.3);
  const field = node.find('SearchEdit')!.ensure(EditBox);
  expect([field.isFocused, shows('SortMenu'), shows('ChipAll')]).toEqual([true, false, false]);
  for (const text of ['  ', ' 鲈', ' 鲈 ', '', '鱼'.repeat(40)]) field.type(text);
  await room.tap('BtnClose');
  const sorted = 'sss coin_asc';
  expect(queries()).toEqual([
    'all',
    'sss',
    sorted,
    `${sorted} 鲈`,
    sorted,
    `${sorted} ${'鱼'.repeat(32)}`,
    sorted,
  ]);
  expect([field.text, field.isFocused]).toEqual(['', false]);
});

test('the search field has the focus before the tap is over, since phones open no keyboard later', async () => {
  const { node } = await showBag(bagOf(1));
  const { input } = room.game;
  const { x, y } = node.find('BtnSearch')!.toWorld();
  input.press(0, x, y);
  input.release(0, x, y);
  input.deliver();
  expect(node.find('SearchEdit')!.ensure(EditBox).isFocused).toBe(true);
});

test('hidden, it asks nothing; shown again, it asks once with the choices that it had', async () => {
  const { node, panel, shows } = await showBag(bagOf(1));
  await room.tap('ChipS');
  await room.game.tap(node.find('BtnSearch'));
  node.active = false;
  await Promise.all([panel.reload(), panel.reload()]);
  node.active = true;
  await room.game.settle();
  expect(queries()).toEqual(['all', 's', 's']);
  expect([node.find('SearchBar')?.opacity, shows('NormalBar')]).toEqual([255, false]);
});
