/**
 * The records of the stacking game: plain data that survives JSON. Lengths are in units of the tower, whose
 * foundation is 2.8 units square; times are milliseconds of the caller's clock.
 */

export interface StackConfig {
  initialWidth: number;
  initialDepth: number;
  blockHeight: number;
  /** How far the moving block travels to each side of the block below. */
  travelDistance: number;
  initialSpeed: number;
  speedStep: number;
  speedEveryLayers: number;
  maxSpeed: number;
  /** The largest offset that still counts as a perfect drop. */
  perfectTolerance: number;
  baseScore: number;
  comboScoreStep: number;
  /** Pause after a drop that kept a block. */
  settleMs: number;
  /** Pause after a miss, before the game ends. */
  failureMs: number;
  /** Placed layers that complete the game; 0 means no limit. */
  maxLayers: number;
}

export interface StackPlayer {
  id: string;
  name: string;
}

export type StackAxis = 'x' | 'z';

export interface StackBlock {
  /** 0 for the foundation. */
  level: number;
  x: number;
  z: number;
  /** Extent along x. */
  width: number;
  /** Extent along z. */
  depth: number;
  height: number;
  hue: number;
  playerId: string;
  /** Known for the blocks of a server's game only. */
  kind?: 'perfect' | 'partial';
}

export interface StackMotion {
  axis: StackAxis;
  anchor: number;
  distance: number;
  from: number;
  limit: number;
  speed: number;
  /** When the block stood at `from`. */
  startedAtMs: number;
  block: StackBlock;
}

export interface StackPlacement {
  kind: 'perfect' | 'partial' | 'miss';
  playerId: string;
  atMs: number;
  /** The moving block as it was dropped. */
  block: StackBlock;
  kept: StackBlock | null;
  offcut: StackBlock | null;
  scoreDelta: number;
  combo: number;
}

export type StackEndReason = 'completed' | 'miss' | 'cancelled' | 'time_limit';

export interface StackGameResult {
  sessionId: string;
  players: StackPlayer[];
  layers: number;
  score: number;
  maxCombo: number;
  comboScore: number;
  perfectCount: number;
  reason: StackEndReason;
}

export type StackPhase = 'moving' | 'settling' | 'ended';

export interface StackState {
  schemaVersion: 1;
  sessionId: string;
  /** Grows with every change that a listener must see. */
  revision: number;
  config: StackConfig;
  players: StackPlayer[];
  phase: StackPhase;
  activePlayerIndex: number;
  turnId: number;
  score: number;
  /** Perfect drops in a row. */
  combo: number;
  maxCombo: number;
  /** All points of the perfect drops, their base score included. */
  comboScore: number;
  perfectCount: number;
  /** The tower, its top last. */
  blocks: StackBlock[];
  motion: StackMotion | null;
  placement: StackPlacement | null;
  resumeAtMs: number;
  /** The latest time that the game was told; never goes back. */
  observedAtMs: number;
  /** The end that takes effect when the pause is over. */
  pendingEnd: 'completed' | 'miss' | null;
  result: StackGameResult | null;
}

export interface StackPlaceRequest {
  sessionId: string;
  turnId: number;
  playerId: string;
  atMs: number;
}

export type StackPlaceAnswer =
  'accepted' | 'wrong_session' | 'invalid_time' | 'wrong_turn' | 'not_moving' | 'wrong_player';
