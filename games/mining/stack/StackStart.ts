import { deepCopy } from '#framework/core/helpers/deepCopy';
import type { StackBlock, StackConfig, StackPlayer, StackState } from './StackTypes';

/** What a stacking game begins with, whether it is decided here or by the server. */

export function stackHueOf(level: number): number {
  return (165 + 13 * level) % 360;
}

export function stackFoundation(config: StackConfig): StackBlock {
  const { initialWidth: width, initialDepth: depth, blockHeight: height } = config;
  return { level: 0, x: 0, z: 0, width, depth, height, hue: stackHueOf(0), playerId: '' };
}

/** Before the first turn: no block slides yet. */
export function initialStackState(
  sessionId: string,
  players: readonly StackPlayer[],
  config: StackConfig,
  nowMs: number,
): StackState {
  return {
    schemaVersion: 1,
    sessionId,
    revision: 0,
    config,
    players: deepCopy([...players]),
    phase: 'moving',
    activePlayerIndex: 0,
    turnId: 0,
    score: 0,
    combo: 0,
    maxCombo: 0,
    comboScore: 0,
    perfectCount: 0,
    blocks: [stackFoundation(config)],
    motion: null,
    placement: null,
    resumeAtMs: 0,
    observedAtMs: nowMs,
    pendingEnd: null,
    result: null,
  };
}
