import {
  asRecord,
  type Fields,
  firstOf,
  ifPresent,
  isRecord,
  numberOf,
  recordOf,
  textOf,
  toId,
  toNumber,
} from '#framework/core/record';
import { type FishingAction, pickHitSeq } from './FishingHitLogic';
import type { FishingModel, FishingPatch } from './FishingModel';
import { FishingPhase, phaseFromServer } from './FishingPhase';
import {
  normalizeSeatId,
  parseCursorSpeed,
  parseFishCategory,
  parseGaugeAsset,
  parseRareLevel,
  parseReelPressMinMs,
  parseReelResumeDelayMs,
  parseSeatProfile,
  secondsUntil,
} from './fishingFields';
import {
  mergeHp,
  mergeInviteWait,
  parseAudio,
  parseTheme,
  pickGrade,
  resolveSeat,
  syncLocalRodSkin,
} from './fishingPatches';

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
  constructor(
    readonly model: FishingModel,
    private readonly _events: FishingEventMerge,
  ) {}

  /** Takes over a whole room state, which repairs whatever a lost or late event left behind. */
  applySnapshot(body: Fields): void {
    const { model } = this;
    const patch = this._patchOf(body);
    const gestures = [
      patch.castAnimating && !model.castAnimating ? 'cast_start' : undefined,
      patch.reelPressing && !model.reelPressing ? 'reel_press' : undefined,
    ] as const;
    model.updateFromServer(patch);
    for (const kind of gestures) if (kind) model.emitGesture({ kind, local: false });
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
    const hitSeq = pickHitSeq(reply);
    if (!reply.ver && hitSeq > 0 && hitSeq <= this.model.hitSeq) return false;

    const payload = { ...reply, hit_seq: hitSeq };
    const name = textOf(reply, 'event', 'phase').toLowerCase();
    const landed =
      name === 'fish_result' || ['catch', 'escape'].includes(textOf(reply, 'result', 'last_result'));
    const { phase } = this.model;
    const late = PAST_THE_FISH.includes(phase) || (phase === FishingPhase.FishResult && !landed);
    if (late && !reply.ver) {
      this._events.emitFloats('reel', payload);
      return false;
    }
    const event = landed ? 'fish_result' : name || 'reel';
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

  private _patchOf(body: Fields): FishingPatch {
    const { member } = this.model;
    const game = recordOf(body, 'game');
    const gauge = recordOf(body, 'gauge');
    const round = recordOf(body, 'round');
    const fish = recordOf(round, 'fish');
    const cast = recordOf(round, 'cast');
    const reelerId = normalizeSeatId(body.reeler_id);
    const casterId = normalizeSeatId(body.caster_id);
    const gameEndAt = toNumber(game.end_deadline_ms);
    const balance = firstOf(body, 'current_fish_coin', 'currentFishCoin', 'self_fish_coin', 'selfFishCoin');
    const patch: FishingPatch = {
      phase: phaseFromServer(body.phase) ?? FishingPhase.Idle,
      phaseEndAt: toNumber(body.phase_deadline_ms),
      ver: toNumber(body.ver),
      nextRare: body.next_rare === true,
      mockSolo: false,
      currentFishCoin: ifPresent(balance, toNumber),
      ...parseTheme(body.theme),
      ...parseAudio(body.audio),

      roundId: textOf(game, 'game_id'),
      gameEndAt,
      gameRemainSec: gameEndAt > 0 ? secondsUntil(gameEndAt) : numberOf(body, 'gameRemainSec', 600),

      selfSeat: resolveSeat(member, reelerId, casterId),
      selfNick: member.nickname,
      selfAvatar: member.avatar,
      hostId: normalizeSeatId(body.host_id),
      reelerId,
      casterId,
      reeler: parseSeatProfile(body.reeler),
      caster: parseSeatProfile(body.caster),
      ready2: Boolean(body.reeler_ready),
      ready3: Boolean(body.caster_ready),

      castGauge: parseGaugeAsset(gauge.cast),
      reelGauge: parseGaugeAsset(gauge.reel),
      castCursorSpeed: parseCursorSpeed(firstOf(gauge, 'cast_cursor_speed', 'castCursorSpeed')),
      reelCursorSpeed: parseCursorSpeed(firstOf(gauge, 'reel_cursor_speed', 'reelCursorSpeed')),
      reelPressMinMs: parseReelPressMinMs(firstOf(gauge, 'reel_press_min_ms', 'reelPressMinMs')),
      reelResumeDelayMs: parseReelResumeDelayMs(firstOf(gauge, 'reel_resume_delay_ms', 'reelResumeDelayMs')),

      roundNo: toNumber(round.round_no ?? body.round_no),
      castAnimating: Boolean(round.cast_animating),
      reelPressing: Boolean(round.reel_pressing),
      reelDurationSec: toNumber(round.reel_duration_sec),
      hitSeq: toNumber(round.hit_seq),
      lastResult: textOf(round, 'last_result'),
      lastReelRating: '',
      castRating: pickGrade(cast.grade),
      castBonusBp: toNumber(cast.bonus_bp),
      rodBonusBp: toNumber(round.rod_bonus_bp),
      rodName: textOf(round, 'rod_name'),
      rodTexture: textOf(round, 'rod_texture'),
      rodJoystick: textOf(round, 'rod_joystick'),
      rodSpooler: textOf(round, 'rod_spooler'),

      fishId: toId(fish.id),
      fishName: textOf(fish, 'name'),
      fishIcon: textOf(fish, 'icon'),
      fishTexture: textOf(fish, 'texture', 'swim_icon', 'swimIcon'),
      fishCategory: parseFishCategory(fish.category),
      fishCoinReward: toNumber(fish.coin),
      fishSilver: toNumber(fish.silver),
      rare: fish.rarity === 'rare',
      rareLevel: parseRareLevel(textOf(fish, 'rare_level', 'rareLevel')),
    };
    mergeHp(patch, { hp: asRecord(round.hp) }, this.model);
    mergeInviteWait(patch, body);
    syncLocalRodSkin(patch, this.model);
    return patch;
  }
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
