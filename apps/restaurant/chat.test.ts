import { expect, test } from 'vitest';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { ChatMessageType } from '#games/restaurant/chat/ChatMessage';
import { currentCookStation } from '#games/restaurant/cook/openCookStationPopup';
import { dataCenter } from '#games/restaurant/models';
import { skipWelcome, wish } from './inTheKitchen';
import { profile } from './profile';

const playing = playEachTest(profile, { before: skipWelcome });

const lines = () => dataCenter().chat.messages;

async function enter(roomId: number): Promise<void> {
  // The change of room isn't awaited, since it needs the game to play on; two seconds are given
  // for it.
  void playing.host.room.enter(roomId);
  await playing.game.play(2);
}

test("a relative's bug makes one card, which leads to their pot and follows the hunt", async () => {
  await wish(playing, 'cook', { who: 'relative' });
  await wish(playing, 'bug', { who: 'relative' });
  await wish(playing, 'catch');
  const cards = lines().filter(({ type }) => type === ChatMessageType.BugHelp);
  expect(cards).toHaveLength(1);
  // One bug of three has been caught by now, and the card that was already there shows it.
  expect(playing.read('HelpBtn')[0]).toBe('帮忙捉虫(1/3)');
  await playing.tap('HelpBtn');
  expect(currentCookStation()?.openData).toMatchObject({ targetMemberId: cards[0]?.sender?.userId });
});

test("each kind of line comes once, stays out of the rival's chat, and is back from the history", async () => {
  const { room } = playing.host;
  // Lines from before are cut off by their number, so the history must bring back just as many of
  // them.
  const before = lines().length;
  for (const deed of ['mention', 'picture', 'gift']) await room.call('/stand-in/room/deed', { deed });
  await wish(playing, 'review');
  await room.chat.send({ text: '开饭了', quote: { sender_nickname: '阿柚', preview: '好了吗' } });
  await playing.game.play(1);
  // A picture's line has no text, so its address stands in for it in the comparison.
  const kinds = () =>
    lines().map(({ type, text, imageUrl, sender }) => [type, text ?? imageUrl, sender?.name]);
  const pushed = kinds().slice(before);
  expect(pushed.map(([type]) => type)).toEqual(['text', 'image', 'send_gift', 'notice', 'quote']);

  await enter(ROOM_IDS.rivalRestaurant);
  // The quote, sent last, is the one looked for in the rival's chat.
  expect(kinds()).not.toContainEqual(pushed.at(-1));
  await enter(ROOM_IDS.restaurant);
  expect(kinds().slice(before)).toEqual(pushed);
  expect(playing.read('ChatPanel')).toContain('开饭了');
});
