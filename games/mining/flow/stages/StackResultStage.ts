import { closeScreen } from '#framework/ui/closeScreen';
import type { Match } from '#games/mining/flow/Match';
import { dataCenter } from '#games/mining/models';
import { openStackResult } from '#games/mining/popups/stackResult/openStackResult';
import { MINING_LOCAL_MOCK } from '#games/mining/projectDef';
import { ServerPhase } from '#games/mining/session/model/MiningPhase';
import type { StackGameResult } from '#games/mining/stack/StackTypes';
import { mineTiers } from './mineTiers';

type StackFigures = Pick<StackGameResult, 'score' | 'layers' | 'maxCombo' | 'comboScore'>;

/** Between tower and mine: the popup that shows which mine was unlocked. The mining stage waits for it to close. */
export class StackResultStage {
  private _isShowing = false;

  constructor(private readonly _match: Match) {}

  get isShowing(): boolean {
    return this._isShowing;
  }

  reset(): void {
    if (!this._isShowing) return;
    this._isShowing = false;
    void closeScreen('StackResultPopupView');
  }

  /** Shows the server's result, or polls until there is one. */
  enterOnline(): void {
    const { round, room, feed } = this._match;
    const { sessionId, stackingResult } = dataCenter().mining;
    round.step = 'stackResult';
    round.playingSessionId = sessionId;
    room.shell.hidePrepare();
    room.shell.closeGameSelect();
    room.shell.stopCountdown();
    room.shell.setStackPlaceHandler(null);
    if (stackingResult) void this.show(stackingResult);
    else feed.startPolling();
  }

  async show({ score, layers, maxCombo, comboScore }: StackFigures): Promise<void> {
    if (this._isShowing) return;
    const match = this._match;
    const { round, feed } = match;
    const { mining, mic } = dataCenter();
    const { sessionId } = mining;
    const [left, right] = [mic.seatAt(2), mic.seatAt(3)];
    const isCurrent = round.thisRound();
    this._isShowing = true;
    match.stack.watch.stop();
    match.room.shell.setStackPlaceHandler(null);

    await openStackResult({
      score,
      layers,
      maxCombo,
      comboScore,
      sessionId,
      serverControlled: !MINING_LOCAL_MOCK,
      mineTiers: mineTiers(),
      mineId: mining.mineId,
      names: [left?.nickname || '我', right?.nickname || '对手'],
      avatars: [left?.avatar ?? '', right?.avatar ?? ''],
      onAwaitingServer: () => {
        if (isCurrent() && round.step === 'stackResult') feed.startPolling({ atOnce: true });
      },
    });
    if (!isCurrent()) return;
    this._isShowing = false;

    if (MINING_LOCAL_MOCK) {
      if (round.step === 'stack') await match.mining.begin(score);
    } else if (mining.sessionId === sessionId && round.step === 'stackResult') {
      if (mining.roomGamePhase === ServerPhase.mining) match.projection.enterPlaying();
      else feed.startPolling();
    }
  }
}
