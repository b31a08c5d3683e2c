import { type Fields, firstOf, recordOf, textOf } from '#framework/core/helpers/record';

/** An event of the server: pushed, or made from the answer to a player's action. Its values are still unread. */
export interface FishingImEnvelope {
  /** A phase's name, or another. */
  event: string;
  payload: Fields;
  next_rare?: boolean;
  ver?: unknown;
  room_id?: unknown;
  game_id?: unknown;
  round_no?: unknown;
  phase_deadline_ms?: unknown;
  end_deadline_ms?: unknown;
  triggered_ms?: unknown;
  /** Null ends the wait. */
  invite_wait?: unknown;
  host_id?: unknown;
  reeler_id?: unknown;
  caster_id?: unknown;
  reeler_ready?: unknown;
  caster_ready?: unknown;
  reeler?: unknown;
  caster?: unknown;
  theme?: unknown;
  gauge?: unknown;
}

export function envelopeOfPush(push: Fields): FishingImEnvelope {
  const { ver, triggered_ms, invite_wait, reeler, caster, theme, gauge } = push;
  return {
    ...{ ver, triggered_ms, invite_wait, reeler, caster, theme, gauge },
    event: textOf(push, 'event'),
    payload: { ...recordOf(push, 'payload') },
    next_rare: push.next_rare === true,
    room_id: firstOf(push, 'room_id', 'roomId'),
    game_id: firstOf(push, 'game_id', 'gameId'),
    round_no: firstOf(push, 'round_no', 'roundNo'),
    phase_deadline_ms: firstOf(push, 'phase_deadline_ms', 'phaseDeadlineMs'),
    end_deadline_ms: firstOf(push, 'end_deadline_ms', 'endDeadlineMs'),
    host_id: firstOf(push, 'host_id', 'hostId'),
    reeler_id: firstOf(push, 'reeler_id', 'reelerId'),
    caster_id: firstOf(push, 'caster_id', 'casterId'),
    reeler_ready: firstOf(push, 'reeler_ready', 'reelerReady'),
    caster_ready: firstOf(push, 'caster_ready', 'casterReady'),
  };
}

/** Without room and version, so that the answer to the member's own action is never taken for a stranger's. */
export function envelopeOfAnswer(event: string, reply: Fields): FishingImEnvelope {
  return {
    event,
    game_id: reply.game_id,
    next_rare: reply.next_rare === true,
    phase_deadline_ms: reply.phase_deadline_ms,
    payload: reply,
  };
}
