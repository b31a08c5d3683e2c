import type { MineTier } from '#games/mining/match/MiningChallengePolicy';

export interface StackResultData {
  score: number;
  maxCombo: number;
  comboScore: number;
  layers?: number;
  sessionId?: string;
  /** The server then chooses the mine and says when the popup is over. */
  serverControlled?: boolean;
  mineTiers?: readonly MineTier[];
  mineId?: number;
  /** Called once, when the server's deadline has passed and the mining stage still hasn't begun. */
  onAwaitingServer?: () => void;
  /** Of the players on seats 2 and 3. */
  names?: readonly string[];
  avatars?: readonly string[];
}
