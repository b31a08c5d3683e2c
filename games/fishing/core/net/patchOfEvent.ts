import {
  type Fields,
  firstOf,
  ifPresent,
  textOf,
  toNumber,
  toText,
  withoutGaps,
} from '#framework/core/helpers/record';
import { pickDamage, pickHitSeq, pickReelGrade } from '#games/fishing/core/FishingHitLogic';
import type { FishingModel, FishingPatch } from '#games/fishing/core/FishingModel';
import { phaseFromServer } from '#games/fishing/core/FishingPhase';
import { normalizeSeatId } from '#games/fishing/core/fishingFields';
import {
  mergeEndDeadline,
  mergeFishReveal,
  mergeGauge,
  mergeHp,
  mergeInviteWait,
  mergeSeats,
  parseAudio,
  parseTheme,
  pickGrade,
  syncLocalRodSkin,
} from '#games/fishing/core/fishingPatches';
import type { FishingImEnvelope } from './FishingImEnvelope';
import { parseEnded } from './parseEnded';

const HANDS_OFF: FishingPatch = { castAnimating: false, reelPressing: false };

/** The hit points stay: the first "reel" event of the next fish brings its own. */
const NEW_ROUND: FishingPatch = {
  reelPressing: false,
  castRating: '',
  lastReelRating: '',
  lastResult: '',
  lastDamage: 0,
  hitSeq: 0,
  reelDurationSec: 0,
  fishId: '',
  fishName: '',
  fishIcon: '',
  fishTexture: '',
  fishCategory: 0,
  fishCoinReward: 0,
  fishSilver: 0,
  rare: false,
  rareLevel: '',
  statusText: '抛竿阶段',
};

/** Whether an event tells of the reel and nothing else, whatever its name. */
export function isReelEvent(name: string, payload: Fields): boolean {
  return name === 'reel' || (pickHitSeq(payload) >= 1 && name !== 'fish_result' && name !== 'ended');
}

/** What one event of the server changes in the model. */
export function patchOfEvent(envelope: FishingImEnvelope, model: FishingModel): FishingPatch {
  const { payload } = envelope;
  const name = envelope.event.toLowerCase();
  const patch = headerOf(envelope, model);
  mergeShared(patch, payload, model);
  const isReel = isReelEvent(name, payload);
  if (isReel || (name === 'fish_result' && pickHitSeq(payload) >= 1)) mergeReel(patch, payload, model);
  if (!isReel) mergeGeneric(name, patch, payload);
  syncLocalRodSkin(patch, model);
  return patch;
}

/** Lays the fields that are there over the patch. */
function add(patch: FishingPatch, fields: FishingPatch): void {
  Object.assign(patch, withoutGaps(fields));
}

function headerOf(envelope: FishingImEnvelope, model: FishingModel): FishingPatch {
  const { ver, theme, reeler, caster } = envelope;
  const patch = withoutGaps<FishingPatch>({
    // The promise of a rare fish lasts only as long as every event repeats it.
    nextRare: envelope.next_rare === true,
    ver: toNumber(ver) > 0 ? toNumber(ver) : undefined,
    phase: phaseFromServer(envelope.event),
    phaseEndAt: toNumber(envelope.phase_deadline_ms) || undefined,
    roundId: toText(envelope.game_id) || undefined,
    roundNo: ifPresent(envelope.round_no, toNumber),
    gameEndAt: ifPresent(envelope.end_deadline_ms, toNumber),
    hostId: ifPresent(envelope.host_id, normalizeSeatId),
    ...readyFlagsOf(envelope),
    ...ifPresent(theme, parseTheme),
  });
  const idOf = (id: unknown, profile: unknown) =>
    id ?? ifPresent(profile, () => firstOf(profile, 'member_id', 'memberId') ?? '');
  const [reeler_id, caster_id] = [idOf(envelope.reeler_id, reeler), idOf(envelope.caster_id, caster)];
  mergeSeats(patch, { reeler, caster, reeler_id, caster_id }, model);
  mergeInviteWait(patch, envelope);
  mergeGauge(patch, envelope.gauge);
  return patch;
}

function readyFlagsOf(source: unknown): FishingPatch {
  return {
    ready2: ifPresent(firstOf(source, 'reeler_ready'), Boolean),
    ready3: ifPresent(firstOf(source, 'caster_ready'), Boolean),
  };
}

/** What any event's payload may bring. */
function mergeShared(patch: FishingPatch, payload: Fields, model: FishingModel): void {
  mergeSeats(patch, payload, model);
  mergeGauge(patch, payload.gauge);
  mergeHp(patch, payload, model);
  mergeEndDeadline(patch, payload);
  add(patch, {
    castBonusBp: ifPresent(firstOf(payload, 'cast_bonus_bp', 'castBonusBp'), toNumber),
    rodBonusBp: ifPresent(firstOf(payload, 'rod_bonus_bp', 'rodBonusBp'), toNumber),
    rodName: ifPresent(firstOf(payload, 'rod_name', 'rodName'), toText),
    rodTexture: ifPresent(firstOf(payload, 'rod_texture', 'rodTexture'), toText),
    rodJoystick: ifPresent(firstOf(payload, 'rod_joystick', 'rodJoystick'), toText),
    rodSpooler: ifPresent(firstOf(payload, 'rod_spooler', 'rodSpooler'), toText),
  });
}

function mergeReel(patch: FishingPatch, payload: Fields, model: FishingModel): void {
  const hitSeq = pickHitSeq(payload);
  patch.hitSeq = hitSeq;
  if (payload.gesture === 'press') patch.reelPressing = true;
  if (payload.gesture === 'release' || hitSeq >= 1) patch.reelPressing = false;
  mergeFishReveal(patch, payload);
  if (hitSeq < 1) {
    add(patch, { lastDamage: 0, statusText: '拉！' });
    return;
  }
  const lastDamage = pickDamage(payload);
  add(patch, {
    lastDamage,
    lastReelRating: pickGrade(pickReelGrade(payload)),
    lastResult: textOf(payload, 'last_result', 'result') || undefined,
    statusText: `拉杆第${hitSeq}刀 伤害${lastDamage} HP=${patch.hp ?? model.hp}`,
  });
}

function mergeGeneric(name: string, patch: FishingPatch, payload: Fields): void {
  add(patch, {
    ...ifPresent(payload.theme, parseTheme),
    ...parseAudio(payload.audio),
    ...readyFlagsOf(payload),
    castRating: pickGrade(payload.cast_grade) || undefined,
  });
  if (name === 'fish_result') mergeFishReveal(patch, payload);
  add(patch, phaseFieldsOf(name, payload));
}

function phaseFieldsOf(name: string, payload: Fields): FishingPatch {
  switch (name) {
    case 'idle':
    case 'ready_wait':
      return { ...HANDS_OFF, gameEndAt: 0, ended: null };
    case 'cast':
      return { ...NEW_ROUND, castAnimating: payload.gesture === 'start' || Boolean(payload.cast_animating) };
    case 'wait_hook':
      return { castAnimating: false, statusText: '等待鱼儿上钩…' };
    case 'fish_result':
      return {
        ...HANDS_OFF,
        lastResult: textOf(payload, 'result') || undefined,
        fishCoinReward: ifPresent(payload.coin, toNumber),
        fishSilver: ifPresent(payload.silver, toNumber),
        reelDurationSec: ifPresent(payload.reel_duration_sec, toNumber),
      };
    case 'ended':
      return { ...HANDS_OFF, ...patchOfResult(payload) };
    default:
      return {};
  }
}

/** What the payload of "ended" says. A match that was broken off promises no rare fish. */
export function patchOfResult(payload: Fields): FishingPatch {
  const ended = parseEnded(payload);
  return {
    ended,
    catchList: ended.fishes,
    roundFishCoin: Math.max(ended.fishCoinReeler, ended.fishCoinCaster),
    gameEndAt: 0,
    nextRare: ended.reason === 'peer_abort' || ended.reason === 'host_quit' ? false : undefined,
    statusText: ended.reason === 'peer_abort' ? '对局异常结束' : '本局结束',
  };
}
