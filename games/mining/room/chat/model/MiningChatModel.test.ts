import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Fields } from '#framework/core/helpers/record';
import { MINING_CHAT_EVENT, MiningChatModel } from './MiningChatModel';

let chat: MiningChatModel;
let events: number;
const texts = () => chat.messages.map(({ text }) => text);

beforeEach(() => {
  vi.useFakeTimers();
  chat = new MiningChatModel();
  chat.bindRoom('7');
  events = 0;
  chat.on(MINING_CHAT_EVENT, () => events++);
});
afterEach(() => vi.useRealTimers());

const local = { localMsgId: 'l1', memberId: 5, text: 'hi', sendStatus: 1 };
const echo = { id: '40', memberId: 5, text: 'hi', timestamp_ms: 1 };
const image = (imageUrl: string) => ({ metaType: 'image', text: undefined, imageUrl });

test.each<[string, Fields, Fields, number, number?]>([
  ['the local copy first', local, echo, 2, 14_999],
  ['the broadcast first', echo, local, 2],
  ['the same picture', { ...local, ...image('a') }, { ...echo, ...image('a') }, 2],
  ['a rejected broadcast', local, { ...echo, status: 2 }, 3],
])('two copies become one message: %s', (_, first, second, sendStatus, ms = 0) => {
  chat.upsertBroadcast(first, false);
  vi.advanceTimersByTime(ms);
  chat.upsertBroadcast(second, false);
  expect(chat.messages).toMatchObject([{ localId: 'l1', serverId: '40', sendStatus }]);
});

test.each<[string, Fields, Fields, number?]>([
  ['15 seconds between them', local, echo, 15_000],
  ['another sender', local, { ...echo, memberId: 6 }],
  ['another text', local, { ...echo, text: 'ho' }],
  ['another kind', local, { ...echo, metaType: 'dice' }],
  ['another picture', { ...local, ...image('a') }, { ...echo, ...image('b') }],
  ['another id of the server', { ...local, serverMsgId: '39' }, echo],
  ['a local copy that failed', { ...local, sendStatus: 3 }, echo],
])('messages stay apart with %s', (_, first, second, ms = 0) => {
  chat.upsertBroadcast(first, true);
  vi.advanceTimersByTime(ms);
  chat.upsertBroadcast(second, true);
  expect(chat.messages).toHaveLength(2);
});

test('a batch notifies once, and not at all when it says nothing new', () => {
  const batch = [local, { id: 'b', text: 'b' }, { id: 'c', text: 'c', roomId: 8 }, echo];
  chat.upsertBatch(batch, ['5']);
  expect([texts(), events]).toEqual([['hi', 'b'], 1]);
  vi.advanceTimersByTime(1000);
  chat.upsertBatch(batch.slice(1), ['5']);
  expect(events).toBe(1);
});

test('a page of history gives the order, and what is known wins over it', () => {
  for (const id of ['new', 'both']) chat.upsert({ id, text: id });
  chat.mergeHistory([
    { id: 'old', text: 'old' },
    { id: 'both', text: 'stale' },
    { id: 'far', room_id: 8 },
  ]);
  expect(texts()).toEqual(['old', 'both', 'new']);
});

test.each([
  ['7', 1],
  ['', 1],
  ['8', 0],
])('binding room "%s" leaves %i messages', (roomId, left) => {
  chat.upsert(echo);
  chat.bindRoom(roomId);
  expect(chat.messages).toHaveLength(left);
});

const PNG = 'data:image/png;base64,';
test.each<[string, Fields, Fields?]>([
  ['nothing', {}],
  ['another room', { roomId: 8 }],
  ['too wide', { width: 1025 }],
  ['a JPEG', { image: 'data:image/jpeg;base64,AAAA' }],
  ['too long', { image: PNG.padEnd(1_500_001, 'A') }],
  ['a named colour', { color: 'red' }],
  ['no frame', {}, { chatFrameId: 0 }],
  ['not a text', {}, image('a')],
])('a bubble is taken only if nothing is wrong: %s', (wrong, answer, message = {}) => {
  chat.upsert({ ...echo, nativeId: 'n', chatFrameId: 1, ...message });
  const bubble = {
    roomId: 7,
    nativeId: 'n',
    width: 300,
    height: 54,
    color: '#123456',
    image: PNG.padEnd(1_500_000, 'A'),
  };
  chat.applyNativeBubble({ ...bubble, ...answer });
  expect(chat.messages[0]?.nativeBubble !== undefined).toBe(wrong === 'nothing');
});
