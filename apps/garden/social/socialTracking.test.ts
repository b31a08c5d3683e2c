import { expect, test } from 'vitest';
import { profile } from '#apps/garden/profile';
import { gardenAt } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { asRecord } from '#framework/core/helpers/record';
import { ButlerService } from '#games/garden/social/butler/ButlerService';

// What the host's analytics hear of the butler, the friends list and the mic reward.

const playing = playEachTest(profile);

const butlerOnServer = () => gardenAt(playing.server, playing.player).butler;
const popup = (title: string, more = {}) => ({ $title: title, popup_type: title, ...more });

/** Taps these one after another, and gives the reports that followed as keys and values. */
async function reportsOf(...taps: string[]): Promise<unknown[]> {
  const { traffic } = playing.host;
  const before = traffic.length;
  for (const what of taps) await playing.tap(what);
  return traffic
    .slice(before)
    .filter(({ type }) => type === 'qz_garden_dataStatics')
    .map(({ data }) => [asRecord(data).key, asRecord(data).value]);
}

test('the butler reports his entry, start, stop, mic progress and claim', async () => {
  butlerOnServer().pending = { times: 2, exp: 20, flowers: { 1001: 3, 1002: 2 } };
  const entry = ['qz_garden_butler_entry_show', { unlocked: true, quota_remain: 12 }];
  expect(await reportsOf('ButlerEntry', '查看上麦情况', 'BtnClose', '查看托管情况', '开心收下')).toEqual([
    entry,
    ['qz_garden_butler_mic_progress_show', { level: 1 }],
    ['qz_garden_butler_pending_confirm', { flower_count: 5, exp_total: 22 }],
  ]);
  expect(await reportsOf('去托管', 'ButlerEntry', '取消托管', '确认停止')).toEqual([
    ['qz_garden_butler_start', { level: 1, quota_remain: 12 }],
    [entry[0], { unlocked: true, quota_remain: expect.any(Number) }],
    ['qz_garden_butler_stop', { level: 1, quota_remain: expect.any(Number) }],
  ]);
});

test('the popups report that they show, and whom the owner asks to be a playmate', async () => {
  butlerOnServer().playmates = [];
  await ButlerService.loadInfo();
  const asked = { popup_button_content: 'add_friend', attachment_id: people[1]!.member_id };
  const taps = ['ButlerEntry', '加玩伴', '稍后再说', 'FriendEntry', 'CloseButton', 'GardenMicPavilion'];
  expect(await reportsOf(...taps)).toEqual([
    ['qz_garden_butler_entry_show', { unlocked: false, quota_remain: 0 }],
    ['common_popup_expose', popup('butler_recom_popup', { attachment_id: 'click' })],
    ['common_popup_click', popup('butler_recom_popup', asked)],
    ['common_popup_expose', popup('friend_playing_popup')],
    ['common_popup_expose', popup('mic_reward_popup')],
  ]);
});
