import { afterEach, expect, test } from 'vitest';
import { findShown, textsIn } from '#engine/testing/shown';
import { readMarkup } from '#engine/text/markup';
import type { Fields } from '#framework/core/helpers/record';
import { AYOU, ME, ROOM_ID, roomWith } from '#games/restaurant/testing/madeUpRoom';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { micAdminNoticeCopy, resolveMicAdminNotice } from './MicAdminNotice';
import { MicAdminNoticePopup } from './MicAdminNoticePopup';

const DEPUTY = { ...AYOU, family_manage_role: 6 };
const context = { room: roomWith({ 2: ME }), selfUid: ME.id };

const change = (micState: number, more: Fields = {}): Fields => ({
  belong_room_id: ROOM_ID,
  room: { id: ROOM_ID },
  operator: DEPUTY,
  member: { member_id: ME.member_id, mic_state: micState },
  ...more,
});

let room: RoomFixture | undefined;
afterEach(() => room?.game.dispose());

test.each([
  ['a mute, under another id of the viewer', change(2), 'mute'],
  ['a removal', change(3), 'kick'],
  ['an open mic', change(1), undefined],
  ['another room', change(2, { room: { id: 5 } }), undefined],
  ['an elder', change(2, { operator: { ...DEPUTY, family_manage_role: 5 } }), undefined],
  ['an admin without a name', change(2, { operator: { ...DEPUTY, nickname: ' ' } }), undefined],
  ["the viewer's own doing", change(2, { operator: ME }), undefined],
  ['another member', change(2, { member: { member_id: 9, mic_state: 2 } }), undefined],
])('%s', (_, push, kind) => expect(resolveMicAdminNotice(push, context)?.kind).toBe(kind));

test.each([
  ['<b>柚</b>', '<b>柚</b>', 32],
  ['柚'.repeat(12), '柚'.repeat(12), 25],
  ['🍋'.repeat(13), `${'🍋'.repeat(11)}…`, 25],
  [`${'柚'.repeat(10)}👍🏽柚`, `${'柚'.repeat(10)}👍🏽…`, 24],
])('the nickname %s is shown as %s in size %i', (operatorNickname, name, size) => {
  const { text, fontSize } = micAdminNoticeCopy({
    ...resolveMicAdminNotice(change(2), context)!,
    operatorNickname,
  });
  expect([readMarkup(text)[1], fontSize]).toMatchObject([{ text: `@${name}` }, size]);
});

test('notices take turns, a repeated push shows none, and leaving the room ends them', async () => {
  room = await startRoom({}, { room: context.room, screens: { MicAdminNoticePopup } });
  const { game, roomPush, tap, hostSays } = room;
  async function nextNotice(): Promise<string | undefined> {
    await game.play(1);
    const message = findShown(game.root, 'Message');
    return message ? textsIn(message)[0] : undefined;
  }
  const pushes = [
    [2, 'a'],
    [1, 'b'],
    [2, 'a'],
    [3, 'c'],
    [2, 'd'],
  ] as const;
  for (const [micState, msg_id] of pushes) roomPush('MIC_CHANGE', change(micState, { msg_id }));
  expect(await nextNotice()).toBe('副族长 @阿柚 替你闭麦了');
  await tap('BtnConfirm');
  expect(await nextNotice()).toBe('副族长 @阿柚 抱你下麦了');
  hostSays('qz_restaurant_leave_room');
  expect(await nextNotice()).toBeUndefined();
});
