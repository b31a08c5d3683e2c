/*
 * Runs the operations of `ChatModel` on a list that starts with the lines c and d and the cursor
 * "17". The order is read as a string of ids, and a mock listener counts the events, because one
 * call should cause one event at most. The clock stands still, so a filled-in time can be compared
 * exactly.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type ChatMessage, ChatMessageType, ChatSendStatus } from '#games/restaurant/chat/ChatMessage';
import { CHAT_EVENT, ChatModel } from '#games/restaurant/chat/ChatModel';

const NOW = 1_700_000_000_000;
/**
 * With a time of 1 the model leaves a line alone. Cases about the missing time pass 0 or do
 * without this helper.
 */
const line = (id: string, fields: Partial<ChatMessage> = {}): ChatMessage => ({
  id,
  type: ChatMessageType.Text,
  timestampMs: 1,
  ...fields,
});

let model: ChatModel;
const changed = vi.fn();
const ids = () => model.messages.map(({ id }) => id).join('');

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
  model = new ChatModel();
  model.setMessages([line('c'), line('d')], '17');
  // The mock is shared by all tests, so earlier calls must be forgotten. It listens only after the
  // first lines are set, which therefore don't count.
  changed.mockReset();
  model.on(CHAT_EVENT, changed);
});
afterEach(() => {
  vi.useRealTimers();
});

test('appends what is new, with a time', () => {
  model.appendMessages([]);
  expect(changed).not.toHaveBeenCalled();
  model.appendMessages([
    line('c', { text: 'again' }),
    line('e', { timestampMs: 0 }),
    line('f', { timestampMs: 0, timeText: '09:05' }),
    line('g'),
  ]);
  // The second c is skipped rather than merged, so its new text doesn't arrive.
  expect(ids()).toBe('cdefg');
  expect(model.messages[0]!.text).toBeUndefined();
  // Line e has no time and gets the current one, f keeps 0 because it has a ready label, and g
  // keeps its own 1.
  expect(model.messages.slice(2).map((added) => added.timestampMs)).toEqual([NOW, 0, 1]);
  expect(changed).toHaveBeenCalledTimes(1);
});

test('puts an older page in front', () => {
  model.prependMessages([line('a'), line('b'), line('c')], '3');
  expect([ids(), model.olderCursor]).toEqual(['abcd', '3']);
  // An empty page still matters: its null cursor says that nothing older is left.
  model.prependMessages([], null);
  expect([ids(), model.olderCursor]).toEqual(['abcd', null]);
  expect(changed).toHaveBeenCalledTimes(2);
});

test('lays a newer report over the line it is about', () => {
  model.upsertMessage(line('c', { text: 'hi', riskTip: 'no' }));
  const before = model.messages[0];
  // A field given as undefined wipes the old value, while one that is absent, like `text`, leaves
  // it.
  model.upsertMessage({ id: 'c', type: ChatMessageType.Text, riskTip: undefined });
  expect(model.messages[0]).toEqual({ ...line('c', { text: 'hi' }), riskTip: undefined });
  // The line is replaced by a new object, so a comparison by reference notices the change.
  expect(model.messages[0]).not.toBe(before);
  model.upsertMessage({ id: 'e', type: ChatMessageType.Text });
  expect(model.messages[2]).toMatchObject({ id: 'e', timestampMs: NOW });
  model.upsertMessage(line(''));
  expect(ids()).toBe('cde');
  // The line without an id caused no event.
  expect(changed).toHaveBeenCalledTimes(3);
});

test('marks a line as sent', () => {
  model.updateSendStatus('x', ChatSendStatus.Failed);
  expect(changed).not.toHaveBeenCalled();
  model.updateSendStatus('d', ChatSendStatus.Success);
  expect(model.messages[1]!.sendStatus).toBe(ChatSendStatus.Success);
  expect(changed).toHaveBeenCalledOnce();
});

test('gives the place to open at once', () => {
  model.setEnterAnchor(12, '5');
  // The id becomes text and the count a number, whichever way they came.
  expect(model.consumeEnterAnchor()).toEqual({ msgId: '12', belowCount: 5 });
  expect(model.consumeEnterAnchor()).toBeNull();
  model.setEnterAnchor('', 5);
  // Without a line to open at, the count of 5 is dropped too.
  expect(model.enterBelowCount).toBe(0);
});

test('starts afresh in another room', () => {
  model.loadingOlder = true;
  model.setEnterAnchor('12', 5);
  model.reset();
  expect(model).toMatchObject({
    messages: [],
    olderCursor: null,
    loadingOlder: false,
    enterScrollToMsgId: null,
  });
  // Clearing the anchor is silent; the one event comes from emptying the list.
  expect(changed).toHaveBeenCalledOnce();
});

test('takes over only what the server sent', () => {
  model.updateFromServer(null);
  expect([ids(), model.olderCursor]).toEqual(['cd', '17']);
  // Null is a cursor that was sent, unlike an absent one, which keeps the old value.
  model.updateFromServer({ olderCursor: null });
  expect([ids(), model.olderCursor]).toEqual(['cd', null]);
  model.updateFromServer({ messages: [line('z')] });
  expect(ids()).toBe('z');
  expect(changed).toHaveBeenCalledTimes(2);
});

test('passes over holes and lines without an id, whichever way they come', () => {
  // Each page has a hole, a line without an id and one good line, so just the last may get
  // through.
  const page = (id: string) => [null as never, line(''), line(id)];
  model.setMessages(page('b'));
  model.appendMessages(page('c'));
  model.prependMessages(page('a'), null);
  expect(model.messages.map(({ id }) => id)).toEqual(['a', 'b', 'c']);
  model.updateFromServer({ messages: page('z') });
  expect(model.messages).toEqual([line('z')]);
});
