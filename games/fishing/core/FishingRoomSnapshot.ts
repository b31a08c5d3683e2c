import { ApiConfig } from '#framework/bridge/ApiConfig';
import {
  type Fields,
  firstOf,
  ifPresent,
  numberOf,
  recordOf,
  textOf,
  toId,
  toNumber,
} from '#framework/core/helpers/record';
import { secondsUntil } from '#framework/core/serverClock';
import type { FishingModel, FishingPatch } from './FishingModel';
import { FishingPhase, MATCH_SEC_DEFAULT, phaseFromServer } from './FishingPhase';
import {
  normalizeSeatId,
  parseFishCategory,
  parseGaugeAsset,
  parseRareLevel,
  parseReelPressMinMs,
  parseReelResumeDelayMs,
  parseSeatProfile,
} from './fishingFields';
import {
  mergeGauge,
  mergeHp,
  mergeInviteWait,
  mergeSeats,
  parseAudio,
  parseTheme,
  pickGrade,
  resolveSeat,
  syncLocalRodSkin,
} from './fishingPatches';

/** The server's whole state of a room. Any field may be missing or of another type. */
export type FishingRoomSnapshot = Fields;

/**
 * What a room state leaves out goes back to its default. Only the balance, the invitation, the volumes, the cursor
 * speeds and the hit points stay, and the result of a match, which no room state carries.
 */
export function patchOfSnapshot(body: FishingRoomSnapshot, model: FishingModel): FishingPatch {
  const round = recordOf(body, 'round');
  const patch: FishingPatch = {
    ...balanceOf(body),
    ...matchOf(body),
    ...seatsOf(body),
    ...roundOf(round),
    ...fishOf(recordOf(round, 'fish')),
    ...parseTheme(body.theme),
    ...parseAudio(body.audio),
    roundNo: toNumber(round.round_no ?? body.round_no),
    castGauge: parseGaugeAsset(null),
    reelGauge: parseGaugeAsset(null),
    reelPressMinMs: parseReelPressMinMs(null),
    reelResumeDelayMs: parseReelResumeDelayMs(null),
  };
  mergeGauge(patch, body.gauge);
  mergeHp(patch, { hp: round.hp }, model);
  mergeInviteWait(patch, body);
  syncLocalRodSkin(patch, model);
  return patch;
}

/**
 * What a room state tells even if pushes have overtaken it: the balance, the volumes and who sits where, but for the
 * fields of which they have `told`.
 */
export function patchOfUnpushed(
  body: FishingRoomSnapshot,
  model: FishingModel,
  told: ReadonlySet<string>,
): FishingPatch {
  const { reeler, caster, reeler_id, caster_id } = body;
  const news = Object.entries({ ...balanceOf(body), ...parseAudio(body.audio), mockSolo: false });
  const patch: FishingPatch = Object.fromEntries(news.filter(([field]) => !told.has(field)));
  const seats = {
    ...(!told.has('reelerId') && { reeler, reeler_id }),
    ...(!told.has('casterId') && { caster, caster_id }),
  };
  mergeSeats(patch, seats, model);
  return patch;
}

function balanceOf(body: Fields): FishingPatch {
  const balance = firstOf(body, 'current_fish_coin', 'currentFishCoin', 'self_fish_coin', 'selfFishCoin');
  return { currentFishCoin: ifPresent(balance, toNumber) };
}

function matchOf(body: Fields): FishingPatch {
  const game = recordOf(body, 'game');
  const gameEndAt = toNumber(game.end_deadline_ms);
  return {
    phase: phaseFromServer(body.phase) ?? FishingPhase.Idle,
    phaseEndAt: toNumber(body.phase_deadline_ms),
    ver: toNumber(body.ver),
    nextRare: body.next_rare === true,
    roundId: textOf(game, 'game_id'),
    gameEndAt,
    gameRemainSec:
      gameEndAt > 0 ? secondsUntil(gameEndAt) : numberOf(body, 'gameRemainSec', MATCH_SEC_DEFAULT),
  };
}

function seatsOf(body: Fields): FishingPatch {
  const reelerId = normalizeSeatId(body.reeler_id);
  const casterId = normalizeSeatId(body.caster_id);
  return {
    mockSolo: false,
    selfSeat: resolveSeat(reelerId, casterId),
    selfNick: ApiConfig.nickname,
    selfAvatar: ApiConfig.avatar,
    hostId: normalizeSeatId(body.host_id),
    reelerId,
    casterId,
    reeler: parseSeatProfile(body.reeler),
    caster: parseSeatProfile(body.caster),
    ready2: Boolean(body.reeler_ready),
    ready3: Boolean(body.caster_ready),
  };
}

function roundOf(round: Fields): FishingPatch {
  const cast = recordOf(round, 'cast');
  return {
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
  };
}

function fishOf(fish: Fields): FishingPatch {
  return {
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
}
