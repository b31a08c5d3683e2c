import { firstOf, toNumber, toText } from '#framework/core/helpers/record';

/** Where the match stands on this device. */
export const MiningPhase = {
  Idle: 'idle',
  Ready: 'ready_wait',
  Selecting: 'selecting',
  Countdown: 'countdown',
  Stacking: 'stacking',
  Digging: 'digging',
  LayerResult: 'layer_result',
  Settle: 'ended',
} as const;
export type MiningPhase = (typeof MiningPhase)[keyof typeof MiningPhase];

export function isMatchPlaying(phase: MiningPhase): boolean {
  return phase === MiningPhase.Stacking || phase === MiningPhase.Digging || phase === MiningPhase.LayerResult;
}

/** How far the two players have come with starting a match. */
export type SelectionStage = 'idle' | 'selecting' | 'countdown' | 'playing';

/** The server's phases: the numbers under the names that it may send instead. */
export const ServerPhase = {
  idle: 0,
  ready_wait: 1,
  mode_select: 2,
  start_unavailable: 3,
  closed: 4,
  ticket_pending: 5,
  stacking: 6,
  /** The stacking result is shown. */
  transition: 7,
  mining: 8,
  digging: 8,
  settling: 9,
  ended: 10,
  countdown: 11,
} as const;

/** A room state's phase as lower-case text without its prefix: "stacking", or "6" for a number; "" if it has none. */
export function phaseNameOf(state: unknown): string {
  return toText(firstOf(state, 'phase', 'phase_name'))
    .toLowerCase()
    .replace(/^mining_(?:phase_)?/, '');
}

/** The phase in which the game that a room state names is played; undefined if it names none. */
export function phaseOfGameKind(state: unknown): number | undefined {
  const kind = toText(firstOf(state, 'game_kind', 'gameKind')).toUpperCase();
  if (kind === '1' || kind === 'STACKING') return ServerPhase.stacking;
  return kind === '2' || kind === 'MINING' ? ServerPhase.mining : undefined;
}

/** The number of a room state's phase, however it is told; undefined if it isn't, or by an unknown name. */
export function serverPhaseOf(state: unknown): number | undefined {
  if (firstOf(state, 'phase', 'phase_name') === undefined) return undefined;
  const name = phaseNameOf(state);
  if (name === '' || name === 'playing') return phaseOfGameKind(state);
  const number = toNumber(name, Number.NaN);
  return Number.isFinite(number) ? number : Object.entries(ServerPhase).find(([key]) => key === name)?.[1];
}
