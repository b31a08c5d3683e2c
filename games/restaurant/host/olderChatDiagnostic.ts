/*
 * Writes JSON lines to the console when older chat is asked for and when a page arrives, and pairs
 * the two by `beforeId`. The request is remembered until its page comes or a newer request
 * replaces it.
 */
import { type Fields, listOf } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { dataCenter } from '#games/restaurant/models';

/** The request for older chat that is under way. Only the log needs it, to tell a slow host from a lost gesture. */
let request: { beforeId: string; gesture: number; startedAtMs: number } | null;
eachProgram(() => {
  request = null;
});

export function logChatHistory(event: string, fields: Fields): void {
  console.log(`[ChatHistoryDiag] ${JSON.stringify({ event, atMs: Date.now(), ...fields })}`);
}

export function logOlderChatRequest(beforeId: string, gesture: number): void {
  request = { beforeId, gesture, startedAtMs: Date.now() };
  logChatHistory('bridge_send', { beforeId, gesture });
}

export function logChatPage(beforeId: string, page: Fields): void {
  // After a request for "5", a page for "9" is logged with a null gesture and elapsed time, and
  // the request stays remembered for its own answer.
  const answered = request?.beforeId === beforeId ? request : null;
  const { loadingOlder, olderCursor } = dataCenter().chat;
  logChatHistory('bridge_response', {
    beforeId,
    gesture: answered?.gesture ?? null,
    elapsedMs: answered && Date.now() - answered.startedAtMs,
    loading: loadingOlder,
    cursor: olderCursor,
    error: Boolean(page.error),
    nextBeforeId: page.nextBeforeId,
    hasMore: page.hasMore,
    count: listOf(page, 'msgs').length,
  });
  if (answered) request = null;
}
