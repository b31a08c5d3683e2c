/*
 * Checks the codec with input that is incomplete, nested or malformed. Commands are encoded and
 * then read back through the message records, so the two directions are checked against each
 * other. What would come from the server is built in the tests, with PbWriter or byte by byte
 * where the exact layout matters. Many of the expected values are defaults that stand in for what
 * the bytes leave out.
 */
import { expect, test } from 'vitest';
import { PbWriter } from '#framework/core/protobuf/RealtimePb';
import { MiningFire, MiningState } from './MiningMessages';
import {
  decodeCommandPackage,
  decodeMiningEvent,
  decodeMiningSnapshot,
  decodeStackingEvent,
  decodeStackingSnapshot,
  encodeMiningFire,
  encodeRealtimeInput,
  encodeStackingDrop,
} from './MiningRealtimeCodec';
import { RealtimeInput } from './RealtimeMessages';
import { StackingBlock, StackingDrop, StackingSnapshot, TurnStarted } from './StackingMessages';

/**
 * The payload is empty, so whatever a decoded event holds besides its number is a default.
 */
const event = { eventSeq: 5, payload: new Uint8Array() };
const nothingSent = {
  sessionId: '',
  instanceId: '',
  epoch: 0,
  inputSeq: 0,
  commandType: 0,
  payload: new Uint8Array(),
  streamId: '',
  lastEventSeq: 0,
};

test('an input says its protocol version and, unless told otherwise, the stacking game', () => {
  // The zeros are kept because they are not undefined, and a zero takes up no bytes. What is left
  // is field 1 as a varint, tag 8, with the value 1.
  expect([...encodeRealtimeInput({ ...nothingSent, gameKind: 0, payloadVersion: 0 })]).toEqual([8, 1]);
  const input = encodeRealtimeInput({
    ...nothingSent,
    gameKind: undefined,
    epoch: 3,
    payload: encodeStackingDrop('12'),
  });
  expect(RealtimeInput.read(input)).toMatchObject({ gameKind: 1, payloadVersion: 1, epoch: 3 });
  expect(StackingDrop.read(RealtimeInput.read(input).payload)).toEqual({ turnId: '12' });
});

test.each([
  [3.9, 3],
  [0, 0],
  [-2, 0],
  [Number.NaN, 0],
  [Number.POSITIVE_INFINITY, 0],
])('a shot at map %d is aimed at %d', (sceneEpoch, sent) => {
  const payload = encodeMiningFire(sceneEpoch);
  expect(MiningFire.read(payload)).toEqual({ sceneEpoch: sent });
  // A map of 0 is written as nothing, so the payload is empty in each row that expects 0.
  expect(payload.length > 0).toBe(sent > 0);
});

test('finds the frame in a package and in a package within', () => {
  const frame = new PbWriter().string(2, 'session');
  const inner = new PbWriter().message(200, frame);
  expect(decodeCommandPackage(inner.bytes())).toMatchObject({ sessionId: 'session', event: undefined });
  expect(decodeCommandPackage(new PbWriter().message(2, inner).bytes())?.sessionId).toBe('session');

  // 194 and 12 are the tag of field 200 with a length: 200 * 8 + 2 = 1602 = 66 + 12 * 128. The
  // length 0 makes a frame that is there but holds nothing.
  const emptyFrame = Uint8Array.of(194, 12, 0);
  expect(decodeCommandPackage(emptyFrame)).toMatchObject({ sessionId: '', epoch: 0, inputResult: undefined });
  // The last one is a bare frame: its text in field 2 is tried as an inner package, and no field
  // 200 turns up in it.
  for (const bytes of [undefined, new Uint8Array(), frame.bytes()]) {
    expect(decodeCommandPackage(bytes)).toBeUndefined();
  }
});

test('an input result counts as there even when it is empty', () => {
  // Within the frame, 162 and 1 are the tag of field 20 with a length, as 20 * 8 + 2 = 162 = 34 +
  // 1 * 128.
  const emptyResult = Uint8Array.of(194, 12, 3, 162, 1, 0);
  expect(decodeCommandPackage(emptyResult)?.inputResult).toMatchObject({ code: 0, instanceId: '' });
});

test('a mining snapshot needs a map, and takes its time from the frame if need be', () => {
  const state = MiningState.encode({ sceneEpoch: 2 });
  const header = { snapshotSeq: 4, lastEventSeq: 9, phase: 'playing', elapsedNs: 77 };
  expect(decodeMiningSnapshot(state, header)).toMatchObject({
    snapshotSeq: 4,
    lastEventSeq: 9,
    phase: 'playing',
    state: { elapsedNs: 77, phase: 'playing', motionRule: undefined },
  });
  const wrapped = new PbWriter().bytesField(1, state).bytes();
  expect(decodeMiningSnapshot(wrapped, header)).toEqual(decodeMiningSnapshot(state, header));
  expect(decodeMiningSnapshot(MiningState.encode({ elapsedNs: 5 }), header)).toBeUndefined();
  expect(decodeMiningSnapshot(undefined)).toBeUndefined();
});

test.each([
  [1, undefined, 'playing'],
  [3, undefined, 'ended'],
  [0, 'ENDED', 'ended'],
  [0, undefined, 'playing'],
  [1, 'ended', 'playing'],
])('a stacking snapshot of phase %d in a frame that says %s is %s', (phase, framePhase, expected) => {
  // A phase other than 0 in the payload beats the frame's, as the last row shows.
  const payload = StackingSnapshot.encode({ phase, score: 1 });
  expect(decodeStackingSnapshot(payload, { phase: framePhase })?.phase).toBe(expected);
});

test('a stacking snapshot may lie in a wrapper, and its blocks count from 1', () => {
  const blocks = [0, 0, 7].map((level) => StackingBlock.read(StackingBlock.encode({ memberId: '1', level })));
  const payload = StackingSnapshot.encode({ elapsedNs: 8, blocks });
  const snapshot = decodeStackingSnapshot(new PbWriter().bytesField(1, payload).bytes());
  expect(snapshot).toEqual(decodeStackingSnapshot(payload));
  expect(snapshot?.blocks.map((block) => block.level)).toEqual([1, 2, 7]);
  // With a second field beside it, the first one is no wrapper.
  const bare = new PbWriter().bytesField(1, payload).uint64(10, 3).bytes();
  expect(decodeStackingSnapshot(bare)).toMatchObject({ elapsedNs: 0, score: 3 });
});

test('events without what they are about give nothing', () => {
  expect(decodeMiningEvent({ ...event, messageType: 4 })).toBeUndefined();
  expect(decodeMiningEvent({ ...event, messageType: 6 })).toBeUndefined();
  expect(decodeStackingEvent({ ...event, messageType: 3 })).toBeUndefined();
  expect(decodeStackingEvent({ ...event, messageType: 9 })).toBeUndefined();
});

test('what an event leaves out has its default', () => {
  expect(decodeMiningEvent({ ...event, messageType: 1 })).toMatchObject({
    messageType: 'HOOK_FIRED',
    hookFired: { eventSeq: 5, memberId: '0', anchor: { x: 0, y: 0 }, hook: undefined },
  });
  const moving = { axis: 'x', from: 0, limit: 0, direction: 1, speed: 0, startedElapsedNs: 0 };
  expect(decodeStackingEvent({ ...event, messageType: 1 })).toMatchObject({ turnStarted: { moving } });
});

test('a negative direction comes as a fixed-size number; as a varint it hides what follows', () => {
  const read = (moving: PbWriter) => TurnStarted.read(new PbWriter().message(4, moving).bytes()).moving;
  const before = () => new PbWriter().double(3, 2);
  expect(read(before().double(4, -1).uint64(6, 9))).toMatchObject({ direction: -1, startedElapsedNs: 9 });
  // Field 4 as a varint of -1 is tag 32 and ten bytes: nine times 255 and a 1, which makes 64 set
  // bits. After it, 48 and 9 say that field 6 is 9.
  const tenBytes = new PbWriter().bytesField(
    1,
    Uint8Array.of(...before().bytes(), 32, ...Array(9).fill(255), 1, 48, 9),
  );
  // Drops the tag and the one-byte length of field 1, so that the bytes can go into field 4, whose
  // tag is 34. Reading keeps the limit from before the long varint, but direction and start fall
  // back to their defaults.
  const [, , ...moving] = tenBytes.bytes();
  expect(TurnStarted.read(Uint8Array.of(34, moving.length, ...moving)).moving).toMatchObject({
    limit: 2,
    direction: 1,
    startedElapsedNs: 0,
  });
});
