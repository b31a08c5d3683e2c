import type { MiningChatMessage } from '#games/mining/room/chat/MiningChatMessage';
import { equalMiningChatValues, miningChatAliases } from '#games/mining/room/chat/mergeMiningChatMessages';

const MOST_ALIASES = 12;

export interface MiningChatListRow {
  /** Stays the same while the message's ids change. */
  readonly key: number;
  /** Stays the same record for as long as the row would look the same. */
  readonly message: MiningChatMessage;
  readonly aliases: readonly string[];
}

/** Gives each message a row that outlasts its ids: an own line keeps its place when the server's copy joins it. */
export class MiningChatVirtualList {
  rows: readonly MiningChatListRow[] = [];
  private _lastKey = 0;

  /** Gives the number of messages that it hasn't seen before. */
  sync(messages: readonly MiningChatMessage[]): number {
    const byAlias = new Map(this.rows.flatMap((row) => row.aliases.map((alias) => [alias, row] as const)));
    const untaken = new Set(this.rows);
    let arrived = 0;
    this.rows = messages.map((message) => {
      const aliases = miningChatAliases(message);
      const row = aliases.map((alias) => byAlias.get(alias)).find((known) => known && untaken.delete(known));
      if (!row) {
        arrived += 1;
        return { key: ++this._lastKey, message, aliases };
      }
      return {
        key: row.key,
        message: looksSame(row.message, message) ? row.message : message,
        aliases: [...new Set([...row.aliases, ...aliases])].slice(-MOST_ALIASES),
      };
    });
    return arrived;
  }
}

const UNSEEN = { id: '', wireId: '', receivedAt: 0, timestamp: 0, local: false };

function looksSame(a: MiningChatMessage, b: MiningChatMessage): boolean {
  return a === b || equalMiningChatValues({ ...a, ...UNSEEN }, { ...b, ...UNSEEN });
}
