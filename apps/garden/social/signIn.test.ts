import { describe, expect, test, vi } from 'vitest';
import { profile } from '#apps/garden/profile';
import { forgetSignIns, skipToNextSignIn } from '#apps/host/server/garden/signIn';
import { people } from '#apps/host/server/people';
import { inSight } from '#apps/host/testing/inSight';
import { Network } from '#apps/host/testing/Network';
import { type Playing, playEachTest } from '#apps/host/testing/playEachTest';
import { App } from '#framework/core/App';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { dataCenter } from '#games/garden/models';
import { SignMicEvents } from '#games/garden/social/signIn/SignMicModel';
import { SignMicService } from '#games/garden/social/signIn/SignMicService';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';

const ACTIVITY = '/member-asset/v1/sign_mic_activity';

const openScreens = () => App.instance.uiManager.getStackDepth();

async function reload({ game }: Playing): Promise<void> {
  await SignMicService.loadInfo();
  await game.play(0.1);
}

describe('a female owner', () => {
  const playing = playEachTest(profile);
  const { tap, read } = playing;

  test('signs in on seven days, once on each, and is then told that it is done', async () => {
    forgetSignIns(playing.server, playing.player);
    for (const [index, yuan] of [0.3, 0.4, 0.5, 0.6, 0.7, 0.8, 1].entries()) {
      const day = index + 1;
      await reload(playing);
      expect(inSight('SignBadge')).not.toBeNull();
      await tap('GardenSignPavilion');
      expect(read(`DayItem_${day}`)).toEqual([`第${day}天`, `${yuan}元`]);
      await tap('签到');
      expect(read().filter((text) => text === '已领取')).toHaveLength(day + 1);
      expect(playing.host.sheets.lastToast).toBe(`签到红包${yuan}元已存入 App 钱包`);
      await tap('BtnClose');
      skipToNextSignIn(playing.server, playing.player);
    }
    await reload(playing);
    await tap('GardenSignPavilion');
    expect([inSight('SignBadge'), openScreens(), playing.toasts]).toEqual([
      null,
      0,
      ['花园7日签到小亭，已完成签到'],
    ]);
  });

  test('has signed, whatever an answer from before that says when it comes', async () => {
    forgetSignIns(playing.server, playing.player);
    new Network().plan(`${ACTIVITY}/info`, { back: 2 });
    void SignMicService.loadInfo();
    await playing.game.play(0.5);
    const { signMic } = dataCenter();
    const shown = new Set<boolean>();
    signMic.on(SignMicEvents.Updated, () => void shown.add(signMic.isSignFlag));
    void SignMicService.sign();
    await playing.game.play(5);
    expect([...shown]).toEqual([true]);
  });

  test('is never told that it is done because a request failed', async () => {
    forgetSignIns(playing.server, playing.player);
    const refuse = (route: string) => playing.server.refuseNext(route, 5000, '服务繁忙');
    refuse(`GET ${ACTIVITY}/info`);
    await reload(playing);
    refuse(`GET ${ACTIVITY}/info`);
    await tap('GardenSignPavilion');
    expect([openScreens(), playing.toasts]).toEqual([0, ['服务繁忙', '服务繁忙']]);
    await tap('GardenSignPavilion');
    refuse(`POST ${ACTIVITY}/sign`);
    await tap('签到');
    await tap('签到');
    expect(read('ActionButton')).toEqual(['已领取']);
  });

  test('can sign in again as soon as the host tells rightly who plays', async () => {
    forgetSignIns(playing.server, playing.player);
    await reload(playing);
    const info = await playing.host.userInfo();
    vi.spyOn(playing.host, 'userInfo').mockResolvedValueOnce({ ...info, sex: null });
    await GardenStealService.enterGuest(people[3]!.member_id);
    await playing.game.play(1);
    await tap('ReturnHomeButton', 2);
    expect(inSight('SignBadge')).toBeNull();
    await GardenInfoRefreshService.refreshNow();
    await tap('GardenSignPavilion');
    expect(openScreens()).toBe(1);
  });

  test('earns on the mic until the red packet is full, and then towards a fishing ticket', async () => {
    const visits = [
      ['2.5元待领', '已连麦 0 分钟，再连 15 分钟，可额外得 0.5 元'],
      ['1.9元待领', '已连麦 12 分钟，再连 3 分钟，可额外得 0.5 元', '已得0.6元'],
      ['0.8元待领', '已连麦 24 分钟，再连 6 分钟，可额外得 0.5 元', '已得1.7元'],
      [undefined, '已连麦 36 分钟', '已得2.5元'],
    ];
    for (const [tip, ...today] of visits) {
      expect([read('MicRedPacketTip')[0], inSight('MicFishingTip') !== null]).toEqual([tip, !tip]);
      await tap('GardenMicPavilion');
      expect(read('DayItem_2')).toEqual(expect.arrayContaining(['今天', '进行中', ...today]));
      expect(read()).toEqual(expect.arrayContaining(['7天连麦领17.5元红包', '已领2.5元', '错过', '待完成']));
      await tap('去连麦', 2);
    }
    expect([inSight('MicFishingTip'), openScreens()]).toEqual([null, 0]);
    expect(playing.host.sheets.lastToast).toBe('连麦红包0.8元已存入 App 钱包');
  });

  test.each([
    ['in its middle', 0],
    ['where it covers the pavilion', -37],
  ])("taps the pavilion's bubble %s and opens the mic reward once", async (_, y) => {
    const open = vi.spyOn(App.instance.uiManager, 'open');
    await playing.game.tap(playing.node('MicRedPacketTip'), 0, y);
    await playing.game.play(1);
    expect([open.mock.calls, openScreens()]).toEqual([[['GardenMicRewardPopup']], 1]);
  });

  test('sees a short panel without an activity, which grows when it has loaded', async () => {
    dataCenter().signMic.updateFromServer(null);
    playing.server.refuseNext(`GET ${ACTIVITY}/info`, 5000);
    await tap('GardenMicPavilion');
    const panel = playing.node('GardenMicRewardPopup').child('Content')!;
    expect([inSight('DayListCard'), read('ProgressLabel'), panel.height]).toEqual([null, ['0/15分钟'], 452]);
    await reload(playing);
    expect(panel.height).toBe(1240);
    await tap('CloseButton');
    expect(openScreens()).toBe(0);
  });
});

describe('a player with the head start', () => {
  const playing = playEachTest(profile, {
    before: ({ server }) => Object.assign(server, { headStart: true }),
  });

  test('finds a day to sign soon after the start, only one, and no guide in the way', async () => {
    await playing.game.play(10);
    expect(openScreens()).toBe(0);
    await playing.tap('GardenSignPavilion');
    await playing.tap('签到', 20);
    expect([playing.read('DayItem_2')[0], playing.read('ActionButton')]).toEqual(['已领取', ['已领取']]);
  });
});

describe('a male owner', () => {
  const playing = playEachTest(profile, { player: people[2] });

  test("sees the sign-in pavilion without a badge, and can't tap it", async () => {
    await playing.tap('GardenSignPavilion');
    expect([inSight('SignBadge'), openScreens(), playing.toasts]).toEqual([null, 0, []]);
  });
});
