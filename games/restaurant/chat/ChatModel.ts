import { BaseModel } from '#framework/core/BaseModel';
import { toCount, toText } from '#framework/core/helpers/record';
import type { ChatMessage, ChatSendStatus } from '#games/restaurant/chat/ChatMessage';

export const CHAT_EVENT = 'chat:updated';

/** Where the chat opens: at the first line that the member hasn't read. */
export interface ChatEnterAnchor {
  msgId: string;
  /** Lines below it. */
  belowCount: number;
}

/** Mirrors the room's latest chat lines. The host sends and stores the chat; the game only shows it. */
export class ChatModel extends BaseModel<{ [CHAT_EVENT]: [] }> {
  /** Oldest first. */
  messages: ChatMessage[] = [];
  /** Asks the host for the page before these lines; null when there is none. */
  olderCursor: string | null = null;
  /** Such a page was asked for and hasn't come yet. */
  loadingOlder = false;
  enterScrollToMsgId: string | null = null;
  enterBelowCount = 0;

  setMessages(lines: readonly ChatMessage[], cursor: string | null = null): void {
    this.messages = lines.filter(hasId);
    this.olderCursor = cursor;
    this.notify(CHAT_EVENT);
  }

  appendMessages(lines: readonly ChatMessage[]): void {
    if (lines.length === 0) return;
    this.messages = [...this.messages, ...this._unknown(lines).map(withTime)];
    this.notify(CHAT_EVENT);
  }

  prependMessages(lines: readonly ChatMessage[], cursor: string | null): void {
    this.messages = [...this._unknown(lines), ...this.messages];
    this.olderCursor = cursor;
    this.notify(CHAT_EVENT);
  }

  /** Adds the line, or lays its fields over the line with the same id. */
  upsertMessage(line: ChatMessage | null | undefined): void {
    if (!hasId(line)) return;
    const index = this.messages.findIndex(({ id }) => id === line.id);
    if (index < 0) this.messages.push(withTime(line));
    else this.messages[index] = { ...this.messages[index], ...line };
    this.notify(CHAT_EVENT);
  }

  updateSendStatus(id: string, status: ChatSendStatus): void {
    const line = this.messages.find((message) => message.id === id);
    if (!line) return;
    line.sendStatus = status;
    this.notify(CHAT_EVENT);
  }

  setEnterAnchor(msgId: unknown, belowCount: unknown): void {
    this.enterScrollToMsgId = toText(msgId) || null;
    this.enterBelowCount = this.enterScrollToMsgId ? toCount(belowCount) : 0;
  }

  /** Gives the anchor once. */
  consumeEnterAnchor(): ChatEnterAnchor | null {
    const msgId = this.enterScrollToMsgId;
    const belowCount = this.enterBelowCount;
    this.setEnterAnchor(null, 0);
    return msgId === null ? null : { msgId, belowCount };
  }

  updateFromServer(
    patch: { messages?: ChatMessage[]; olderCursor?: string | null } | null | undefined,
  ): void {
    if (!patch) return;
    if (Array.isArray(patch.messages)) this.messages = patch.messages.filter(hasId);
    if (patch.olderCursor !== undefined) this.olderCursor = patch.olderCursor;
    this.notify(CHAT_EVENT);
  }

  reset(): void {
    this.loadingOlder = false;
    this.setEnterAnchor(null, 0);
    this.setMessages([]);
  }

  private _unknown(lines: readonly ChatMessage[]): ChatMessage[] {
    const known = new Set(this.messages.map(({ id }) => id));
    return lines.filter((line) => hasId(line) && !known.has(line.id));
  }
}

/** A line without an id could never be told from another, nor be updated. */
function hasId(line: ChatMessage | null | undefined): line is ChatMessage {
  return Boolean(line?.id);
}

function withTime(line: ChatMessage): ChatMessage {
  return line.timestampMs || line.timeText ? line : { ...line, timestampMs: Date.now() };
}
