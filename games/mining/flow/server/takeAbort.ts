import type { Match } from '#games/mining/flow/Match';
import { dataCenter } from '#games/mining/models';
import type { MiningModel } from '#games/mining/session/model/MiningModel';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { conflicts } from '#games/mining/sync/SyncIdentity';

/** Tears the round down and tells the player, if the model holds an abort of the current session. Says whether. */
export function takeAbort(match: Match): boolean {
  const { mining } = dataCenter();
  const abort = mining.takeSessionAbort();
  if (!abort) return false;
  const { round, room } = match;
  const current =
    round.playingSessionId ||
    MiningGameSync.instance.session?.sessionId ||
    MiningStackSync.instance.session?.peek().sessionId ||
    mining.sessionId;
  if (abort.sessionId) {
    if (abort.sessionId !== current || mining.isSessionFinished(abort.sessionId)) return false;
    mining.markSessionFinished(abort.sessionId);
  }

  // The server may have opened the next session already, which must outlive the end of this one.
  const next = conflicts(mining.sessionId, current) ? preparationOf(mining) : undefined;
  match.abortRound(abort.reason, next !== undefined);
  Object.assign(mining, next);

  const isCurrent = round.thisRound();
  void room.notice.showSessionAbort(abort.notice, () => {
    if (isCurrent() && round.step === 'idle') room.board.setRoundVisible(false);
  });
  if (next) mining.noteMicProjected();
  return true;
}

function preparationOf(mining: MiningModel): Partial<MiningModel> {
  const { sessionId, selectionId, selectedMode, selectionStage, countdownDeadlineMs } = mining;
  const { choiceByMic, readyByMic, selfReady, phase } = mining;
  const selection = { sessionId, selectionId, selectedMode, selectionStage, countdownDeadlineMs };
  return { ...selection, choiceByMic, readyByMic, selfReady, phase };
}
