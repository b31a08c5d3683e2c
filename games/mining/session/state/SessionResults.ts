/*
 * Routes the server's verdict on a match by its reason: NORMAL goes on as a settlement, another
 * reason becomes an abort, and a result without a reason is ignored. Aborts are remembered by key,
 * so that a repeated one isn't announced twice. Settlements don't pass through that memory.
 */
import { type Fields, firstOf, toText } from '#framework/core/helpers/record';
import { parseMiningSessionSettlement } from '#games/mining/match/parseMiningSessionSettlement';
import { miningLog } from '#games/mining/projectDef';
import { dropOldest } from '#games/mining/session/model/dropOldest';
import type { MiningModel } from '#games/mining/session/model/MiningModel';
import { MiningPhase } from '#games/mining/session/model/MiningPhase';

const ABORT_NOTICES = new Map([
  ['PLAYER_EXIT', '玩家离开，双方收益不发放\n开局后先退出者不退券，另一方退券'],
  ['HOST_CLOSED', '房主已离开，房间已关闭\n本局游戏已结束，收益不发放'],
  ['PLATFORM_FAULT', '游戏异常结束，本局收益不发放\n已扣游戏券由服务端补偿'],
]);
const START_REJECTED_NOTICE = '开局失败：本局券未能扣成功，请重新准备';
const MOST_REMEMBERED = 64;

/** Takes the server's last word on a match: a settlement, or why there is none. The server may repeat it. */
export class SessionResults {
  private readonly _mining: MiningModel;
  /**
   * Session and decision joined, as in `s1:HOST_CLOSED` when the result has no decision id and the
   * reason stands in.
   */
  private readonly _terminalKeys = new Set<string>();

  constructor(mining: MiningModel) {
    this._mining = mining;
  }

  apply(result: Fields): void {
    const reason = toText(firstOf(result, 'terminal_reason', 'terminalReason'));
    const sessionId = toText(firstOf(result, 'session_id', 'sessionId') ?? this._mining.sessionId);
    if (reason === 'NORMAL') this._settle(result);
    else if (reason)
      this._abort(sessionId, reason, toText(firstOf(result, 'decision_id', 'decisionId') ?? reason));
  }

  reset(): void {
    this._terminalKeys.clear();
  }

  private _settle(result: Fields): void {
    const settlement = parseMiningSessionSettlement(result);
    if (!settlement) return;
    // Before the listeners hear of it, since they may end the match and clear the reason.
    if (settlement.sessionId === this._mining.sessionId) this._mining.lastTerminalReason = 'NORMAL';
    this._mining.setSessionSettlement(settlement);
  }

  private _abort(sessionId: string, reason: string, decision: string): void {
    const mining = this._mining;
    const key = `${sessionId}:${decision}`;
    if (mining.isSessionFinished(sessionId) || this._terminalKeys.has(key)) return;
    dropOldest(this._terminalKeys.add(key), MOST_REMEMBERED);
    mining.lastTerminalReason = reason;
    miningLog('[MiningSM] session_result', reason, key);
    // A reason without an entry is recorded and logged, but pushes no abort.
    const notice = ABORT_NOTICES.get(reason);
    if (notice) mining.pushSessionAbort(sessionId, reason, notice);
    // Just a rejected start goes on, and not if it names another session than the current one. It
    // returns the player to Ready, to prepare again.
    if (reason !== 'START_REJECTED' || (sessionId && mining.sessionId && sessionId !== mining.sessionId))
      return;
    mining.setSelectionStage('idle');
    mining.setPhase(MiningPhase.Ready);
    mining.pushNotice(START_REJECTED_NOTICE);
  }
}
