import { describe, expect, test } from 'vitest';
import { profile } from '#apps/garden/profile';
import { expAtLevel } from '#apps/host/server/garden/catalogue';
import { gardenAt } from '#apps/host/server/garden/GardenState';
import { forgetSignIns, skipToNextSignIn } from '#apps/host/server/garden/signIn';
import { people } from '#apps/host/server/people';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { App } from '#framework/core/App';
import { asRecord } from '#framework/core/helpers/record';
import type { enqueueMockLevelUpPopup } from '#games/garden/development/MockLevelUpPopupDebug';
import { dataCenter } from '#games/garden/models';
import { SignMicService } from '#games/garden/social/signIn/SignMicService';
import { DaDuzaruNewbieGuideController } from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideController';
import {
  DaDuzaruNewbieGuideMock,
  DaDuzaruNewbieGuideMockStateProvider,
} from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideMock';
import { DaDuzaruNewbieGuideStorage } from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideStorage';
import {
  DaDuzaruNewbieGuideSteps,
  type NewbieStepId,
} from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideTypes';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import { ownPlots } from '#games/garden/tasks/guides/GuidePlotState';
import { SignPavilionGuideController } from '#games/garden/tasks/guides/oneStep/SignPavilionGuideController';
import { FINGERTIP } from './newcomer';

// The guides that aren't the newcomer's, on the booted garden.

const SIGN_IN = '每日花园签到，领红包';

describe('an owner who is no newcomer', () => {
  const playing = playEachTest(profile);
  const { read, tap } = playing;
  const showTab = async () => {
    playing.host.tell(playing.host.notices['Garden tab shown']!);
    await playing.game.play(1);
  };
  const topScreen = () => App.instance.uiManager.getTopUI()?.constructor.name;

  test('is pointed at an empty plot whenever the tab comes into view, until something grows', async () => {
    expect(topScreen()).toBeUndefined();
    await showTab();
    expect(read()).toEqual(['点击土地开始种花吧']);
    await tap('WarehouseEntry');
    expect(topScreen()).toBeUndefined();

    await showTab();
    await tap(FINGERTIP);
    await tap('郁金香');
    await showTab();
    expect([gardenAt(playing.server, playing.player).deeds.plant, GuideManager.isRunning()]).toEqual([
      1,
      false,
    ]);
  });

  test('is reminded of 1.88 yuan that can be paid out; the two hints take turns', async () => {
    const garden = gardenAt(playing.server, playing.player);
    garden.redPacket = 200;
    await showTab();
    const said = [];
    for (let hint = 0; hint < 2; hint++) {
      said.push(read()[0]);
      await tap('WarehouseEntry');
    }
    expect(said.sort()).toEqual(['去提现1.88', '点击土地开始种花吧']);
    expect(playing.host.traffic.flatMap(({ data }) => asRecord(data).guide ?? [])).toEqual([
      { type: 'withdraw_188' },
    ]);
    expect([garden.redPacket, GuideManager.isRunning()]).toEqual([12, false]);
  });

  test('is led to the sign-in only after closing a popup, and is promised what it then pays', async () => {
    skipToNextSignIn(playing.server, playing.player);
    await SignMicService.loadInfo();
    await tap('WarehouseEntry');
    void SignPavilionGuideController.tryShowOnEnter();
    await playing.game.play(3);
    expect([topScreen(), GuideManager.isRunning()]).toEqual(['GardenWarehousePopup', false]);

    void App.instance.uiManager.closeAll();
    await playing.game.play(2);
    expect(read('GuideSkin')).toEqual([SIGN_IN, '签到得0.4元']);
    await tap('签到得0.4元');
    expect(read('DayItem_2')).toEqual(['第2天', '0.4元']);
  });

  test('sees the level-up popup when a developer asks for it', async () => {
    const mock: typeof enqueueMockLevelUpPopup = Reflect.get(globalThis, '__mockLevelUpPopup');
    mock('build', { items_count: 2 });
    await playing.game.play(3);
    expect(read().join()).toMatch(/郁金香.*喷泉/);
    expect(read().join()).not.toContain('花朵币');
  });

  test('can be led by the first-generation guide, once somebody creates it', async () => {
    const guide = new DaDuzaruNewbieGuideController(new DaDuzaruNewbieGuideMockStateProvider());
    void guide.tryStart();
    await playing.game.play(1);
    expect(read('Gifts')).toEqual(['种子x1', '道具x1', '花朵币x100']);
    await tap('WarehouseEntry');
    expect(read()).toEqual(['点击土地开始种花吧']);
    await tap('Plot_01');
    expect(topScreen()).toBe('GardenPlantRecommendPopup');

    expect(DaDuzaruNewbieGuideMock.prepareStep('no_such_step')).toBe(false);
    DaDuzaruNewbieGuideMock.prepareStep('harvest_flower');
    const statuses = dataCenter().garden.homeData?.plots.map(({ status }) => status);
    expect(statuses?.slice(0, 2)).toEqual(['canHarvest', 'purchased']);
  });
});

describe('the first-generation guide', () => {
  const playing = playEachTest(profile, {
    before({ server }) {
      const garden = gardenAt(server, people[0]!);
      // The first seed finishes a task, and the first building brings a level.
      Object.assign(garden, { pace: 'real', flowers: { 1001: 9 }, exp: expAtLevel(2) - 15 });
      garden.deeds.plant = 2;
    },
  });

  test('leads through all sixteen steps, by taps on what it points at', async () => {
    const guide = new DaDuzaruNewbieGuideController(new DaDuzaruNewbieGuideMockStateProvider());
    const { uiManager } = App.instance;
    /** The step before doesn't lead to these. */
    const cues: Partial<Record<NewbieStepId, () => unknown>> = {
      newbie_gift_accept: () => guide.tryStart(),
      async seed_select() {
        await uiManager.closeAll();
        const popup = await uiManager.open('GardenPlantFlowerSelectPopup', { plot: ownPlots()[0]! });
        await popup.wait(1);
        await guide.tryShowByTrigger('seed_select');
      },
      harvest_flower: () => guide.tryShowNext(),
      growth_direction_confirm: () => uiManager.open('GardenBuildingGrowthDirectionV2Popup'),
    };
    // Several steps are due from the start, so all but the next one count as shown.
    for (const stepId of DaDuzaruNewbieGuideSteps) DaDuzaruNewbieGuideStorage.add(stepId);
    for (const stepId of DaDuzaruNewbieGuideSteps) {
      DaDuzaruNewbieGuideStorage.delete(stepId);
      if (GuideManager.isRunning()) await playing.tap(FINGERTIP, 3);
      if (stepId === 'harvest_flower') await playing.game.play(15 * 60);
      void cues[stepId]?.();
      await playing.game.play(3);
      expect([DaDuzaruNewbieGuideStorage.has(stepId), GuideManager.isRunning()], stepId).toEqual([
        true,
        true,
      ]);
    }
    await playing.tap('进入花园');
    expect([GuideManager.isRunning(), uiManager.getStackDepth()]).toEqual([false, 0]);
    const { deeds, built, growthDirection } = gardenAt(playing.server, playing.player);
    expect([deeds.plant, deeds.speed, Object.keys(built), growthDirection > 0]).toEqual([
      3,
      1,
      ['4_1'],
      true,
    ]);
  });

  test('closes the building list before it points at something behind it', async () => {
    await playing.tap('BuildEntry');
    expect(App.instance.uiManager.isOpen('GardenBuildingExchangePopup')).toBe(true);
    void new DaDuzaruNewbieGuideController().tryShowByTrigger('land_click', '', true);
    await playing.game.play(2);
    expect(App.instance.uiManager.isOpen('GardenBuildingExchangePopup')).toBe(false);
    expect(playing.read()).toEqual(['点击土地开始种花吧']);
  });
});

describe.each([
  ['a woman', people[0]!, 0, [SIGN_IN]],
  ['a woman with 1.88 yuan', people[0]!, 188, ['去提现1.88', SIGN_IN]],
  ['a man', people[2]!, 0, []],
])("%s who hasn't signed in today", (_, player, redPacket, said) => {
  const playing = playEachTest(profile, {
    player,
    before({ server }) {
      forgetSignIns(server, player);
      gardenAt(server, player).redPacket = redPacket;
    },
  });

  test(`is told at the start: ${said.join(', then ') || 'nothing'}`, async () => {
    await playing.game.play(1);
    for (const text of said) {
      expect(playing.read('GuideSkin')[0]).toBe(text);
      await playing.tap('FlowerCoinInfo', 3);
    }
    expect(GuideManager.isRunning()).toBe(false);
  });
});
