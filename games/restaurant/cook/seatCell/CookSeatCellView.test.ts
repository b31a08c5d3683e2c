/*
 * Binds a real cell in a started room, drags a finger across it and checks both its hint and
 * whether the tap reaches the handler. Each case starts its own room, which is disposed of
 * afterwards.
 */
import { afterEach, expect, test } from 'vitest';
import { build } from '#engine/view/build';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { cookSeatCell } from './CookSeatCell.prefab';
import { CookSeatCellView, type CookSeatEntry } from './CookSeatCellView';

let room: RoomFixture;
afterEach(() => room.game.dispose());

// A drag of 12 is still a tap and 13 no longer is. A matched kind with no seat left shows no hint
// yet takes no tap, while a locked one takes it even with nothing left. An undefined tip means
// that the label is empty.
test.each<[Partial<CookSeatEntry>, drag: number, tip: string | undefined, taps: number]>([
  [{ kind: 'hang' }, 12, undefined, 1],
  [{ kind: 'hang' }, 13, undefined, 0],
  [{ hasMatchedOrder: true }, 0, undefined, 1],
  [{ hasMatchedOrder: true, remain: 0 }, 0, undefined, 0],
  [{}, 0, '无对应订单', 0],
  [{ locked: true, remain: 0 }, 0, '无对应订单', 1],
])('%j, dragged by %i, says %s and takes %i taps', async (entry, drag, tip, taps) => {
  room = await startRoom();
  const node = room.game.root.addChild(build(cookSeatCell));
  // The drag below starts at this same point, so the touch begins on the cell.
  node.setWorldPosition(360, 800);
  const tapped: CookSeatEntry[] = [];
  const cell = node.ensure(CookSeatCellView);
  cell.setClickHandler((one) => tapped.push(one));
  cell.bind({ id: 'pan', kind: 'pan', remain: 2, locked: false, ...entry });
  await room.game.drag({ x: 360, y: 800 }, { x: 360 + drag, y: 800 });
  expect([room.labels(node).NoOrderTip, tapped.length]).toEqual([tip, taps]);
});
