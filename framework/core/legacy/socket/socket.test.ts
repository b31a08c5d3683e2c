/*
 * Runs the socket manager, the codec and the heartbeat against a real WebSocket server on the
 * local machine. The clock is faked but the network is not, so a test moves time by hand and then
 * waits for an event on the bus. `manner` decides how the server behaves, and the other shared
 * variables record what it saw; they are set afresh before each test. Every test begins with an
 * open line, so `events` starts with "OPEN".
 */
import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import protobuf from 'protobufjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { WebSocket, WebSocketServer } from 'ws';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { legacyServices } from '#framework/core/legacy/legacyServices';
import { program } from '#framework/core/program';
import { ProtoCodec } from './ProtoCodec';

/**
 * `keepCase` keeps `msg_no` and `unix_milli` as written, which are the names `Packet.ts` reads.
 * Each answer's number is its request's plus one.
 */
const { root } = protobuf.parse(
  `syntax = "proto3";
  package game;
  enum MsgNo { None = 0; MsgNo_TambrelHeartBeatC2S = 1; MsgNo_TambrelHeartBeatS2C = 2; Ask = 1000; Answer = 1001; }
  message Packet { MsgNo msg_no = 1; bytes data = 2; int64 unix_milli = 3; }
  message Note { string text = 1; }`,
  { keepCase: true },
);
const Packet = root.lookupType('game.Packet');
const note = (text = '') => root.lookupType('game.Note').create({ text });
const SERVER_TIME = 1_800_000_000_123;

/** Sends each message back under the next number. */
let server: WebSocketServer;
let peer: WebSocket;
let manner: 'answers' | 'silent' | 'refuses';
let attempts: number;
let received: Record<string, unknown>[];
let events: string[];
let written: () => string;

/**
 * Call it before the cause, or the event may be missed.
 */
const next = (event: string) => new Promise((resolve) => GFM.EventMgr.on(event, resolve));

/** Lets time pass, and waits for what that causes on the line. */
async function pass(ms: number, event: string): Promise<void> {
  // Listens first, since a timer can emit while the clock is being advanced, as with
  // `SOCKET_FAIL`.
  const heard = next(event);
  vi.advanceTimersByTime(ms);
  await heard;
}

/**
 * Returns once the first retry, which follows the loss at once, has been refused; `attempts` is
 * then 1.
 */
async function loseLine(): Promise<void> {
  manner = 'refuses';
  attempts = 0;
  peer.terminate();
  await next('SOCKET_ERROR');
}

beforeEach(async () => {
  // `setImmediate` and `process.nextTick` stay real, because Node's network code depends on them.
  vi.useFakeTimers({
    toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'performance', 'Date'],
  });
  vi.stubGlobal('WebSocket', WebSocket);
  written = captureConsole();
  [manner, attempts, received, events] = ['answers', 0, [], []];
  // Asked at each handshake, so refused attempts count too.
  const verifyClient = () => {
    attempts += 1;
    return manner !== 'refuses';
  };
  server = new WebSocketServer({ host: '127.0.0.1', port: 0, verifyClient });
  server.on('connection', (socket) => {
    peer = socket;
    socket.on('message', (frame: Buffer) => {
      const packet = Packet.toObject(Packet.decode(frame), { longs: Number });
      received.push(packet);
      const answer = { msg_no: packet.msg_no + 1, data: packet.data, unix_milli: SERVER_TIME };
      if (manner === 'answers') socket.send(Packet.encode(answer).finish());
    });
  });
  // The port is chosen by the system and known only from here on.
  await once(server, 'listening');
  GFM.reset({ legacyServices });
  program.DEBUG = true;
  ProtoCodec.instance.init(root);
  for (const name of ['OPEN', 'CLOSE', 'FAIL']) GFM.EventMgr.on(`SOCKET_${name}`, () => events.push(name));
  GFM.SocketMgr.connect(`ws://127.0.0.1:${(server.address() as AddressInfo).port}`);
  await next('SOCKET_OPEN');
});

afterEach(async () => {
  GFM.HeartBeatMgr.stop();
  // An open line is closed and awaited, since the server finishes closing only when its
  // connections have ended.
  if (GFM.SocketMgr.isConnected()) {
    GFM.SocketMgr.close();
    await next('SOCKET_CLOSE');
  }
  // Cancels the attempts of a test that ended without a line.
  GFM.SocketMgr.close();
  await new Promise((resolve) => server.close(resolve));
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('a request goes out in a packet, and its answer comes on the bus under its number', async () => {
  GFM.SocketMgr.send(note('你好'), 1000);
  const answer = (await next('1001')) as Uint8Array;
  expect(ProtoCodec.instance.decode('game.Note', answer)).toMatchObject({ text: '你好' });
  // The faked clock stands still, so the time of sending can be compared exactly.
  expect(received).toMatchObject([{ msg_no: 1000, unix_milli: Date.now() }]);
  expect(GFM.SocketMgr.serverTimeStamp).toBe(SERVER_TIME);
  expect(written()).toMatch(/socket send message:Ask.*你好.*socket receive message:Answer/s);
});

test.each([
  ['cut short', Buffer.from([0x12, 0x7f, 1])],
  ['text', 'hello'],
])('a frame that is %s is logged, and the next one is read', async (_, frame) => {
  peer.send(frame);
  GFM.SocketMgr.send(note(), 1000);
  await next('1001');
  expect(written()).toContain('socket message is malformed');
  // No "CLOSE": a malformed frame does not cost the connection.
  expect(events).toEqual(['OPEN']);
});

test('a dropped line is tried every five seconds; an open gives five attempts again, then it fails', async () => {
  // Attempt 1 is refused at once and attempt 2 after 5 seconds; attempt 3 opens after 10, hence
  // the 3 below.
  await loseLine();
  await pass(5000, 'SOCKET_ERROR');
  manner = 'answers';
  await pass(5000, 'SOCKET_OPEN');
  expect(attempts).toBe(3);
  GFM.SocketMgr.send(note(), 1000);
  await next('1001');

  await loseLine();
  // Attempts 2 to 5. The fifth also gets its full five seconds, so the failure comes 25 seconds
  // after the loss, not 20.
  for (let i = 0; i < 4; i++) await pass(5000, 'SOCKET_ERROR');
  vi.advanceTimersByTime(4999);
  expect(events).toEqual(['OPEN', 'CLOSE', 'OPEN', 'CLOSE']);
  await pass(1, 'SOCKET_FAIL');
  expect(attempts).toBe(5);
  GFM.SocketMgr.send(note(), 1000);
  expect(written()).toContain('socket is not connected');

  // The server still refuses, so this connection closes first and the retries begin anew.
  GFM.SocketMgr.reconnect();
  await next('SOCKET_CLOSE');
  manner = 'answers';
  await pass(5000, 'SOCKET_OPEN');
});

test('closing cancels the attempts', async () => {
  await loseLine();
  GFM.SocketMgr.close();
  // Longer than the whole budget of attempts would take.
  vi.advanceTimersByTime(60_000);
  expect(written()).not.toContain('socket retryConnect');
});

test('the late close of a replaced connection leaves its successor alone', async () => {
  const old = peer;
  // The paused server side does not answer the closing handshake, which holds the old connection's
  // close event back until `resume`.
  old.pause();
  GFM.SocketMgr.connect();
  await next('SOCKET_OPEN');
  old.resume();
  // The late close emits nothing on the bus, so the log is watched instead.
  while (!written().includes('socket close')) await new Promise(setImmediate);
  expect([GFM.SocketMgr.isConnected(), events]).toEqual([true, ['OPEN', 'OPEN']]);
  // `peer` is the successor by now; its loss is a real one and is retried at once.
  peer.terminate();
  await next('SOCKET_OPEN');
});

test('the heartbeat keeps the last ten round trips, out of the log, and stops with the line', async () => {
  const heart = GFM.HeartBeatMgr;
  heart.bindCommand({ sendObj: note, sendCmd: 1, responseCmd: 2 });
  heart.start();
  // The two trips of 900 fall out of the last ten. The rest, 10 to 18 and 24, add up to 150, so
  // the average is 15.
  for (const trip of [900, 900, 10, 11, 12, 13, 14, 15, 16, 17, 18, 24]) {
    await pass(trip, '2');
    // Fills the round up to five seconds, when the next beat is due.
    vi.advanceTimersByTime(5000 - trip);
  }
  expect([heart.averageLatency, heart.currentLatency, heart.isStart]).toEqual([15, 24, true]);
  expect(written()).not.toContain('HeartBeat');
  await loseLine();
  expect(heart.isStart).toBe(false);
  // Without an open line the heartbeat does not start.
  heart.start();
  expect(heart.isStart).toBe(false);
});

test('the third unanswered heartbeat closes the line for good', async () => {
  manner = 'silent';
  const onDisconnect = vi.fn();
  GFM.HeartBeatMgr.bindCommand({ sendObj: note, sendCmd: 1, responseCmd: 2, onDisconnect });
  GFM.HeartBeatMgr.start();
  vi.advanceTimersByTime(9999);
  expect(onDisconnect).not.toHaveBeenCalled();
  // Beats go out at 0, 5 and 10 seconds; the third finds the earlier ones unanswered and closes
  // the line.
  await pass(1, 'SOCKET_CLOSE');
  vi.advanceTimersByTime(60_000);
  // The heartbeat's close counts as a wanted one, so a minute later there is still no second
  // "OPEN".
  expect([received.length, onDisconnect.mock.calls.length, events]).toEqual([3, 1, ['OPEN', 'CLOSE']]);
  expect(written()).not.toContain('socket retryConnect');
});

test('the codec names the problem of a record, and needs a schema', () => {
  expect(ProtoCodec.instance.verify('game.Note', { text: 'a' })).toBeNull();
  expect(ProtoCodec.instance.verify('game.Note', { text: 1 })).toContain('text');
  // A codec made directly has no schema, unlike the shared instance.
  expect(() => new ProtoCodec().encode('game.Note', {})).toThrow('ProtoCodec not initialized');
});
