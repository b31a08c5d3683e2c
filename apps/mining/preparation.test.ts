import { beforeEach, describe, expect, test, vi } from 'vitest';
import { inSight } from '#apps/host/testing/inSight';
import { Network, OFFLINE } from '#apps/host/testing/Network';
import { PushLine } from '#apps/host/testing/PushLine';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { componentIn } from '#framework/ui/componentIn';
import { MiningMicApi } from '#games/mining/api/MiningMicApi';
import { MiningModeApi } from '#games/mining/api/MiningModeApi';
import { MiningLocalChallengeFlow } from '#games/mining/flow/MiningLocalChallengeFlow';
import { dataCenter } from '#games/mining/models';
import { matchOn, Phase, playTill, takePart, wish } from './inTheMine';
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

const ownSeat = () => dataCenter().mic.selfMicNum;
const button = () => playing.read('PrepareButton');

describe('seats', () => {
  test('the tickets are known once the room is joined', () => {
    expect(dataCenter().mining.selfTicketCount).toBe(5);
  });

  test('a count of the tickets that the end of a round overtook is asked for again', async () => {
    await playing.host.room.leave();
    network.plan('ticket/balance', { back: 3 });
    await playing.host.room.enter();
    await playing.game.play(1);
    componentIn(playing.game.root, 'MiningLocalChallengeFlow', MiningLocalChallengeFlow).abortRound('test');
    await playing.game.play(6);
    expect(dataCenter().mining.selfTicketCount).toBe(5);
  });

  test("a player's seat needs a ticket, and the host's grant is counted", async () => {
    await wish(playing, 'tickets', { add: -5 });
    await playing.tap('Seat2');
    expect([ownSeat(), network.timesSent('mic_apply')]).toEqual([-1, 0]);
    await playing.host.sheets.choose('免费领取');
    await playing.game.play(1);
    expect(dataCenter().mining.selfTicketCount).toBe(3);
    await playing.tap('Seat2');
    expect(ownSeat()).toBe(2);
  });

  test('a seat and a jump show without their pushes, and a tap in between is ignored', async () => {
    line.delaysOf = () => [];
    network.plan('mic_apply', { back: 0.5 });
    await playing.tap('Seat2', 0.1);
    await playing.tap('Seat3');
    expect(ownSeat()).toBe(2);
    await playing.tap('Seat3');
    const { mic } = dataCenter();
    expect([ownSeat(), mic.occupantAt(2), mic.occupantAt(3)?.nickname]).toEqual([
      3,
      null,
      playing.player.nickname,
    ]);
    expect(network.timesSent('mic_jump')).toBe(1);
  });

  test.each([
    ['the jump works', { mic_num: 3 }, { code: 0 }, 2, []],
    ['the refusal names the seat', { mic_num: 3 }, { code: 1, error: '满了' }, 3, []],
    ['the jump says so too', {}, { code: 1, error: '已经在麦上' }, 2, []],
    ['the jump is refused for another reason', {}, { code: 1, error: '满了' }, -1, ['满了']],
  ])('already seated, says the server, and %s', async (_, data, jump, seat, toasts) => {
    vi.spyOn(MiningMicApi, 'apply').mockResolvedValue({ code: 1, error: '你已上麦', data });
    vi.spyOn(MiningMicApi, 'jump').mockResolvedValue(jump);
    await playing.tap('Seat2');
    expect([ownSeat(), playing.toasts]).toEqual([seat, toasts]);
    expect(playing.told().includes('qz_mining_up_mic')).toBe(seat > 0);
  });
});

describe('getting ready', () => {
  beforeEach(() => playing.tap('Seat2'));

  test.each<[string, () => unknown, string, number]>([
    ['without a ticket', () => wish(playing, 'tickets', { add: -5 }), '入场券不足，暂时无法准备', 0],
    ['without the balance', () => network.plan('balance', OFFLINE), '入场券查询失败，请重试', 0],
    ['when the request is lost', () => network.plan('ready', OFFLINE), expect.any(String), 1],
  ])('fails %s', async (_, spoil, toast, requests) => {
    await spoil();
    await playing.tap('准备');
    expect([button()[0], dataCenter().mining.selfReady]).toEqual(['准备', false]);
    expect([playing.toasts, network.timesSent('ready')]).toEqual([[toast], requests]);
  });

  test('without a ticket brings up the offer of the host, each time', async () => {
    await wish(playing, 'tickets', { add: -5 });
    await playing.game.play(1);
    for (const answer of ['下次再说', '免费领取']) {
      await playing.tap('准备');
      expect(playing.host.sheets.shown?.title).toBe('入场券不足');
      await playing.host.sheets.choose(answer);
    }
    await playing.game.play(0.3);
    expect(button()).toEqual(['准备']);
    await playing.tap('准备');
    expect([matchOn(playing).ready.size, playing.host.sheets.shown]).toEqual([1, undefined]);
  });

  test.each([
    ['', {}],
    [', also if its count is lost', OFFLINE],
  ])(
    'without a ticket says so until one has come, though the time of the room runs%s',
    async (_, journey) => {
      const { mining } = dataCenter();
      mining.setRoomStats({ remainingSeconds: 60 });
      // Not yet known.
      mining.setSelfTicketCount(-1);
      await playing.game.play(1);
      expect(button()).toEqual(['准备']);
      await wish(playing, 'tickets', { add: -5 });
      await playing.tap('准备', 3);
      expect(button()).toEqual(['准备', '入场券不足，每局需要1张']);
      network.plan('ticket/balance', journey);
      await playing.host.sheets.choose('免费领取');
      await playing.game.play(0.3);
      expect(button()).toEqual(['准备']);
    },
  );

  test('is not taken back by a double tap', async () => {
    await playing.tap('准备', 0.2);
    await playing.tap('PrepareButton');
    expect(matchOn(playing).ready.size).toBe(1);
    await playing.tap('PrepareButton');
    expect(matchOn(playing).ready.size).toBe(0);
  });

  test('works through the open chat', async () => {
    await playing.tap('PublicScreenToggle');
    await playing.tap('准备');
    expect(matchOn(playing).ready.size).toBe(1);
  });

  test('shows at once, ignores a second tap meanwhile, and can be taken back', async () => {
    network.plan('ready', { there: 0.5 });
    await playing.tap('准备', 0.1);
    expect(button()).toEqual(['已准备', '等待对方准备']);
    await playing.tap('PrepareButton');
    expect(matchOn(playing).ready.size).toBe(1);
    const balances = network.timesSent('balance');
    await playing.tap('PrepareButton');
    expect([button(), matchOn(playing).ready.size, network.timesSent('balance')]).toEqual([
      ['准备'],
      0,
      balances,
    ]);
  });
});

describe('the pick', () => {
  beforeEach(() => miner.sitDown());

  test("opens when the server's push has overtaken the answer", async () => {
    network.plan('ready', { back: 4 });
    await playing.tap('准备', 3.5);
    expect([matchOn(playing).phase, miner.step]).toEqual([Phase.Picking, 'idle']);
    await playing.game.play(1);
    expect(miner.step).toBe('choosing');
  });

  test('stays open while the picks differ; closing it un-readies, and both can begin again', async () => {
    await wish(playing, 'disagree', { on: true });
    await miner.getReady();
    await playing.tap('HigherButton', 3);
    expect([miner.step, dataCenter().mining.choiceByMic]).toEqual(['choosing', { 2: 1, 3: 2 }]);
    await playing.tap('Close');
    expect([miner.step, button(), matchOn(playing).phase]).toEqual(['idle', ['准备'], Phase.Lobby]);
    await wish(playing, 'disagree', { on: false });
    await miner.start('Default');
  });

  test('is undone when the server refuses it', async () => {
    await miner.getReady();
    vi.spyOn(MiningModeApi, 'choose').mockResolvedValue({ code: 1 });
    await playing.tap('HigherButton');
    expect([miner.step, dataCenter().mining.choiceByMic[2]]).toEqual(['choosing', 0]);
    expect(playing.toasts).toEqual(['选择未提交，请重新选择']);
  });

  test.each([
    ['partner_leaves', {}, []],
    ['fault', { fault: 'START_REJECTED' }, ['开局失败：本局券未能扣成功，请重新准备']],
  ])('closes at %s', async (name, body, toasts) => {
    await miner.getReady();
    await wish(playing, name, body);
    expect([miner.step, inSight('HigherButton'), button()]).toEqual(['idle', null, ['准备']]);
    expect(playing.toasts).toEqual(toasts);
  });

  test('leads into the stage even if every push from the countdown on is lost', async () => {
    await miner.getReady();
    await playing.tap('DefaultButton', 0.1);
    await miner.waitFor('countdown');
    line.delaysOf = () => [];
    await playing.game.play(9);
    expect(miner.step).toBe('mining');
  });
});

test('the pick opens, and shows who sits there, though the push of the partner sitting down was lost', async () => {
  line.delaysOf = ({ msgType }) => (msgType === 'MIC_CHANGE' ? [] : [0]);
  await miner.sitDown();
  expect(dataCenter().mic.occupantAt(3)).toBeNull();
  await miner.getReady();
  expect(playing.read('Seat3')).toContain(matchOn(playing).session?.players[1].nickname);
  await playing.tap('DefaultButton');
  await miner.waitFor('mining');
});

test('a spectator is told what the players are waiting for', async () => {
  const hints = new Set<string>();
  await takePart(playing, 'spectator');
  await playTill(playing, () => hints.add(button().join()) && miner.step === 'countdown');
  expect([...hints, ...button()]).toEqual(['', '等待玩家准备中', '等待玩家选择中']);
});
