/*
 * Listens to the host's messages and passes them to the game's models or keeps them here. Each
 * message is opened from its envelope, dropped if it isn't a record, checked by the guard for its
 * room, and only then taken. Side entries and the double entry stay in this object, with an event
 * to tell of the change, while chat, keyboard and top bar go straight to their models.
 */
import { Game } from '#engine/scene/Game';
import { GFM } from '#framework/core/GFM';
import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  numberOf,
  parsed,
  textOf,
  toId,
  toText,
} from '#framework/core/helpers/record';
import { EWebGameEventBack, MiningMessageBack } from '#games/mining/messages';
import { dataCenter } from '#games/mining/models';
import { changesRelations, idsOf, isOwn, ownIds } from './chatRules';
import {
  type DoubleEntryInfo,
  MINING_DOUBLE_ENTRY_CHANGED,
  parseMiningDoubleEntry,
} from './MiningDoubleEntry';
import { MINING_ROOM_ENTRIES_CHANGED, parseRoomEntries, type RoomEntries } from './MiningRoomEntries';

/** The host sends these two, and the game emits them itself when other messages imply them. */
export const MIC_RELATION_CHANGED = MiningMessageBack.GC_MicRelationChanged;
export const MIC_MEMBER_INFO_CHANGED = MiningMessageBack.GC_MicMemberInfoChanged;

/** Says whether the messages of a room count now; the id is empty for one that names no room. */
export type RoomMessageGuard = (roomId: string) => boolean;

const roomOf = (payload: Fields) => toText(firstOf(payload, 'roomId', 'room_id'));

/** Opens an envelope, but not a chat message that happens to have a `data` field. */
function unwrapped(message: unknown): unknown {
  const payload = parsed(message);
  // A chat message is known by its `id` or `localMsgId`: `{ data: { id: 'a' } }` is opened, but `{
  // id: 'a', data: {} }` stays whole.
  const isEnvelope = isRecord(payload) && 'data' in payload && !('id' in payload || 'localMsgId' in payload);
  return isEnvelope ? payload.data : payload;
}

/** The listening half of `MiningBridge`: what the host says of side entries, chat, keyboard and top bar. */
export class HostEvents {
  /**
   * Until a guard is set, messages of any room count.
   */
  guard: RoomMessageGuard = () => true;
  roomEntries: RoomEntries | null = null;
  doubleEntry: DoubleEntryInfo | null = null;
  /** The number of the last request for the double entry; only its answer counts. */
  doubleRequest = 0;
  isBound = false;

  /**
   * Nothing here stops a second call, which would handle each message twice; the caller checks
   * `isBound` first.
   */
  bind(): void {
    this.isBound = true;
    this._onRoom(MiningMessageBack.GC_RoomSideEntries, (payload) => this._takeRoomEntries(payload));
    this._onRoom(MiningMessageBack.GC_RoomDoubleEntry, (payload) => this._takeDoubleEntry(payload));
    this._bindChat();
    this._on(EWebGameEventBack.QZ_MINING_KEYBOARD_INSET, (payload) => this._takeKeyboard(payload));
    this._on(EWebGameEventBack.QZ_MINING_ROOM_TOP_SYNC, (payload) => this._takeRoomTop(payload));
  }

  clearRoomEntries(): void {
    this.roomEntries = this.doubleEntry = null;
    // Raising the number makes an answer still on its way stale, so it can't bring back what was
    // just cleared.
    this.doubleRequest += 1;
    GFM.EventMgr.emit(MINING_DOUBLE_ENTRY_CHANGED);
    GFM.EventMgr.emit(MINING_ROOM_ENTRIES_CHANGED);
  }

  private _on(type: string, take: (payload: Fields) => void): void {
    GFM.EventMgr.on(type, (message) => {
      const payload = unwrapped(message);
      if (isRecord(payload)) take(payload);
    });
  }

  private _onRoom(type: string, take: (payload: Fields) => void): void {
    // The guard is read anew for each message, so one set after `bind` works too.
    this._on(type, (payload) => this.guard(roomOf(payload)) && take(payload));
  }

  private _takeRoomEntries(payload: Fields): void {
    const entries = parseRoomEntries(payload);
    const { roomId } = dataCenter().mining;
    // While the game has no room id yet, entries of any room are kept; later only those of the
    // current one.
    if (!entries || (roomId > 0 && entries.roomId !== String(roomId))) return;
    this.roomEntries = entries;
    GFM.EventMgr.emit(MINING_ROOM_ENTRIES_CHANGED);
  }

  private _takeDoubleEntry(payload: Fields): void {
    if (textOf(payload, 'roomId') !== String(dataCenter().mining.roomId)) return;
    // The comparison is strict, so the text '2' doesn't answer request 2. An error leaves the
    // former entry in place.
    if (payload.requestId !== this.doubleRequest || payload.error === true) return;
    this.doubleEntry = payload.kind === 'mining' ? parseMiningDoubleEntry(payload) : null;
    GFM.EventMgr.emit(MINING_DOUBLE_ENTRY_CHANGED);
  }

  private _bindChat(): void {
    const chat = () => dataCenter().chat;
    this._onRoom(EWebGameEventBack.QZ_MINING_CHAT_UPSERT, (message) => {
      // The guard alone isn't enough: the chat has its own bound room, which can refuse a message
      // too.
      if (!chat().acceptsRoom(roomOf(message))) return;
      chat().upsertBroadcast(message, isOwn(message.memberId, message.uid, ...idsOf(message.member)));
      if (changesRelations(message)) GFM.EventMgr.emit(MIC_RELATION_CHANGED, { roomId: roomOf(message) });
    });
    this._onRoom(EWebGameEventBack.QZ_MINING_CHAT_HISTORY, (page) => {
      const messages = firstOf(page, 'msgs', 'messages');
      if (Array.isArray(messages) && chat().acceptsRoom(roomOf(page))) chat().mergeHistory(messages);
    });
    this._onRoom(MiningMessageBack.GC_ChatBatch, ({ msgs, roomId }) => {
      if (Array.isArray(msgs) && chat().acceptsRoom(roomId)) chat().upsertBatch(msgs, ownIds());
    });
    this._onRoom(MiningMessageBack.GC_ChatBubble, (payload) => chat().applyNativeBubble(payload));
    this._onRoom(MiningMessageBack.GC_ChatSource, ({ roomId }) => chat().bindRoom(toId(roomId)));
    this._onRoom(
      MiningMessageBack.GC_ChatClear,
      ({ roomId }) => chat().acceptsRoom(roomId) && chat().replace([]),
    );
  }

  private _takeKeyboard(payload: Fields): void {
    const pixels = Math.max(0, numberOf(payload, ['heightPx', 'height']));
    // The window's own height stands in if the host doesn't send one.
    const viewPixels = numberOf(payload, 'viewHeightPx', numberOf(asRecord(globalThis), 'innerHeight'));
    // Turns host pixels into screen units: 600 of 2400 pixels on a screen 1600 units high make
    // 400. A view height of 0 gives 0 instead of a division by zero.
    dataCenter().layout.setKeyboardInset(
      viewPixels > 0 ? (pixels * Game.running.screen.height) / viewPixels : 0,
    );
  }

  private _takeRoomTop(patch: Fields): void {
    const roomId = firstOf(patch, 'room_id', 'id');
    // The guard is called here because this message may carry its room in `id`, which `roomOf`
    // doesn't read.
    if (!this.guard(toText(roomId))) return;
    dataCenter().mining.applyRoomTopPatch(patch);
    const { member_list } = patch;
    // Sent after the patch, so listeners find the model already changed.
    if (Array.isArray(member_list)) GFM.EventMgr.emit(MIC_MEMBER_INFO_CHANGED, { roomId, member_list });
  }
}
