import type { NodeSpec } from '#engine/view/build';
import { MiningGameBoard } from './MiningGameBoard';

/** The scene's "GameBoard". */
export const gameBoard: NodeSpec = { name: 'GameBoard', with: [MiningGameBoard] };
