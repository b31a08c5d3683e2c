import { expect, test } from 'vitest';
import { buildFishBagQuery } from '#games/restaurant/orders/fish/FishBagQuery';
import {
  type FishBagEntry,
  type FishItem,
  mapFishBagItem,
  mapFishBagList,
  sortFishBagList,
} from '#games/restaurant/orders/fish/FishItem';

test.each<[FishBagEntry, Partial<FishItem>]>([
  [
    { fish_id: 7, coin: 0, price: 50 },
    { id: '7', price: 0 },
  ],
  [{ price: '12' }, { id: '', price: 12 }],
  [
    { fish_coin: 3, qty: 4, fish_kind: '2', name: '鲈鱼' },
    { price: 3, stock: 4, fishKind: 2, name: '鲈鱼' },
  ],
  [{ coin: 'free', price: 5 }, { price: 0 }],
  [{ rarity_level: '3' }, { rarity: 'SS' }],
  [{ rarity_level: 5 }, { rarity: 'normal' }],
  [
    { rarity_level: -1, icon: ' ', badge: '' },
    { rarity: 'normal', iconPath: undefined, badge: undefined },
  ],
  [
    { icon: ' fish/7 ', badge: 3 },
    { iconPath: 'fish/7', badge: '3' },
  ],
])('maps %j', (entry, item) => {
  expect(mapFishBagItem(entry)).toMatchObject(item);
});

const fish = (id: string, price: number, stock = 0) => ({ ...mapFishBagItem({ fish_id: id }), price, stock });
const ids = (list: FishItem[]) => list.map((item) => item.id).join('');

test('sorts a copy by price or stock, ties by id', () => {
  const list = [fish('b', 5, 2), fish('a', 5, 2), fish('c', 3, 9), fish('d', 9, 2)];
  expect(ids(sortFishBagList(list, 'asc'))).toBe('cabd');
  expect(ids(sortFishBagList(list, 'desc'))).toBe('dabc');
  expect(ids(sortFishBagList(list, 'countDesc'))).toBe('cdba');
  expect(ids(list)).toBe('bacd');
  expect(sortFishBagList(list, null)).toBe(list);
  expect(mapFishBagList(undefined)).toEqual([]);
});

test('asks the server for what the toolbar shows', () => {
  expect(buildFishBagQuery('SS', null, ' 三文 ')).toEqual({ tab: 'ss', keyword: '三文' });
  expect(buildFishBagQuery('?' as never, 'countDesc')).toEqual({ tab: 'all', keyword: '', sort: 'qty_desc' });
});
