import { expect, test } from 'vitest';
import { profile } from '#apps/garden/profile';
import { skipToNextSignIn } from '#apps/host/server/garden/signIn';
import { people } from '#apps/host/server/people';
import { inSight } from '#apps/host/testing/inSight';
import { Network, OFFLINE } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { asRecord } from '#framework/core/helpers/record';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { dataCenter } from '#games/garden/models';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';

const playing = playEachTest(profile);

test("who comes back to the app on the next day in a friend's garden finds the new day at home", async () => {
  const { game, host, server, player } = playing;
  void GardenStealService.enterGuest(people[3]!.member_id);
  await game.play(2);
  skipToNextSignIn(server, player);
  host.tell(host.notices['Garden shown']!);
  await game.play(2);
  expect(dataCenter().signMic.isSignFlag).toBe(true);
  await playing.tap('回家', 2);
  expect(dataCenter().signMic.isSignFlag).toBe(false);
});

test('a garden that is shown again loads the butler in the name of whom the host names now', async () => {
  const { game, host } = playing;
  const show = () => {
    host.tell(host.notices['Garden shown']!);
    return game.play(4);
  };
  const answer = host.answer.bind(host);
  host.answer = (message) => answer({ ...message, data: { ...asRecord(message.data), uid: 'nobody' } });
  await show();
  host.answer = answer;
  await show();
  expect(dataCenter().butler.info).not.toBeNull();
});

test('a garden that is shown again asks for task, butler and sign-in though its own load is slow', async () => {
  const { game, host } = playing;
  const network = new Network();
  network.plan('profile/info', { back: 10 });
  host.tell(host.notices['Garden shown']!);
  await game.play(1);
  const paths = ['task/current', 'butler/info', 'sign_mic_activity/info'];
  expect(paths.map((path) => network.timesSent(path))).toEqual([1, 1, 1]);
});

test('what a dead line has hidden comes back with the next garden', async () => {
  const { game, host } = playing;
  const shown = () => ['ButlerEntry', 'MicRedPacketTip'].filter(inSight);
  const network = new Network();
  network.usually = () => OFFLINE;
  host.tell(host.notices['Garden shown']!);
  await game.play(2);
  expect(shown()).toEqual([]);
  network.usually = () => ({});
  await GardenInfoRefreshService.refreshNow();
  await game.play(2);
  expect(shown()).toEqual(['ButlerEntry', 'MicRedPacketTip']);
});
