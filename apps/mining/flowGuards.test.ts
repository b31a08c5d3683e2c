import { beforeEach, describe, expect, test, vi } from 'vitest';
import { gameEvent } from '#apps/host/bridge/messages';
import { Network, OFFLINE } from '#apps/host/testing/Network';
import { PushLine } from '#apps/host/testing/PushLine';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { asRecord } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { MiningRoomStateApi } from '#games/mining/api/MiningRoomStateApi';
import { dataCenter } from '#games/mining/models';
import { MiningLiveRoomShell } from '#games/mining/room/shell/MiningLiveRoomShell';
import { MiningSessionService } from '#games/mining/session/MiningSessionService';
import { matchOn, Phase, playUntil, takePart, truthOf, wish } from './inTheMine';
import { Miner } from './Miner';
import { profile } from './profile';

const playing = playEachTest(profile);
const miner = new Miner(playing);

let network: Network;
let line: PushLine;
beforeEach(() => {
  network = new Network();
  line = new PushLine(playing.host);
});

const shell = () => componentIn(playing.game.root, 'MiningLocalChallengeFlow', MiningLiveRoomShell);
const toldOf = (name: string) =>
  playing.host.traffic.filter(({ type }) => type === name).map(({ data }) => asRecord(data));

function goSilent(): void {
  line.delaysOf = () => [];
  network.usually = () => OFFLINE;
}

describe('a server that falls silent', () => {
  test('after the picks agree: idle again after 8 s', async () => {
    await miner.sitDown();
    await miner.getReady();
    goSilent();
    const { mining } = dataCenter();
    for (const micNum of [2, 3]) mining.setMicChoice(micNum, 1);
    await playing.game.play(7.5);
    expect(miner.step).toBe('preparing');
    await playing.game.play(1);
    expect([miner.step, playing.read('PrepareButton')]).toEqual(['idle', ['准备']]);
    expect(toldOf('qz_mining_ready').at(-1)).toMatchObject({ ready: false });
  });

  test('in the countdown is asked a few times soon, and then every 10 s', async () => {
    await miner.reach('countdown');
    goSilent();
    await playing.game.play(1);
    const fetches = vi.spyOn(MiningRoomStateApi, 'fetch');
    await playing.game.play(12);
    expect(fetches.mock.calls.length).toBeGreaterThanOrEqual(3);
    fetches.mockClear();
    await playing.game.play(60);
    expect([miner.step, fetches.mock.calls.length]).toEqual(['countdown', 6]);
  });

  test('with a block in the air is asked as soon as the tower looks stuck', async () => {
    await miner.reach('stack');
    await playing.game.play(1);
    goSilent();
    const fetches = vi.spyOn(MiningRoomStateApi, 'fetch');
    await playing.game.play(9);
    expect(fetches.mock.calls.length).toBeGreaterThanOrEqual(2);
  });

  describe('but for the frames of a match', () => {
    const requestsIn = async (seconds: number) => {
      const before = network.timesSent('room_state');
      await playing.game.play(seconds);
      return network.timesSent('room_state') - before;
    };

    beforeEach(async () => {
      await takePart(playing, 'spectator');
      goSilent();
      line.delaysOf = ({ msgType }) => (msgType === 'QZ_MINING_REALTIME' ? [0] : []);
      await playUntil(playing, Phase.Stacking);
    });

    test('is asked about it ever less often, until it answers', async () => {
      expect([await requestsIn(15), await requestsIn(15)]).toEqual([3, 1]);
      network.usually = () => ({});
      await playing.game.play(15);
      expect(miner.step).toBe('stack');
    });

    test('is no longer asked once they have ended', async () => {
      matchOn(playing).room.areCompanionsAwake = false;
      await wish(playing, 'fault', { fault: 'PLATFORM_FAULT' });
      await playing.game.play(5);
      expect([matchOn(playing).phase, await requestsIn(60)]).toEqual([Phase.Lobby, 0]);
    });
  });
});

test.each([
  ['of this room is applied', 0, false, 1],
  ['of another room is dropped', 1, false, 0],
  ['that comes when the page is hidden is dropped', 0, true, 0],
])('a fetched room state %s', async (_, otherRoom, hides, applied) => {
  await miner.reach('countdown');
  line.delaysOf = () => [];
  const room_id = dataCenter().mining.roomId + otherRoom;
  let answer = (_: { code: number; data: object }) => {};
  vi.spyOn(MiningRoomStateApi, 'fetch')
    .mockReturnValue(new Promise(() => {}))
    .mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await playing.game.play(6);
  if (hides) playing.host.tell(gameEvent('hide_game'));
  const applies = vi.spyOn(MiningSessionService.instance.stateMachine, 'applyRoomState');
  answer({ code: 0, data: { room_id, phase: 11 } });
  await playing.game.settle();
  expect(applies).toHaveBeenCalledTimes(applied);
});

test('the room type can be changed between matches only', async () => {
  shell().onTopBarAction?.('changeRoom');
  expect(toldOf('qz_change_room_type')).toEqual([{ from: 'mining' }]);
  await playing.game.play(1);
  await miner.reach('countdown');
  expect([shell().onTopBarAction?.('changeRoom'), shell().onTopBarAction?.('share')]).toEqual([true, false]);
  expect([playing.toasts, toldOf('qz_change_room_type').length]).toEqual([['游戏中，不能切换房型'], 1]);
  expect(toldOf('qz_mining_playing').at(-1)).toMatchObject({ playing: true });
});

test('while the page is hidden, seats and top bar do nothing', async () => {
  playing.host.tell(gameEvent('hide_game'));
  shell().onSeatAction?.(2, 'upMic');
  expect(shell().onTopBarAction?.('share')).toBe(true);
  await playing.game.play(1);
  expect(network.timesSent('mic_apply')).toBe(0);
});

test.each([
  [
    'with an id opens the profile',
    { encId: ' u7 ', nickname: ' 阿金 ' },
    [{ memberId: 'u7', nickname: '阿金' }],
    [],
  ],
  ['without an id says so', { nickname: '阿金' }, [], ['资料加载中，请稍后重试']],
])('a tap on a member %s', (_, member, opened, toasts) => {
  dataCenter().mic.applySeats([{ micNum: 3, state: 'occupied', memberId: '7', ...member }]);
  shell().onSeatAction?.(3, 'profile');
  expect([toldOf('PL_OpenMember'), playing.toasts]).toEqual([opened, toasts]);
});

test("each block's gain and each new tier are shown once, the first tier never", async () => {
  const gains = vi.spyOn(shell(), 'showStackScoreDelta');
  const tiers = vi.spyOn(shell(), 'showStackTierToast');
  await miner.reach('stack');
  await miner.stack(4);
  await playing.game.play(0.4);
  const { score } = truthOf(playing).tower!;
  const reached = dataCenter().mining.mineTiers.filter(({ minScore }) => minScore > 0 && minScore <= score);
  expect(reached).not.toEqual([]);
  expect(tiers.mock.calls.flat()).toEqual(reached);
  expect(gains.mock.calls.reduce((sum, [delta]) => sum + delta, 0)).toBe(score);
});
