import { ApiConfig } from '#framework/bridge/ApiConfig';
import { clamp } from '#framework/core/helpers/numbers';
import {
  asRecord,
  firstOf,
  ifPresent,
  recordOf,
  textOf,
  toId,
  toNumber,
  toText,
  withoutGaps,
} from '#framework/core/helpers/record';
import { serverNow } from '#framework/core/serverClock';
import { mapServerGrade, pickHpLeft, pickHpMax } from './FishingHitLogic';
import type { FishingModel, FishingPatch } from './FishingModel';
import { FishingPhase } from './FishingPhase';
import type { FishingGrade, FishingSeat } from './FishingTypes';
import {
  normalizeSeatId,
  parseCursorSpeed,
  parseFishCategory,
  parseGaugeAsset,
  parseIntimacyLevel,
  parseRareLevel,
  parseReelPressMinMs,
  parseReelResumeDelayMs,
  parseSeatProfile,
  parseThemeAssets,
  parseVolume,
} from './fishingFields';

/**
 * Turns parts of the server's records into fields of the model. The merges change the patch only where the record
 * says something.
 */

const RARE_LEVELS = ['A', 'S', 'SS', 'SSS'];

/** An invitation goes public after a minute at most, whatever the clocks say. */
const INVITE_WAIT_MAX_MS = 60_000;

export function parseTheme(theme: unknown): FishingPatch {
  return {
    intimacyLevel: parseIntimacyLevel(asRecord(theme).intimacy_level),
    themeBgName: textOf(theme, 'bg_name', 'bgName'),
    themeAssets: parseThemeAssets(recordOf(theme, 'assets')),
  };
}

export function parseAudio(audio: unknown): FishingPatch {
  return withoutGaps({
    bgmVolume: parseVolume(firstOf(audio, 'bgm_volume', 'bgmVolume')),
    sfxVolume: parseVolume(firstOf(audio, 'sfx_volume', 'sfxVolume')),
    tipVolume: parseVolume(firstOf(audio, 'tip_volume', 'tipVolume')),
  });
}

/** The server's "danger" is no grade of a cast or a hit. */
export function pickGrade(value: unknown): FishingGrade | '' {
  const grade = mapServerGrade(value);
  return grade === 'danger' ? '' : grade;
}

export function mergeGauge(patch: FishingPatch, gauge: unknown): void {
  Object.assign(
    patch,
    withoutGaps<FishingPatch>({
      castGauge: ifPresent(asRecord(gauge).cast, parseGaugeAsset),
      reelGauge: ifPresent(asRecord(gauge).reel, parseGaugeAsset),
      castCursorSpeed: parseCursorSpeed(firstOf(gauge, 'cast_cursor_speed', 'castCursorSpeed')),
      reelCursorSpeed: parseCursorSpeed(firstOf(gauge, 'reel_cursor_speed', 'reelCursorSpeed')),
      reelPressMinMs: ifPresent(firstOf(gauge, 'reel_press_min_ms', 'reelPressMinMs'), parseReelPressMinMs),
      reelResumeDelayMs: ifPresent(
        firstOf(gauge, 'reel_resume_delay_ms', 'reelResumeDelayMs'),
        parseReelResumeDelayMs,
      ),
    }),
  );
}

export function mergeFishReveal(patch: FishingPatch, payload: unknown): void {
  const { rarity } = asRecord(payload);
  const rareLevel = ifPresent(firstOf(payload, 'rare_level', 'rareLevel'), parseRareLevel);
  const texture = firstOf(
    payload,
    'fish_texture',
    'fishTexture',
    'texture',
    'fish_swim_icon',
    'fishSwimIcon',
    'swim_icon',
  );
  Object.assign(
    patch,
    withoutGaps<FishingPatch>({
      fishId: ifPresent(firstOf(payload, 'fish_id', 'fishId'), toId),
      fishName: ifPresent(firstOf(payload, 'fish_name', 'fishName'), toText),
      fishIcon: ifPresent(firstOf(payload, 'fish_icon', 'fishIcon'), toText),
      fishTexture: ifPresent(texture, toText),
      fishCategory: ifPresent(
        firstOf(payload, 'fish_category', 'fishCategory', 'category'),
        parseFishCategory,
      ),
      rareLevel,
      rare:
        RARE_LEVELS.includes(rareLevel ?? '') ||
        ifPresent(rarity, () => rarity === 'rare' || rarity === true),
    }),
  );
}

export function mergeHp(patch: FishingPatch, source: unknown, model: FishingModel): void {
  const hpMax = pickHpMax(source) ?? 0;
  if (hpMax > 0) patch.hpMax = hpMax;
  const limit = patch.hpMax ?? model.hpMax;
  const left = pickHpLeft(source);
  if (left !== undefined && limit > 0) patch.hp = clamp(left, 0, limit);
}

/** Seconds left win over a deadline: they hold even when the device's clock is wrong. */
export function mergeEndDeadline(patch: FishingPatch, payload: unknown): void {
  const deadline = toNumber(firstOf(payload, 'end_deadline_ms', 'endDeadlineMs'));
  if (deadline > 0) patch.gameEndAt = deadline;
  const remainSec = toNumber(firstOf(payload, 'remain_hint_sec', 'remainHintSec'));
  if (remainSec > 0) patch.gameEndAt = serverNow() + 1000 * remainSec;
}

export function mergeSeats(patch: FishingPatch, payload: unknown, model: FishingModel): void {
  const { reeler, caster, reeler_id, caster_id } = asRecord(payload);
  if (reeler) patch.reeler = parseSeatProfile(reeler);
  if (caster) patch.caster = parseSeatProfile(caster);
  if (reeler_id === undefined && caster_id === undefined) return;
  const ids = {
    reelerId: ifPresent(reeler_id, normalizeSeatId),
    casterId: ifPresent(caster_id, normalizeSeatId),
  };
  const { reelerId = model.reelerId, casterId = model.casterId } = Object.assign(patch, withoutGaps(ids));
  patch.selfSeat = resolveSeat(reelerId, casterId);
}

export function mergeInviteWait(patch: FishingPatch, source: unknown): void {
  const { invite_wait: wait, triggered_ms: triggeredMs } = asRecord(source);
  if (wait === null) patch.inviteWait = null;
  const { nickname } = recordOf(wait, 'target');
  const { public_at_ms: publicAtMs } = asRecord(wait);
  if (typeof nickname !== 'string' || !isFiniteNumber(publicAtMs) || !isFiniteNumber(triggeredMs)) return;
  patch.inviteWait = {
    nickname,
    remainingMs: Math.min(INVITE_WAIT_MAX_MS, publicAtMs - triggeredMs),
    receivedAt: performance.now(),
  };
}

function isFiniteNumber(value: unknown): value is number {
  return Number.isFinite(value);
}

/** The own seat. A member who is listed on both seats is the reeler. */
export function resolveSeat(reelerId: string, casterId: string): FishingSeat {
  const { memberId } = ApiConfig;
  if (!memberId) return 0;
  if (memberId === reelerId) return 2;
  return memberId === casterId ? 3 : 0;
}

/** Players see their own rod, spectators the rod of whoever acts; without a skin the round's rod stays. */
export function syncLocalRodSkin(patch: FishingPatch, model: FishingModel): void {
  const seat = patch.selfSeat ?? model.selfSeat;
  const phase = patch.phase ?? model.phase;
  const reeling = phase === FishingPhase.Reel || phase === FishingPhase.FishResult;
  const actor = seat === 2 || (seat === 0 && reeling) ? 'reeler' : 'caster';
  const { rodTexture, rodJoystick, rodSpooler } = patch[actor] ?? model[actor];
  if (rodTexture) patch.rodTexture = rodTexture;
  if (rodJoystick) patch.rodJoystick = rodJoystick;
  if (rodSpooler) patch.rodSpooler = rodSpooler;
}
