import { GFM } from '#framework/core/GFM';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { type Fields, listOf, numberOf, recordsOf, textOf } from '#framework/core/helpers/record';
import { type ChatMessage, ChatSendStatus } from '#games/restaurant/chat/ChatMessage';
import { EWebGameEventBack } from '#games/restaurant/messages';
import { dataCenter } from '#games/restaurant/models';
import { restaurantLog } from '#games/restaurant/projectDef';
import { hostPayload } from './hostPayload';
import { nextBridgeSeq } from './nextBridgeSeq';
import { logChatPage } from './olderChatDiagnostic';

/** How the host's records become chat lines. */
export interface ChatMapping {
  /** An entry of a history page; nothing for one that can't be shown. */
  lineOf(record: Fields): ChatMessage | null | undefined;
  /** The host's echo of what the viewer has typed. */
  ownLineOf(payload: Fields): ChatMessage;
}

const FIRST_PAGE = '0';

/** Takes the host's pages of chat history and its echoes of the viewer's own lines into the chat model. */
export class HostChat {
  private readonly _mapping: ChatMapping;

  constructor(mapping: ChatMapping) {
    this._mapping = mapping;
  }

  bind(): void {
    GFM.EventMgr.on(EWebGameEventBack.QZ_RESTAURANT_CHAT_UPSERT, this._onChatUpsert, this);
    GFM.EventMgr.on(EWebGameEventBack.QZ_RESTAURANT_OPEN_INPUT_BACK, this._onOpenInputBackLegacy, this);
    GFM.EventMgr.on(EWebGameEventBack.QZ_RESTAURANT_CHAT_HISTORY, this._onChatHistory, this);
  }

  private _onChatHistory(message: unknown): void {
    const { chat } = dataCenter();
    const page = hostPayload(message) ?? {};
    const beforeId = textOf(page, 'beforeId') || FIRST_PAGE;
    logChatPage(beforeId, page);
    const isAwaited = chat.loadingOlder && chat.olderCursor === beforeId;
    if (beforeId !== FIRST_PAGE && !isAwaited) return;
    chat.loadingOlder = false;
    if (page.error) {
      console.warn('[RestaurantBridge] older chat history failed', { beforeId });
      return;
    }
    const lines = recordsOf(page, 'msgs').flatMap((record) => {
      const line = this._mapping.lineOf(record);
      if (!line) return [];
      return line.sendStatus === ChatSendStatus.Failed
        ? line
        : { ...line, sendStatus: ChatSendStatus.Success };
    });
    const nextId = nextCursorOf(page, beforeId);
    const counts = { received: listOf(page, 'msgs').length, mapped: lines.length };
    console.log('[RestaurantBridge] chat history loaded', { beforeId, nextId, ...counts });
    if (beforeId !== FIRST_PAGE) {
      chat.prependMessages(lines, nextId);
      return;
    }
    chat.setEnterAnchor(page.scrollToMsgId, page.belowCount);
    // Pushes may have overtaken the history.
    const ids = new Set(lines.map(({ id }) => id));
    chat.setMessages([...lines, ...chat.messages.filter(({ id }) => !ids.has(id))], nextId);
  }

  private _onChatUpsert(message: unknown): void {
    const payload = hostPayload(message);
    if (!textOf(payload, 'localMsgId', 'id') || !payload) {
      console.warn(`[RestaurantBridge] chat_upsert ${payload ? 'no id' : 'empty'}`, maskCredentials(message));
      return;
    }
    const { chat } = dataCenter();
    const line = this._mapping.ownLineOf(payload);
    const { id, sendStatus, type } = line;
    const shown = chat.messages.find((other) => other.id === id);
    const hasEnded = sendStatus === ChatSendStatus.Success || sendStatus === ChatSendStatus.Failed;
    // A report of how the sending goes needn't repeat the line.
    if (shown && (hasEnded || !(line.text || line.imageUrl))) {
      const riskRejected = sendStatus === ChatSendStatus.Failed && line.riskRejected === true;
      chat.upsertMessage({
        ...shown,
        sendStatus,
        riskRejected,
        riskTip: riskRejected ? line.riskTip : undefined,
      });
      restaurantLog('[RestaurantBridge] chat_upsert status', { id, sendStatus, riskRejected });
      return;
    }
    chat.upsertMessage(line);
    const sizes = {
      textLen: line.text?.length ?? 0,
      hasImage: Boolean(line.imageUrl),
      total: chat.messages.length,
    };
    console.log('[RestaurantBridge] chat_upsert', { id, sendStatus, type, ...sizes });
  }

  /** Older hosts only say what was typed. */
  private _onOpenInputBackLegacy(message: unknown): void {
    const answer = hostPayload(message);
    if (!answer || answer.cancelled || numberOf(answer, 'code', -1) !== 0) return;
    const text = textOf(answer, 'text') || undefined;
    const imageUrl = textOf(answer, 'imageUrl') || undefined;
    if (!text && !imageUrl) return;
    this._onChatUpsert({
      localMsgId: `legacy_${Date.now()}_${nextBridgeSeq()}`,
      sendStatus: ChatSendStatus.Sending,
      metaType: imageUrl ? 'image' : 'text',
      text,
      imageUrl,
    });
  }
}

/** Null when there is no older page. A cursor that doesn't move would be asked for without end. */
function nextCursorOf(page: Fields, beforeId: string): string | null {
  const next = textOf(page, 'nextBeforeId');
  return page.hasMore && /^[1-9]\d*$/.test(next) && next !== beforeId ? next : null;
}
