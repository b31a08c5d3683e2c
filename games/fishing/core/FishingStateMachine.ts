import { type Fields, isRecord, textOf, toNumber } from '#framework/core/helpers/record';
import { type FishingAction, pickHitSeq } from './FishingHitLogic';
import type { FishingModel, FishingPatch } from './FishingModel';
import { FishingPhase } from './FishingPhase';
import { type FishingRoomSnapshot, patchOfSnapshot } from './FishingRoomSnapshot';
import { normalizeSeatId } from './fishingFields';
import { resolveSeat, syncLocalRodSkin } from './fishingPatches';

/** An event of the server: pushed, or made from the answer to a player's action. */
export interface FishingImEnvelope {
  event: string;
  ver?: unknown;
  game_id?: unknown;
  next_rare: boolean;
  phase_deadline_ms?: unknown;
  payload: Fields;
}

/** Merges single events into the model. */
export interface FishingEventMerge {
  /** False when the event was dropped as another room's or as old. */
  applyImEvent(envelope: FishingImEnvelope): boolean;
  /** Shows an action's marquee lines, unless they were shown already. */
  emitFloats(action: FishingAction, payload: Fields): void;
}

/** Here an answer to the cast comes late: merged, it would set the phase back. */
const PAST_THE_CAST = [FishingPhase.Reel, FishingPhase.FishResult, FishingPhase.Settle];
/** The same for an answer to the reel. */
const PAST_THE_FISH = [FishingPhase.Settle, FishingPhase.Cast];

/** The only writer of server data into the fishing model. */
export class FishingStateMachine {
  static readonly resolveSeat = resolveSeat;
  static readonly normalizeSeatId = normalizeSeatId;

  constructor(
    readonly model: FishingModel,
    private readonly _events: FishingEventMerge,
  ) {}

  /** Takes over a whole room state, which repairs whatever a lost or late event left behind. */
  applySnapshot(body: FishingRoomSnapshot): void {
    const { model } = this;
    const patch = patchOfSnapshot(body, model);
    // Whoever joins in the middle of a swing or a hold still gets to see it.
    const swings = patch.castAnimating && !model.castAnimating;
    const presses = patch.reelPressing && !model.reelPressing;
    model.updateFromServer(patch);
    if (swings) model.emitGesture({ kind: 'cast_start', local: false });
    if (presses) model.emitGesture({ kind: 'reel_press', local: false });
  }

  /** Merges the answer to a cast. False when it changed nothing. */
  applyCastWriteback(reply: Fields | null | undefined): boolean {
    if (!reply) return false;
    if (isRecord(reply.round)) return this._applyRoomState(reply);
    if (PAST_THE_CAST.includes(this.model.phase)) {
      this._events.emitFloats('cast', reply);
      return false;
    }
    return this._events.applyImEvent(envelopeOf('wait_hook', reply));
  }

  /** Merges the answer to a release of the reel. False when it changed nothing. */
  applyReelWriteback(reply: Fields | null | undefined): boolean {
    if (!reply) return false;
    if (isRecord(reply.round)) return this._applyRoomState(reply);
    // An answer with a version is put in order by it, like a push.
    const versioned = toNumber(reply.ver) > 0;
    const hitSeq = pickHitSeq(reply);
    if (!versioned && hitSeq > 0 && hitSeq <= this.model.hitSeq) return false;

    const payload = { ...reply, hit_seq: hitSeq };
    const event = eventOfReelAnswer(reply);
    const { phase } = this.model;
    const late = PAST_THE_FISH.includes(phase) || (phase === FishingPhase.FishResult && event === 'reel');
    if (late && !versioned) {
      this._events.emitFloats('reel', payload);
      return false;
    }
    return this._events.applyImEvent({ ...envelopeOf(event, payload), ver: reply.ver });
  }

  /** Sets a phase without the server's word. */
  applyPhase(
    phase: FishingPhase,
    { phaseDurationSec, ...fields }: FishingPatch & { phaseDurationSec?: number } = {},
  ): void {
    const patch: FishingPatch = { ...fields, phase };
    if (phaseDurationSec !== undefined) patch.phaseEndAt = Date.now() + 1000 * phaseDurationSec;
    syncLocalRodSkin(patch, this.model);
    this.model.updateFromServer(patch);
  }

  /** An answer that holds the whole room doesn't count as a newer state. */
  private _applyRoomState(reply: Fields): true {
    this.applySnapshot({ ...reply, ver: this.model.ver });
    return true;
  }
}

function eventOfReelAnswer(reply: Fields): string {
  if (['catch', 'escape'].includes(textOf(reply, 'result', 'last_result'))) return 'fish_result';
  return textOf(reply, 'event', 'phase').toLowerCase() || 'reel';
}

/** Without room and version, so that the answer to the member's own action is never taken for a stranger's. */
function envelopeOf(event: string, reply: Fields): FishingImEnvelope {
  return {
    event,
    game_id: reply.game_id,
    next_rare: reply.next_rare === true,
    phase_deadline_ms: reply.phase_deadline_ms,
    payload: reply,
  };
}
