/*
 * Plays one visit from start to finish: into a friend's garden, a pluck, over to the next friend,
 * and home. The steps share one running game, so each relies on the state that the one before it
 * left. What is on the screen, the toasts and the recorded server requests together show the
 * outcome.
 */
import { expect, test, vi } from 'vitest';
import { people } from '#apps/host/server/people';
import { inSight } from '#apps/host/testing/inSight';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { dataCenter } from '#games/garden/models';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';
import { profile } from './profile';

const playing = playEachTest(profile);
const { node, tap, read } = playing;

const OWNERS = ['GardenFunctionBar', 'GardenTaskEntry'];
const VISITORS = ['GardenVisitorOverlay', 'GardenGuestFriendBar', 'GardenOneClickPluckButton'];
/**
 * Keeps the declared order, so a match with one list also proves that the other group is out of
 * sight.
 */
const controls = () => [...OWNERS, ...VISITORS].filter(inSight);

test('a visitor plucks once, goes on to the next friend, and comes home', async () => {
  const [first, second] = [people[1]!, people[2]!];
  // This array keeps growing as the game makes requests, so later lines can filter it or compare
  // its length.
  const requests = vi.spyOn(playing.server, 'handle').mock.calls;

  await GardenStealService.enterGuest(first.member_id, true, true);
  await playing.game.play(1);
  expect(read('VisitorTopHud')).toEqual([`${first.nickname}的花园`, `Lv.${first.gardenLevel}`]);
  expect(controls()).toEqual(VISITORS);
  expect(read('GardenGuestFriendBar')[0]).toBe(first.nickname);
  await tap('GardenOneClickPluckButton');
  await tap('GardenOneClickPluckButton');
  // The second tap sends no request; it ends in the toast below.
  expect(requests.filter(([, url]) => url.endsWith('/steal/pluck'))).toHaveLength(1);
  expect(playing.toasts).toEqual(['对方这批花都已经被你偷过了']);
  // Whoever has nothing left to give stands behind the others.
  expect(read('GardenGuestFriendBar')[0]).not.toBe(first.nickname);

  await tap(second.nickname);
  expect(dataCenter().gardenSceneMode.hostUserId).toBe(second.member_id);
  expect(node(second.nickname).child('SelectedRing')?.active).toBe(true);
  // The garden that is already on the screen isn't entered again.
  const asked = requests.length;
  await tap(second.nickname);
  expect(requests).toHaveLength(asked);

  await tap('ReturnHomeButton');
  // Compares by identity: an equal copy of the home data would fail.
  expect(dataCenter().gardenSceneMode.activeHomeData).toBe(dataCenter().garden.homeData);
  expect(controls()).toEqual(OWNERS);
});
