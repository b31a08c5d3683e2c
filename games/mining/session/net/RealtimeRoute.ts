/*
 * Takes one pushed envelope at a time and brings it to the mining and stacking syncs. A push that
 * asks for recovery goes to both as a hint and ends there. Otherwise the Base64 payload is decoded
 * once, and text and frame go on together to the sync or syncs concerned. A frame that comes late
 * is still delivered, but both syncs are told to recover first. Once the syncs have had the frame,
 * an event tells listeners which phase was heard. The two fields serve the logging alone.
 */
import { GFM } from '#framework/core/GFM';
import { base64ToBytes } from '#framework/core/helpers/base64';
import { type Fields, numberOf, toText } from '#framework/core/helpers/record';
import {
  decodeCommandPackage,
  QZ_GAME_KIND_MINING,
  QZ_GAME_KIND_STACKING,
} from '#games/mining/core/MiningRealtimeCodec';
import type { RealtimeFrame } from '#games/mining/core/RealtimeMessages';
import { miningLog } from '#games/mining/projectDef';
import { phaseOfGameKind } from '#games/mining/session/model/MiningPhase';
import { MINING_GAME_HEARD } from '#games/mining/session/sessionEvents';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { bodyOf } from './envelope';

/** A frame that has waited longer in the host and on the bridge no longer shows the present. */
const LATE_MS = 1500;
const LAG_WARNING = { aboveMs: 1000, everyMs: 5000 };

function recover(hint: unknown): void {
  MiningGameSync.instance.recoverTransport(hint);
  MiningStackSync.instance.recoverTransport(hint);
}

function hintOf({ sessionId, epoch, event, snapshot, personalSync, inputResult }: RealtimeFrame) {
  const parts = [event, snapshot, personalSync?.snapshot, inputResult];
  return {
    sessionId,
    epoch,
    instanceId: parts.find((part) => part?.instanceId)?.instanceId,
    snapshotElapsedNs: (snapshot ?? personalSync?.snapshot)?.elapsedNs,
  };
}

/** Decodes each realtime push once and hands its frame to the sync of its game, or to both if it names none. */
export class RealtimeRoute {
  private _realtimeFrames = 0;
  /**
   * Minus infinity lets the first lag warning through, since the time passed since then is
   * infinite.
   */
  private _lastRealtimeLagWarningAt = Number.NEGATIVE_INFINITY;

  take(envelope: Fields): void {
    const push = bodyOf(envelope);
    if (push.recoveryRequired === true) {
      recover(push);
      return;
    }
    const dispatchTs = numberOf(push, 'dispatchTs');
    // A push without a positive dispatch time counts as undelayed. The clamp covers a sender's
    // clock that runs ahead of this one.
    const bridgeDelayMs = dispatchTs > 0 ? Math.max(0, Date.now() - dispatchTs) : 0;
    this._count(bridgeDelayMs, numberOf(push, 'size'));
    const text = toText(push.payload ?? envelope.payload);
    const bytes = base64ToBytes(text);
    const frame = bytes?.length ? decodeCommandPackage(bytes) : undefined;
    if (!bytes || !frame) return;

    // The two waits add up: 900 ms in the queue and 700 ms on the bridge make 1600, which is late
    // though neither is by itself.
    const isLate = Math.max(0, numberOf(push, 'queueDelayMs')) + bridgeDelayMs > LATE_MS;
    if (isLate) recover(hintOf(frame));
    // With || a kind of 0 counts as none, so the search goes on to the next part.
    const kind = frame.event?.gameKind || frame.snapshot?.gameKind || frame.personalSync?.snapshot?.gameKind;
    if (!kind || kind === QZ_GAME_KIND_STACKING) MiningStackSync.instance.onFrame(text, frame, bytes.length);
    if (!kind || kind === QZ_GAME_KIND_MINING)
      MiningGameSync.instance.onFrame(text, false, (!isLate && dispatchTs) || undefined, frame, bytes.length);
    const phase = phaseOfGameKind({ gameKind: kind });
    if (phase) GFM.EventMgr.emit(MINING_GAME_HEARD, { phase, sessionId: frame.sessionId });
  }

  private _count(bridgeDelayMs: number, size: number): void {
    this._realtimeFrames += 1;
    const n = this._realtimeFrames;
    if (n <= 5 || n % 60 === 0) miningLog('[MiningNet] realtime', { bridgeDelayMs, n, size });
    const now = Date.now();
    if (bridgeDelayMs <= LAG_WARNING.aboveMs || now - this._lastRealtimeLagWarningAt < LAG_WARNING.everyMs)
      return;
    // Set only when a warning is written, so a steady lag still warns about every five seconds.
    this._lastRealtimeLagWarningAt = now;
    console.warn(`[MiningNet] realtime bridge lag ${JSON.stringify({ bridgeDelayMs, n, size })}`);
  }
}
