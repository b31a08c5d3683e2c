/*
 * Checks the seat model's speaking timers, relation and reset against a fake clock. Before each
 * test a fresh model gets member 7, also known as "ann", on seat 4. `heard` starts empty after
 * that and collects the speak events, so a test can compare what was announced with how many
 * timers are still pending.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MIC_EVENT, MIC_SPEAK_EVENT, MicModel, type MicSeatInfo } from './MicModel';

const ann = (micNum: number): MicSeatInfo => ({ micNum, state: 'occupied', memberId: '7', encId: 'ann' });

let mic: MicModel;
let heard: unknown[];
beforeEach(() => {
  vi.useFakeTimers();
  mic = new MicModel();
  // The locked seat carries a member id on purpose: the state, not the id, decides whether
  // somebody can speak.
  mic.applySeats([ann(4), { micNum: 5, state: 'locked', memberId: '8' }]);
  heard = [];
  mic.on(MIC_SPEAK_EVENT, ({ memberId, speaking }) => heard.push([memberId, speaking]));
});
afterEach(() => vi.useRealTimers());

test('a member speaks until 1200 ms after the last notice, whichever id the notices carry', () => {
  for (const id of ['7', 'ann', '7']) {
    mic.setSpeaking(id, true);
    vi.advanceTimersByTime(500);
  }
  // The last notice came at 1000 ms and the loop has used 500 ms of its 1200, so 699 more stop one
  // millisecond short.
  vi.advanceTimersByTime(699);
  expect(heard).toEqual([['7', true]]);
  vi.advanceTimersByTime(1);
  expect(heard.slice(1)).toEqual([['7', false]]);
});

test('somebody on no occupied seat never speaks', () => {
  for (const id of ['8', '9', '']) mic.setSpeaking(id, true);
  expect([heard, vi.getTimerCount()]).toEqual([[], 0]);
});

test('speaking moves along to another seat, and ends silently with leaving', () => {
  mic.setSpeaking('7', true);
  mic.applySeats([ann(2)]);
  expect(mic.seatAt(2)?.speaking).toBe(true);
  // The `speaking: true` of the incoming record is ignored, because the model carries the flag
  // over from its own speakers only.
  mic.applySeats([{ ...ann(2), memberId: '9', encId: 'bob', speaking: true }]);
  expect([mic.seatAt(2)?.speaking, heard.length, vi.getTimerCount()]).toEqual([false, 1, 0]);
});

test('a relation is normalised, and announced only when it differs', () => {
  const updated = vi.fn();
  mic.on(MIC_EVENT, updated);
  mic.setRelation({ type: 'lover', level: 3.7, kind: 0, frozen: false });
  // Equal to the stored relation after normalising: the unknown type became "none", 3.7 became 3,
  // and the falsy fields were dropped.
  mic.setRelation({ level: 3 });
  expect([mic.relation, updated.mock.calls.length]).toEqual([{ type: 'none', level: 3 }, 1]);
});

test('a reset forgets all but the revision of relations', () => {
  mic.setSelfMicNum(4);
  mic.setRelation({ type: 'cp', level: 2 });
  mic.setSpeaking('7', true);
  mic.refreshRelations();
  mic.reset();
  expect(mic).toMatchObject({ seats: [], onMic: false, relation: { type: 'none' }, relationRevision: 1 });
  expect(vi.getTimerCount()).toBe(0);
});
