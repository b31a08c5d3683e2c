import { type Fields, firstOf, numberOf } from '#framework/core/helpers/record';
import {
  buildFloatHits,
  type FishingAction,
  pickHitSeq,
  pickPerfectFloat,
} from '#games/fishing/core/FishingHitLogic';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import type { FishingFloatHit, FishingGestureEvent, FishingSeat } from '#games/fishing/core/FishingTypes';
import { normalizeSeatId } from '#games/fishing/core/fishingFields';

/** What an event of the server shows besides changing the model: another member's gesture, and marquee lines. */

/** For a player without a nickname. */
const ROLE_NAMES: Record<FishingAction, string> = { cast: '抛竿者', reel: '拉杆者' };

/** None for the member's own seat, whose gestures showed when they were made. */
export function gestureOfEvent(name: string, payload: Fields, seat: FishingSeat): FishingGestureEvent | null {
  const { gesture } = payload;
  if (name === 'cast' && gesture === 'start' && seat !== 3) return { kind: 'cast_start', local: false };
  if (name !== 'reel' || seat === 2) return null;
  if (gesture === 'press') return { kind: 'reel_press', local: false, hitSeq: 0 };
  const hitSeq = pickHitSeq(payload);
  if (gesture !== 'release' && hitSeq < 1) return null;
  return {
    kind: 'reel_release',
    local: false,
    hitSeq,
    barPosBp: numberOf(payload, ['bar_pos_bp', 'barPosBp']),
  };
}

/** Each line goes to the player whose action it names; the rod's bonus to the one who acted. */
export function floatsOfEvent(
  action: FishingAction,
  payload: Fields,
  model: FishingModel,
): FishingFloatHit[] {
  if (payload.gesture === 'press' || (action === 'reel' && pickHitSeq(payload) < 1)) return [];
  const players = { cast: model.caster, reel: model.reeler };
  const actorId = normalizeSeatId(firstOf(pickPerfectFloat(payload), 'actor_id', 'actorId'));
  const actor =
    Object.values(players).find(({ memberId }) => actorId && memberId === actorId) ?? players[action];
  const nick = actor.nickname || ROLE_NAMES[action];
  const hits = buildFloatHits({
    action,
    payload,
    nick,
    avatarUrl: actor.avatar || undefined,
    hpMax: model.hpMax,
  });
  return hits.map((hit) => {
    if (hit.source === 'rodBonus') return hit;
    const { nickname, avatar } = players[hit.source];
    return { ...hit, nick: nickname || ROLE_NAMES[hit.source], avatarUrl: avatar || hit.avatarUrl };
  });
}
