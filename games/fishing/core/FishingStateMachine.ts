import { type Fields, isRecord, textOf, toNumber, toText } from '#framework/core/helpers/record';
import { serverNow } from '#framework/core/serverClock';
import { type FishingAction, pickHitSeq } from './FishingHitLogic';
import type { FishingModel, FishingPatch } from './FishingModel';
import { FishingPhase } from './FishingPhase';
import { type FishingRoomSnapshot, patchOfSnapshot, patchOfUnpushed } from './FishingRoomSnapshot';
import { normalizeSeatId } from './fishingFields';
import { resolveSeat, syncLocalRodSkin } from './fishingPatches';
import { floatsOfEvent, gestureOfEvent } from './net/eventEffects';
import { FishingApi } from './net/FishingApi';
import { envelopeOfAnswer, type FishingImEnvelope } from './net/FishingImEnvelope';
import { isReelEvent, patchOfEvent, patchOfResult } from './net/patchOfEvent';

/** Elsewhere an answer to the cast comes late: merged, it would set the phase back. */
const AT_THE_CAST = [FishingPhase.Cast, FishingPhase.WaitBite];
/** Here an answer to the reel comes late. */
const PAST_THE_FISH = [FishingPhase.Settle, FishingPhase.Cast];

/** The only writer of server data into the fishing model. */
export class FishingStateMachine {
  static readonly resolveSeat = resolveSeat;
  static readonly normalizeSeatId = normalizeSeatId;

  /** The marquee lines shown for each cast and hit since the last cast: an answer and a push tell of the same one. */
  private readonly _shownLines = new Map<string, string>();
  /** The fields of which pushes and answers have told since a room state was last asked for: it may be older. */
  private readonly _told = new Set<string>();

  constructor(readonly model: FishingModel) {}

  /** Merges one event of the server. False when it was dropped as another room's or as old. */
  applyImEvent(envelope: FishingImEnvelope): boolean {
    const { model } = this;
    const { payload } = envelope;
    const name = envelope.event.toLowerCase();
    if (isOfAnotherRoom(envelope) || this._isLateSwing(name, envelope)) return false;
    const ver = toNumber(envelope.ver);
    const linesOf = actionToldBy(name, payload);
    if (ver > 0 && ver <= model.ver) {
      if (linesOf && this._isOfThisRound(envelope)) this._emitFloats(linesOf, payload, true);
      return this._takeMissingResult(name, envelope);
    }

    if (name === 'cast') this._shownLines.clear();
    this._merge(patchOfEvent(envelope, model));
    const gesture = gestureOfEvent(name, payload, model.selfSeat);
    if (gesture) model.emitGesture(gesture);
    if (linesOf) this._emitFloats(linesOf, payload);
    return true;
  }

  /** Takes over a whole room state, which repairs whatever a lost or late event left behind. */
  applySnapshot(body: FishingRoomSnapshot): void {
    const { model } = this;
    const patch = patchOfSnapshot(body, model);
    // Whoever joins in the middle of a swing or a hold still gets to see it.
    const swings = patch.castAnimating && !model.castAnimating;
    const presses = patch.reelPressing && !model.reelPressing;
    this._merge(patch);
    if (swings) model.emitGesture({ kind: 'cast_start', local: false });
    if (presses) model.emitGesture({ kind: 'reel_press', local: false });
  }

  /** To be called before a room state is asked for. */
  expectSnapshot(): void {
    this._told.clear();
  }

  /** Takes from a room state what holds even if pushes have overtaken the rest. */
  applyUnpushed(body: FishingRoomSnapshot): void {
    this.model.updateFromServer(patchOfUnpushed(body, this.model, this._told));
  }

  /** Merges the answer to a cast. False when it changed nothing. */
  applyCastWriteback(reply: Fields | null | undefined): boolean {
    if (!reply) return false;
    if (isRecord(reply.round)) return this._applyRoomState(reply);
    if (!AT_THE_CAST.includes(this.model.phase)) {
      this._emitFloats('cast', reply);
      return false;
    }
    return this.applyImEvent(envelopeOfAnswer('wait_hook', reply));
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
      this._emitFloats('reel', payload);
      return false;
    }
    return this.applyImEvent({ ...envelopeOfAnswer(event, payload), ver: reply.ver });
  }

  /** Sets a phase without the server's word. */
  applyPhase(
    phase: FishingPhase,
    { phaseDurationSec, ...fields }: FishingPatch & { phaseDurationSec?: number } = {},
  ): void {
    const patch: FishingPatch = { ...fields, phase };
    if (phaseDurationSec !== undefined) patch.phaseEndAt = serverNow() + 1000 * phaseDurationSec;
    if (phase === FishingPhase.Cast) this._shownLines.clear();
    syncLocalRodSkin(patch, this.model);
    this.model.updateFromServer(patch);
  }

  private _merge(patch: FishingPatch): void {
    for (const field of Object.keys(patch)) this._told.add(field);
    this.model.updateFromServer(patch);
  }

  /** An answer that holds the whole room doesn't count as a newer state. */
  private _applyRoomState(reply: Fields): true {
    this.applySnapshot({ ...reply, ver: this.model.ver });
    return true;
  }

  /** The answer to a cast has no version, so the push of its swing may still come, and would undo the cast. */
  private _isLateSwing(name: string, { payload, round_no }: FishingImEnvelope): boolean {
    const { phase, roundNo } = this.model;
    const isSwing = name === 'cast' && payload.gesture === 'start';
    return isSwing && phase === FishingPhase.WaitBite && toNumber(round_no, roundNo) === roundNo;
  }

  /** Only the "ended" push has a match's result, so a room state that overtook it must not make it void. */
  private _takeMissingResult(name: string, { payload, game_id }: FishingImEnvelope): boolean {
    const { model } = this;
    const isMissing =
      model.phase === FishingPhase.Settle && !model.ended && toText(game_id) === model.roundId;
    if (name !== 'ended' || !isMissing) return false;
    model.updateFromServer(patchOfResult(payload));
    return true;
  }

  private _isOfThisRound({ game_id, round_no }: FishingImEnvelope): boolean {
    const { roundId, roundNo } = this.model;
    return toText(game_id) === roundId && toNumber(round_no, roundNo) === roundNo;
  }

  /** An overtaken event adds lines only where none have been shown, however the server words them. */
  private _emitFloats(action: FishingAction, payload: Fields, isOvertaken = false): void {
    const { model } = this;
    const hits = floatsOfEvent(action, payload, model);
    const key = [action, model.roundId, model.roundNo, pickHitSeq(payload)].join('|');
    const texts = hits.map(({ floatText }) => floatText).join('|');
    const shown = this._shownLines.get(key);
    if (hits.length === 0 || shown === texts || (isOvertaken && shown !== undefined)) return;
    this._shownLines.set(key, texts);
    for (const hit of hits) model.emitHit(hit);
  }
}

/** Whose marquee lines an event brings. */
function actionToldBy(name: string, payload: Fields): FishingAction | null {
  if (isReelEvent(name, payload) || name === 'fish_result') return 'reel';
  return name === 'wait_hook' ? 'cast' : null;
}

function isOfAnotherRoom({ room_id }: FishingImEnvelope): boolean {
  const [theirs, ours] = [toNumber(room_id), FishingApi.getRoomId()];
  return theirs !== 0 && ours > 0 && theirs !== ours;
}

function eventOfReelAnswer(reply: Fields): string {
  if (['catch', 'escape'].includes(textOf(reply, 'result', 'last_result'))) return 'fish_result';
  return textOf(reply, 'event', 'phase').toLowerCase() || 'reel';
}
