import { MiningServerRound } from '#apps/host/server/mining/MiningServerRound';
import {
  encodeCommandPackage,
  miningEvent,
  miningSnapshot,
  stackingEvent,
  stackingSnapshot,
} from '#apps/host/server/mining/RealtimeServerCodec';
import { StackServerGame } from '#apps/host/server/mining/StackServerGame';
import { seededRandom } from '#apps/host/server/random';
import type { TimedFrame } from '#apps/host/testing/badLine';
import {
  decodeCommandPackage,
  decodeMiningEvent,
  decodeMiningSnapshot,
  decodeStackingEvent,
  decodeStackingSnapshot,
  type MiningEventRecord,
} from '#games/mining/core/MiningRealtimeCodec';
import type { MiningRemoteSession } from '#games/mining/core/MiningRemoteSession';
import type { StackRemoteSession } from '#games/mining/core/StackRemoteSession';
import { sampleStackMotion } from '#games/mining/stack/StackMath';
import type { StackState } from '#games/mining/stack/StackTypes';

/** For the tests: whole games of the stand-in server as the bytes that it sends, and their way into a mirror. */

export const MINERS = ['7', '8'] as const;
export const STACKERS = [
  { id: '7', name: 'Mia' },
  { id: '8', name: 'Ben' },
];

const ROUTE = { instanceId: 'game', streamId: 'player:7' };
const SNAPSHOT_EVERY_MS = 1000;
/** How long the server goes on sending snapshots of a game that is over. */
const AFTER_END_MS = 10_000;

export function miningEventFrame(record: MiningEventRecord): Uint8Array {
  return encodeCommandPackage({ event: miningEvent(record, ROUTE) });
}

export function miningSnapshotFrame(round: MiningServerRound, snapshotSeq: number): Uint8Array {
  const place = { ...ROUTE, snapshotSeq, lastEventSeq: round.eventSeq };
  return encodeCommandPackage({ snapshot: miningSnapshot(round.state(), place) });
}

/** A round in which both players shoot whenever they feel like it. The first frame is a snapshot. */
export function playMiningRound(seed: number) {
  const random = seededRandom(seed);
  const round = new MiningServerRound({ players: MINERS, site: seed % 5, random });
  const frames: TimedFrame[] = [];
  for (let atMs = 0; atMs < round.state().deadlineNs / 1e6 + AFTER_END_MS; atMs += 100) {
    const send = (bytes: Uint8Array) => frames.push({ atMs, bytes });
    round.advance(atMs).map(miningEventFrame).forEach(send);
    if (atMs % SNAPSHOT_EVERY_MS === 0) send(miningSnapshotFrame(round, frames.length + 1));
    for (const player of MINERS) {
      const fired = random() < 0.1 && round.fire(player, round.state().sceneEpoch);
      if (fired) send(miningEventFrame(fired));
    }
  }
  return { frames, end: round.state() };
}

/** A game of players who drop up to `sloppiness` off the middle, and the server's state at every step of it. */
export function playStackGame(seed: number, sloppiness: number) {
  const random = seededRandom(seed);
  const game = new StackServerGame('session', STACKERS);
  const frames: TimedFrame[] = [];
  const states: StackState[] = [];
  // A little early, as the block moves on between two steps.
  const nextAim = () => (random() * 2 - 1) * sloppiness - 0.06;
  let aim = nextAim();
  for (let atMs = 0; atMs < game.snapshot().observedAtMs + AFTER_END_MS; atMs += 40) {
    const events = game.advance(atMs);
    const { motion, turnId } = game.snapshot();
    if (motion && sampleStackMotion(motion, atMs)[motion.axis] - motion.anchor >= aim) {
      events.push(...game.drop(motion.block.playerId, turnId));
      aim = nextAim();
    }
    const send = (bytes: Uint8Array) => frames.push({ atMs, bytes });
    for (const record of events) send(encodeCommandPackage({ event: stackingEvent(record, ROUTE) }));
    if (atMs % SNAPSHOT_EVERY_MS === 0) {
      const place = { ...ROUTE, snapshotSeq: frames.length + 1, lastEventSeq: game.eventSeq };
      send(encodeCommandPackage({ snapshot: stackingSnapshot(game.state(), place) }));
    }
    if (!states.at(-1)?.result) states.push({ ...game.snapshot(), observedAtMs: atMs });
  }
  return { frames, states, end: game.snapshot() };
}

export function receiveMining(session: MiningRemoteSession, bytes: Uint8Array): void {
  const { event, snapshot } = decodeCommandPackage(bytes) ?? {};
  if (event) session.apply(decodeMiningEvent(event));
  if (snapshot) session.applySnapshot(decodeMiningSnapshot(snapshot.payload, snapshot));
}

export function receiveStacking(session: StackRemoteSession, bytes: Uint8Array): void {
  const { event, snapshot } = decodeCommandPackage(bytes) ?? {};
  if (event) session.apply(decodeStackingEvent(event));
  if (snapshot) session.applySnapshot(decodeStackingSnapshot(snapshot.payload, snapshot));
}
