import { RELATIONS } from '#apps/host/server/garden/buildingCatalogue';
import { stopHosting } from '#apps/host/server/garden/butler';
import { expAtLevel, flowerOf } from '#apps/host/server/garden/catalogue';
import { gardenAt, landId, levelOf } from '#apps/host/server/garden/GardenState';
import { newCrop } from '#apps/host/server/garden/lands';
import { beginAsNewcomer } from '#apps/host/server/garden/newcomer';
import { forgetSignIns } from '#apps/host/server/garden/signIn';
import type { BootedGame } from '#apps/host/testing/bootGame';
import { inSight, readInSight } from '#apps/host/testing/inSight';
import { tell } from '#apps/host/testing/soak/acts';
import type { Pairs, SoakGame } from '#apps/host/testing/soak/SoakGame';
import { type Fields, numberOf, toText } from '#framework/core/helpers/record';
import { GARDEN_ERROR_TOAST } from '#games/garden/data/calls/QzGardenErrorCode';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';
import {
  type GardenHomeData,
  type GardenPlot,
  GardenPlotStatus,
} from '#games/garden/data/records/GardenTypes';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { GardenService } from '#games/garden/data/services/GardenService';
import { PlantService } from '#games/garden/data/services/PlantService';
import { dataCenter } from '#games/garden/models';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { ButlerDataMapper } from '#games/garden/social/butler/ButlerDataMapper';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import type { ButlerInfo } from '#games/garden/social/butler/ButlerTypes';
import { profile } from './profile';

type Start = SoakGame['starts'][string];

const headStart: Start = ({ server, player }) => {
  server.headStart = true;
  // The friends for whom the pavilion was built are none any more.
  const garden = gardenAt(server, player);
  garden.built['2_1'] = garden.now;
  garden.relations = { ...RELATIONS.none };
};

/** The means for deeds that a random player would seldom earn, a butler's harvest and a day to sign in for. */
const rich: Start = ({ server, player }) => {
  const garden = gardenAt(server, player);
  Object.assign(garden, {
    exp: expAtLevel(levelOf(garden) + 5) - 15,
    coins: 20_000,
    redPacket: 188,
    props: { 4: 30, 5: 30, 6: 30 },
    fragments: { low: 30, mid: 30, high: 30 },
    flowers: { 1001: 200, 1002: 200, 1003: 200, 1004: 200 },
    relations: { ...RELATIONS.all },
  });
  if (garden.butler.playmates.length > 0) garden.butler.pending = { times: 3, flowers: { 1001: 9 }, exp: 30 };
  forgetSignIns(server, player);
};

const QUICK_HAND = { everyMs: 500, forMs: 60_000, flowerId: 1001 };

/** Plants and harvests beside the random player, whose taps seldom do so while the garden loads. */
function workQuickly({ server }: BootedGame): void {
  const stop = server.every(QUICK_HAND.everyMs, () => {
    const { garden, gardenSceneMode } = dataCenter();
    const plots = garden.homeData?.plots ?? [];
    const plot = plots[Math.floor(server.random() * plots.length)];
    if (!plot || gardenSceneMode.isVisitorMode) return;
    if (plot.status === GardenPlotStatus.Purchased)
      void PlantService.plant(Number(plot.cropId), QUICK_HAND.flowerId);
    if (plot.status === GardenPlotStatus.CanHarvest) void GardenScene.instance?.harvestPlot(plot);
  });
  server.after(QUICK_HAND.forMs, stop);
}

/** Within a minute all flowers are ripe, one after the other. What he plants in their place grows slowly. */
async function letButlerWork(booted: BootedGame): Promise<void> {
  const { server, player, game } = booted;
  const garden = gardenAt(server, player);
  for (const land of garden.lands)
    if (land.id)
      land.crop = {
        ...newCrop(garden, flowerOf(1001)!, garden.now - 600),
        matureAt: garden.now + Math.floor(60 * server.random()),
      };
  garden.today.butlerHarvests = 0;
  if (garden.butler.hostingSince > 0) stopHosting(garden);
  tell(booted, /^Garden shown$/);
  await game.play(1);
  void ButlerService.start();
}

/** The flower on a plot, named by its planting. */
function flowerOn({ status, flowerId, plantedAt }: GardenPlot): string {
  const isGrown = status === GardenPlotStatus.Planted || status === GardenPlotStatus.CanHarvest;
  return isGrown ? `${flowerId} of ${plantedAt}` : 'none';
}

/** The servers whose player's device has been ahead of them. */
const clockWasAhead = new WeakSet<BootedGame['server']>();

export const soak: SoakGame = {
  profile,
  refusals: [...GARDEN_ERROR_TOAST.keys()],
  starts: {
    newcomer({ server, player }) {
      beginAsNewcomer(gardenAt(server, player), server);
      forgetSignIns(server, player);
    },
    headStart,
    rich,
    richWithHeadStart(standIn) {
      headStart(standIn);
      rich(standIn);
    },
    hosted({ server, player }) {
      const garden = gardenAt(server, player);
      garden.exp = expAtLevel(10);
      garden.pace = 'real';
      for (const [i, land] of garden.lands.slice(0, 10).entries()) land.id = landId(garden.owner, i);
    },
  },
  tidy: ({ game }) => dataCenter().gardenSceneMode.isVisitorMode && goHome(game),
  goals: [
    'land/plant',
    'land/harvest',
    'bag/sell',
    'shop/purchase',
    'building/build',
    'building/set_growth_direction',
    'butler/start',
    'land/butler_batch_harvest',
    'pending/confirm',
    'steal/friends',
    'steal/pluck',
    'qz_garden/stealer_list',
    'sign_mic_activity/sign',
    'task/claim_reward',
  ],
  async stir(booted, start) {
    if (start === 'hosted') await letButlerWork(booted);
    else workQuickly(booted);
    // Who lacks a mentor can read how to get one, three steps away from the map.
    if (start === 'headStart' && booted.server.random() < 0.2)
      await GardenService.openBuildingDetail('mentor_hall');
  },
  situation: () => (dataCenter().gardenSceneMode.isVisitorMode ? 'visiting' : 'at home'),
  timelines({ server, player }, isInDoubt) {
    if (Date.now() > server.now() + 4000) clockWasAhead.add(server);
    const { homeData } = dataCenter().garden;
    const pairs = gardenAt(server, player).lands.map(({ crop }, i) => {
      const plot = homeData?.plots[i];
      const shown = plot && flowerOn(plot);
      // A damaged report may say that the butler has left bare soil, which shows until the next load.
      const isMisled =
        isInDoubt && shown === 'none' && ButlerService.isLandRecentlyHandled(Number(plot?.cropId));
      return [
        `plot ${i + 1}`,
        [isMisled ? undefined : shown, crop ? `${crop.flowerId} of ${crop.plantedAt}` : 'none'],
      ];
    });
    return Object.fromEntries(pairs);
  },
  async compare(booted): Promise<Pairs> {
    const { garden, gardenSceneMode } = dataCenter();
    const visit = gardenSceneMode.isVisitorMode ? await compareVisit(booted) : {};
    // A flower is ripe on the server first, then here, and then the butler may harvest it.
    const isRipening = ({ matureAt = 0 }: GardenPlot) => Math.abs(matureAt - GardenTimeUtil.now()) < 4;
    // The butler may be at work: his harvest is on the server first, then in the model, at last in the level bar.
    const isBusy = () =>
      ButlerService.isRoundPlaying() ||
      GardenInfoRefreshService.isRefreshing ||
      garden.homeData?.plots.some(isRipening);
    for (let left = 60; left > 0 && isBusy(); left--) await booted.game.play(0.5);
    await booted.game.play(1);
    if (!garden.homeData) return { garden: ['none', 'one'] };
    const ask = async (path: string) => (await booted.call(`/live/v1/qz_garden/${path}`)).data;
    const { profile: owner, lands, buildings, unlocked_seeds, server_now } = await ask('profile/info');
    const { plots } = garden.homeData;
    // The game's clock may be ahead, if the device's was set forward, or seconds behind after slow answers. What ripened early
    // stays ripe until a load, even once the clock is right.
    const mayBeEarly = clockWasAhead.has(booted.server);
    const ripened = lands.map((land: Fields, i: number) => {
      const { status, matureAt = 0 } = plots[i] ?? {};
      if (matureAt < server_now - 8 || (matureAt > server_now + 4 && !mayBeEarly)) return land;
      return { status: status === GardenPlotStatus.CanHarvest ? 'mature' : 'planted' };
    });
    const task = (await ask('task/current')).current_task;
    const own = dataCenter().gardenTask.currentTask;
    return {
      ...visit,
      ...compareModel(garden.homeData, owner, lands),
      ...compareScreen(owner, lands),
      'screen: harvest buttons': comparePlots('Harvest', ripened, ['mature']),
      ...(await compareSocial(booted)),
      'model: buildings': compareBuildings(garden.homeData, buildings),
      'model: seeds': [garden.homeData.unlocked_seeds, unlocked_seeds],
      'model: task': [
        [own?.taskId, own?.status],
        [task?.task_id, task?.status],
      ],
      'screen: task': [read('TaskProgressRow'), own ? `${own.progress}/${own.total}` : ''],
      "host: its bars' being hidden": [areBarsHidden(booted), false],
    };
  },
};

const read = (name: string) => readInSight(name).join('');

/** Ends at home. A friend's garden stays as it was on entering, so this compares only what lasts. */
async function compareVisit({ call, game }: BootedGame): Promise<Pairs> {
  const { gardenSceneMode } = dataCenter();
  const { hostUserId, activeHomeData } = gardenSceneMode;
  const { friends } = (await call('/live/v1/qz_garden/steal/friends')).data;
  const host = friends.find(({ user_id }: Fields) => user_id === hostUserId);
  const pairs: Pairs = { 'visit: known host': [!!host, true] };
  if (host && activeHomeData) {
    const body = { host_user_id: hostUserId };
    const { lands, buildings } = (await call('/live/v1/qz_garden/steal/enter', body)).data;
    const canPluck = gardenSceneMode.can('canStealFromLand');
    pairs['visit: header'] = [
      readInSight('VisitorTopHud'),
      [`${toText(host.nickname) || 'TA'}的花园`, `Lv.${host.garden_level}`],
    ];
    pairs['visit: buildings'] = compareBuildings(activeHomeData, buildings);
    pairs['visit: plants'] = comparePlots('Plant', lands, ['planted', 'mature']);
    pairs['visit: a second pluck'] = [canPluck && host.today_already_stolen, false];
  }
  await goHome(game);
  return { ...pairs, 'visit: its end': [gardenSceneMode.mode, 'owner'] };
}

async function goHome(game: BootedGame['game']): Promise<void> {
  await game.tap(inSight('ReturnHomeButton'));
  await game.play(4);
}

function compareModel({ level, resource, plots }: GardenHomeData, owner: Fields, lands: Fields[]): Pairs {
  return {
    'model: level': [
      [level.level, level.currentExp],
      [owner.level, owner.exp],
    ],
    'model: balances': [Object.values(resource), [owner.flower_coins, owner.red_packet_balance]],
    'model: direction': [GardenContext.growthDirection, owner.growth_direction],
    'model: plots': [
      plots.map((plot) => [Number(plot.cropId ?? 0), plot.flowerId || 0, plot.matureAt || 0]),
      lands.map((land) => ['id', 'seed_type', 'mature_at'].map((field) => numberOf(land, field))),
    ],
  };
}

function compareBuildings(home: GardenHomeData, buildings: Fields[]): Pairs[string] {
  const placed = buildings.filter(({ state }) => state === 'placed');
  return [
    home.buildings.flatMap(({ sort, level }) => (level > 0 ? `${sort}_${level}` : [])).sort(),
    placed.map(({ category_id, level }) => `${category_id}_${level}`).sort(),
  ];
}

async function compareSocial({ call }: BootedGame): Promise<Pairs> {
  const { butler, signMic } = dataCenter();
  const facts = (info: ButlerInfo | null) => [
    info?.unlocked,
    info?.hosting,
    info?.quotaRemain,
    info?.pending?.hostTimes,
  ];
  const served = ButlerDataMapper.toInfo((await call('/live/v1/qz_garden/butler/info')).data);
  const { sign_mic } = (await call('/member-asset/v1/sign_mic_activity/info')).data;
  return {
    'model: butler': [facts(butler.info), facts(served)],
    'model: signed in today': [signMic.isSignFlag, sign_mic.is_sign_flag],
    'model: minutes on the mic': [
      signMic.micRewardDailyList.map(({ liveMins }) => liveMins),
      sign_mic.mic_reward_daily_list.map(({ live_mins }: Fields) => live_mins),
    ],
  };
}

function compareScreen(owner: Fields, lands: Fields[]): Pairs {
  const track = inSight('LevelInfo')?.child('ProgressTrack');
  const base = numberOf(owner, 'current_level_exp');
  const share = (numberOf(owner, 'exp') - base) / (numberOf(owner, 'next_level_exp') - base);
  return {
    'screen: level': [read('LevelLabel'), `Lv.${owner.level}`],
    'screen: level bar': [
      track && (track.child('LevelFill')!.width / track.width).toFixed(2),
      Math.min(1, share).toFixed(2),
    ],
    'screen: coins': [read('FlowerCoinLabel'), String(owner.flower_coins)],
    'screen: red packet': [
      Math.round(100 * Number.parseFloat(read('RedPacketLabel'))),
      owner.red_packet_balance,
    ],
    'screen: plants': comparePlots('Plant', lands, ['planted', 'mature']),
  };
}

/** Which plots show a node of this kind, and which lands should. */
function comparePlots(kind: string, lands: Fields[], states: unknown[]): Pairs[string] {
  return [
    lands.map((_, i) => inSight(`${kind}_${String(i + 1).padStart(2, '0')}`) !== null),
    lands.map(({ status }) => states.includes(status)),
  ];
}

function areBarsHidden({ host }: BootedGame): boolean {
  const told = host.traffic.map(({ data }) => JSON.stringify(data ?? ''));
  return /true/.test(told.filter((text) => text.includes('change_full_screen')).at(-1) ?? '');
}
