import type { StackSession } from '#games/mining/stack/StackSession';
import type { StackConfig, StackGameResult, StackPlayer, StackState } from '#games/mining/stack/StackTypes';
import type { StackInsets } from './StackLayout';

export interface StackGameOptions {
  /** The first has the first turn. */
  players: readonly StackPlayer[];
  /** Without one, the game is decided on this device. */
  session?: StackSession | null;
  /** For a game that is decided on this device. */
  rules?: Partial<StackConfig>;
  /** In milliseconds. */
  clock?: () => number;
  /** Whose blocks this screen may drop: both players' when left out, nobody's for a spectator. */
  controlledPlayerIds?: readonly string[];
  /** The limits apply unless the session has a server's clock. 0 means no limit. */
  turnLimitMs?: number;
  totalLimitMs?: number;

  compact?: boolean;
  /** Builds only the tower and the drop message. */
  frameless?: boolean;
  /** Where the tower stands, in the coordinates of the parent's own parent. */
  groundY?: number;
  /** In place of the device's. */
  safeInsets?: Partial<StackInsets>;
  /** A picture in place of the foundation's slab. */
  baseFramePath?: string;
  showResultView?: boolean;
  title?: string;
  subtitle?: string;
  resultActionLabel?: string;
  /** Asked at each drop. */
  feedbackVolume?: () => number;

  /** Without these two, their buttons restart the game. */
  onExit?: () => void;
  onConfirm?: (result: StackGameResult) => void;
  onProgress?: (state: StackState) => void;
  onTurnTimer?: (seconds: number, urgent: boolean) => void;
  onMatchTimer?: (seconds: number) => void;
  /** Called once for each finished game. */
  onComplete?: (result: StackGameResult) => void;
}
