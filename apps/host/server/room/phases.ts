import type { Room } from './Room';

/** What goes from phase to phase in a room, as a match does. */
export interface Phased<Phase> {
  room: Room;
  phase: Phase;
  /** When the phase was entered, or entered again. */
  phaseBeganAt: number;
  /** 0 for a phase that has no fixed length. */
  phaseEndsAt: number;
  /** Stop the timers that belong to the phase. */
  stops: (() => void)[];
}

export const startIn = <Phase>(room: Room, phase: Phase): Phased<Phase> => ({
  room,
  phase,
  phaseBeganAt: room.world.now(),
  phaseEndsAt: 0,
  stops: [],
});

/** Enters a phase. With a length, `next` follows it unless another phase is entered first. */
export function enterPhase<Phase>(match: Phased<Phase>, phase: Phase, seconds = 0, next?: () => void): void {
  const { world } = match.room;
  for (const stop of match.stops.splice(0)) stop();
  match.phase = phase;
  match.phaseBeganAt = world.now();
  match.phaseEndsAt = seconds && world.now() + 1000 * seconds;
  if (next) match.stops.push(world.after(1000 * seconds, next));
}

export const secondsInPhase = ({ room, phaseBeganAt }: Phased<unknown>) =>
  (room.world.now() - phaseBeganAt) / 1000;
