import { firstOf, listOf, numberOf, textOf } from '#framework/core/helpers/record';
import { MiningPhase } from '#games/mining/session/model/MiningPhase';

export const MINING_DOUBLE_ENTRY_CHANGED = 'mining:double-entry-changed';

declare module '#framework/core/EventManager' {
  interface BusEvents {
    [MINING_DOUBLE_ENTRY_CHANGED]: null;
  }
}

/** Past matches whose coins a relation with the partner would still double. */
export interface DoubleEntryInfo {
  roomId: string;
  kind: 'mining' | 'fishing';
  /** The most coins of any of them. */
  amount: string;
  total: number;
  /** Changes whenever the matches do. */
  batchKey: string;
  /** The first three partners. */
  members: { avatarUrl: string }[];
}

const AMOUNT_NAMES = { mining: 'mining_coin', fishing: 'fish_coin' };
const SHOWN_MEMBERS = 3;

/** Null if there is nothing to double, or if any amount is damaged. */
export function parseMiningDoubleEntry(payload: unknown): DoubleEntryInfo | null {
  const roomId = textOf(payload, 'roomId');
  const kind = firstOf(payload, 'kind');
  if (!roomId || (kind !== 'mining' && kind !== 'fishing')) return null;
  const items = listOf(payload, 'items').map((item) => ({
    gameId: textOf(item, 'game_id'),
    endedAt: numberOf(item, 'ended_at_ms'),
    peer: firstOf(item, 'peer'),
    coins: numberOf(item, AMOUNT_NAMES[kind], -1),
  }));
  const most = Math.max(0, ...items.map(({ coins }) => coins));
  if (most === 0 || items.some(({ coins }) => coins < 0)) return null;
  return {
    roomId,
    kind,
    amount: String(most),
    total: items.length,
    batchKey: JSON.stringify(
      items.map(({ gameId, endedAt, peer, coins }) => [gameId, endedAt, textOf(peer, 'id'), coins]),
    ),
    members: items.slice(0, SHOWN_MEMBERS).map(({ peer }) => ({ avatarUrl: textOf(peer, 'avatar') })),
  };
}

/** The entry is shown between matches, while no popup is open. */
export function miningDoubleEntryVisible(
  phase: MiningPhase,
  isNativeUiVisible: boolean,
  entry: DoubleEntryInfo | null,
): boolean {
  return isNativeUiVisible && entry !== null && (phase === MiningPhase.Idle || phase === MiningPhase.Ready);
}
