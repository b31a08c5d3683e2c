import { BaseModel } from '#framework/core/BaseModel';
import { firstOf, toText } from '#framework/core/helpers/record';
import type { MiningChatMessage } from '#games/mining/room/chat/MiningChatMessage';
import {
  equalMiningChatValues,
  mergeMiningChatMessages,
  miningChatAliases,
} from '#games/mining/room/chat/mergeMiningChatMessages';
import { parseMiningChatMessage } from '#games/mining/room/chat/parseMiningChatMessage';
import { joinEcho } from './joinEcho';
import { readNativeBubble } from './readNativeBubble';

/** The messages or their room have changed. */
export const MINING_CHAT_EVENT = 'mining:chat';

const parseAll = (sources: readonly unknown[]) =>
  sources.flatMap((source) => parseMiningChatMessage(source) ?? []);

/** The room's chat: its last 100 messages, oldest first. What can't be read, or belongs to another room, is skipped. */
export class MiningChatModel extends BaseModel<{ [MINING_CHAT_EVENT]: [] }> {
  messages: readonly MiningChatMessage[] = [];
  /** Empty while no room is bound; messages of every room count then. */
  roomId = '';

  private _batching = false;

  bindRoom(roomId: string): void {
    if (roomId && roomId !== this.roomId) this._startOver(roomId);
  }

  reset(): void {
    this._startOver('');
  }

  acceptsRoom(roomId?: unknown): boolean {
    const id = toText(roomId);
    return !id || !this.roomId || id === this.roomId;
  }

  upsert(source: unknown): void {
    for (const message of this._ofThisRoom([source])) this.append(message);
  }

  /** For a message that may be the other copy of one that this member sent. */
  upsertBroadcast(source: unknown, isSelf: boolean): void {
    for (const message of this._ofThisRoom([source])) this.append(joinEcho(message, this.messages, isSelf));
  }

  /** Notifies once at most. */
  upsertBatch(sources: readonly unknown[], selfIds: readonly string[]): void {
    const before = this.messages;
    this._batching = true;
    try {
      for (const message of this._ofThisRoom(sources)) {
        const isSelf = selfIds.some((id) => id === message.senderUid || id === message.senderId);
        this.append(joinEcho(message, this.messages, isSelf));
      }
    } finally {
      this._batching = false;
      if (this.messages !== before) this.notify(MINING_CHAT_EVENT);
    }
  }

  /** The page gives the order; what is known of a message already wins over it. */
  mergeHistory(page: readonly unknown[]): void {
    this._commit(mergeMiningChatMessages(this._ofThisRoom(page), this.messages));
  }

  replace(sources: readonly unknown[]): void {
    this._commit(mergeMiningChatMessages([], parseAll(sources)));
  }

  updateFromServer(data: unknown): void {
    const sources = firstOf(data, 'msgs', 'messages');
    if (Array.isArray(sources)) this.replace(sources);
  }

  /** A known message is merged in its place, and keeps the time of its first arrival. */
  append(message: MiningChatMessage): void {
    const aliases = miningChatAliases(message);
    const known = this.messages.find((stored) =>
      miningChatAliases(stored).some((id) => aliases.includes(id)),
    );
    const stamped = { ...message, receivedAt: known?.receivedAt ?? Date.now() };
    if (message.localId && !message.timestamp) stamped.timestamp = known?.timestamp ?? stamped.receivedAt;
    this._commit(mergeMiningChatMessages(this.messages, [stamped]));
  }

  /** Gives a framed text the bubble that the host has drawn for it. */
  applyNativeBubble(payload: unknown): void {
    const nativeId = toText(firstOf(payload, 'nativeId'));
    const nativeBubble = readNativeBubble(payload);
    const isHere = this.roomId !== '' && toText(firstOf(payload, 'roomId')) === this.roomId;
    if (!isHere || !nativeId || !nativeBubble) return;
    const target = this.messages.find(
      (message) =>
        message.nativeId === nativeId && message.chatFrameId && (message.metaType ?? 'text') === 'text',
    );
    this._commit(
      this.messages.map((message) => (message === target ? { ...message, nativeBubble } : message)),
    );
  }

  private _ofThisRoom(sources: readonly unknown[]): MiningChatMessage[] {
    return parseAll(sources).filter(({ roomId }) => this.acceptsRoom(roomId));
  }

  private _startOver(roomId: string): void {
    this.roomId = roomId;
    this.messages = [];
    this.notify(MINING_CHAT_EVENT);
  }

  private _commit(messages: readonly MiningChatMessage[]): void {
    if (equalMiningChatValues(messages, this.messages)) return;
    this.messages = messages;
    if (!this._batching) this.notify(MINING_CHAT_EVENT);
  }
}
