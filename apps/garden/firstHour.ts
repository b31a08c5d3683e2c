import { expect, vi } from 'vitest';
import { flowers, wares } from '#apps/host/server/garden/catalogue';
import { type GardenState, levelOf, newGarden } from '#apps/host/server/garden/GardenState';
import { currentTask } from '#apps/host/server/garden/tasks';
import { people } from '#apps/host/server/people';
import type { StandInServer } from '#apps/host/server/StandInServer';
import { yuan } from '#framework/core/helpers/format';
import { asRecord } from '#framework/core/helpers/record';

// A newcomer's first hour in the garden, for the test in Node and the one in a browser to play alike.

/** Someone who has nothing but a finger and eyes. Things are called by their node's name or their text. */
export interface Player {
  tap(what: string): Promise<void>;
  /** Holds something, then draws the finger over other things and lifts it. */
  carry(what: string, over: string[]): Promise<void>;
  /** Lets the clocks of game and server go on. */
  wait(minutes: number): Promise<void>;
  /** What can be read in a node of this name, or else in the newest screen. */
  read(name?: string): Promise<string[]> | string[];
  /** Gives the game the time to answer a step, after which `check` has to pass. */
  settle(check: () => Promise<void>): Promise<void>;
  shoot?(picture: string): Promise<void>;
}

/** When the hour begins: daily tasks must not start afresh in the middle of it. */
export const MORNING = Date.parse('2030-05-04T09:00:00+08:00');

type Shelf = 'flowers' | 'fragments' | 'props';

type Step = ({ tap: string } | { carry: string; over: string[] } | { minutes: number }) & {
  /** Texts that the newest screen, or a toast, shows afterwards. */
  sees?: string[];
  /** What the server has noted afterwards. */
  has?: { [Field in keyof GardenState]?: unknown };
  /** What the warehouse lists afterwards, where that isn't flowers. */
  shelf?: Shelf;
  picture?: string;
  before?: (server: StandInServer) => void;
};

const FIRST_FOUR = ['Plot_01', 'Plot_02', 'Plot_03', 'Plot_04'];

const steps: Step[] = [
  // Planting, by tap and by drag
  { tap: 'Plot_01', sees: ['郁金香'], picture: 'recommend' },
  { tap: '郁金香', has: { deeds: { plant: 1 } } },
  { tap: 'Plot_02' },
  {
    carry: '郁金香',
    over: FIRST_FOUR.slice(1),
    has: { deeds: { plant: 4 } },
    sees: ['领取'],
    picture: 'entry',
  },
  { tap: 'ClaimButton', has: { coins: 130 }, sees: ['花朵币x30'], picture: 'reward' },
  { tap: '开心收下', sees: ['收获9朵鲜花'] },

  // Two cards take a tulip's twenty minutes away
  { tap: 'Plant_04', sees: ['×3'] },
  { tap: 'SpeedItem5Min', has: { props: { 4: 2 } }, sees: ['×2'], picture: 'speed-up' },
  { tap: 'SpeedItem15Min', has: { props: { 5: 0 } } },
  { tap: 'Harvest_04', has: { exp: 10, flowers: { 1001: 3 } } },
  { minutes: 21 },
  { tap: 'Harvest_03', has: { exp: 20 } },
  { tap: 'Harvest_02', has: { exp: 30 } },
  { tap: 'Harvest_01', has: { exp: 40, flowers: { 1001: 12 } } },

  // Fragments from a task and from the shop become a new seed
  { tap: 'TaskIcon', sees: ['收获9朵鲜花', '12/15'], picture: 'tasks' },
  { tap: '领取', has: { fragments: { low: 6 } }, sees: ['基础种子碎片x3'] },
  { tap: '开心收下', sees: ['合成1种新花种'] },
  { tap: 'CloseButton' },
  { tap: 'ShopEntry', sees: ['基础种子碎片'], picture: 'shop' },
  { tap: 'PlusButton' },
  { tap: '购买', has: { coins: 70, fragments: { low: 8 } }, sees: ['今日已购 2/20'] },
  { tap: 'BalanceLine', sees: ['花朵币任务', '12/15 今日 0/10'], picture: 'resource-tasks' },
  { tap: 'BtnClose' },
  { tap: 'CloseButton' },
  { tap: '去完成', sees: ['红玫瑰'], picture: 'flowers' },
  { tap: '红玫瑰', sees: ['解锁'], picture: 'synthesis' },
  { tap: '解锁', has: { seeds: [1001, 1002], fragments: { low: 5 } }, sees: ['去种植'], picture: 'new-seed' },
  { tap: '去种植', sees: ['领取'] },
  {
    tap: 'ClaimButton',
    before: nameNoRewardOnce,
    has: { props: { 4: 4 } },
    sees: ['奖励已领取'],
    picture: 'claimed-toast',
  },

  // Roses bring a daily task's coins, which no answer names, and the second level
  { tap: 'Plot_01', sees: ['12朵', '0朵'] },
  { carry: '红玫瑰', over: FIRST_FOUR.slice(0, 2), has: { deeds: { plant: 6 } } },
  { minutes: 39 },
  { tap: 'Harvest_02', has: { exp: 54, coins: 95 } },
  { tap: 'Harvest_01', has: { exp: 68, coins: 135 }, sees: ['花朵币x40'], picture: 'level-up' },
  { tap: 'ConfirmButton' },

  // Sold flowers pay for a fifth plot
  { tap: '去完成', sees: ['x12', 'x6'], picture: 'warehouse' },
  { tap: 'FragmentTab', shelf: 'fragments' },
  { tap: 'PropTab', shelf: 'props' },
  { tap: 'FlowerTab' },
  { tap: '出售' },
  { tap: 'Slider', sees: ['48'], picture: 'sale' },
  { tap: '确认出售', has: { coins: 183, flowers: { 1001: 6 } } },
  { tap: 'CloseButton', sees: ['领取'] },
  { tap: 'ClaimButton', has: { coins: 243 }, sees: ['花朵币x60'] },
  { tap: '开心收下', sees: ['解锁1块土地'] },
  { tap: '去完成' },
  { tap: 'Plot_05', sees: ['确认'], picture: 'unlock' },
  { tap: '确认', has: { coins: 183, deeds: { unlock: 1 } }, sees: ['领取'], picture: 'end' },
];

/** The stand-in always says what a claim brought; a server need not. */
function nameNoRewardOnce(server: StandInServer): void {
  const handle = server.handle.bind(server);
  const spy = vi.spyOn(server, 'handle').mockImplementation((method, url, ...rest) => {
    const reply = handle(method, url, ...rest);
    if (!url.endsWith('/task/claim_reward')) return reply;
    asRecord(reply.json.data).rewards = [];
    spy.mockRestore();
    return reply;
  });
}

/** By the name of a node, all that it has to read whenever it is on the screen. */
const balances = (garden: GardenState, shelf: Shelf = 'flowers'): Record<string, unknown[]> => ({
  FlowerCoinLabel: [`${garden.coins}`],
  BalanceLabel: [`${garden.coins}`],
  CurrentOwnedValueLabel: [`${garden.coins}`],
  RedPacketLabel: [`${yuan(garden.redPacket)}元`],
  LevelInfo: [`Lv.${levelOf(garden)}`],
  SpeedItem5Min: card(garden, 4),
  SpeedItem15Min: card(garden, 5),
  SpeedItemInstant: card(garden, 6),
  FragmentLabel: [`低阶种子碎片：${garden.fragments.low}/3`],
  TaskProgressRow: [`${currentTask(garden)?.progress}`, `/${currentTask(garden)?.total}`],
  WarehouseGrid: stock(garden)[shelf].flatMap(([name, count]) => (count ? [name, `x${count}`] : [])),
});

const stock = (garden: GardenState): Record<Shelf, [name: string, count?: number][]> => ({
  flowers: flowers.map(({ id, name }) => [name, garden.flowers[id]]),
  fragments: wares.map(({ name, grade }) => [name, grade && garden.fragments[grade]]),
  props: wares.map(({ id, name }) => [name, garden.props[id]]),
});

const card = (garden: GardenState, id: number) => [
  wares.find((ware) => ware.id === id)?.name,
  `×${garden.props[id]}`,
];

/** Plays the hour. After every step, each balance on the screen has to be the server's. */
export async function playFirstHour(player: Player, server: StandInServer): Promise<void> {
  const garden = server.stateOf(newGarden, String(people[0]!.member_id));
  garden.pace = 'real';
  const compared = new Set<string>();

  for (const [index, step] of steps.entries()) {
    const { sees = [], has = {}, shelf, picture, before, ...action } = step;
    const after = `After step ${index + 1}, ${JSON.stringify(action)}`;
    before?.(server);
    if ('tap' in action) await player.tap(action.tap);
    else if ('carry' in action) await player.carry(action.carry, action.over);
    else await player.wait(action.minutes);

    await player.settle(async () => {
      expect(garden, after).toMatchObject(has);
      const texts = await Promise.all([player.read(), player.read('ToastLayer')]);
      expect(texts.flat(), after).toEqual(expect.arrayContaining(sees));
      const comparisons = Object.entries(balances(garden, shelf)).map(async ([name, counted]) => {
        const shown = await player.read(name);
        if (shown.length === 0) return;
        expect([...shown].sort(), `${after}: ${name}`).toEqual([...counted].sort());
        compared.add(name);
      });
      await Promise.all(comparisons);
    });
    if (picture) await player.shoot?.(picture);
  }
  // A label that got another name would otherwise slip past unnoticed.
  expect(compared).toEqual(new Set(Object.keys(balances(garden))));
}
