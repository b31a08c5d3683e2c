import { ApiUtil } from '#framework/bridge/ApiUtil';
import { textOf } from '#framework/core/helpers/record';
import { MiningModeApi } from '#games/mining/api/MiningModeApi';
import type { Match } from '#games/mining/flow/Match';
import { MiningJoinRoom } from '#games/mining/host/MiningJoinRoom';
import { dataCenter } from '#games/mining/models';
import type { GamePick } from '#games/mining/popups/gameSelect/gamePick';
import { isPlayerSeat, PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import { MiningSessionService } from '#games/mining/session/MiningSessionService';
import { MiningChoice } from '#games/mining/session/model/MiningChoice';
import { pickOf } from './prepareHints';

/** How long the countdown may be in coming once the picks agree. */
const COUNTDOWN_DUE_SECONDS = 8;

/** The players' pick between the default mine and a higher one, which the server collects. */
export class OnlinePick {
  constructor(private readonly _match: Match) {}

  /** Opens the popup for a player. Spectators follow the pick on the prepare button. */
  async open(): Promise<void> {
    const { round, room, ready, feed, prepare } = this._match;
    if (round.step !== 'idle' || ready.isPending) return;
    const { mining, mic } = dataCenter();
    if (!isPlayerSeat(mic.selfMicNum)) return prepare.refresh();
    if (!mining.sessionId) return void feed.refresh();

    round.step = 'choosing';
    const isCurrent = round.thisRound();
    void this._seatPlayers(isCurrent);
    const agreed = room.shell.openGameSelect(mic.selfMicNum);
    this.projectChoices();
    if ((await agreed) && isCurrent() && round.step === 'choosing') this._awaitCountdown();
  }

  /** The server has called the pick off. */
  close(): void {
    const { round, room, prepare } = this._match;
    round.step = 'idle';
    round.clearTimers();
    room.shell.closeGameSelect();
    prepare.refresh();
  }

  projectChoices(): void {
    const { choiceByMic } = dataCenter().mining;
    for (const micNum of PLAYER_SEATS)
      this._match.room.shell.setGameSelection(micNum, pickOf(choiceByMic[micNum]));
  }

  async onGameSelection(micNum: number, pick: GamePick): Promise<void> {
    const { ready, feed, room } = this._match;
    const { mining, mic } = dataCenter();
    if (micNum !== mic.selfMicNum || !isPlayerSeat(micNum) || ready.isPending) return;
    const choice = pick === 'stack' ? MiningChoice.Advanced : MiningChoice.Default;
    const isCurrent = ready.thisAttempt();
    mining.setMicChoice(micNum, choice);
    const answer = await MiningModeApi.choose(mining.roomId, mining.sessionId, mining.selectionId, choice);
    if (!isCurrent()) return;
    if (ApiUtil.isSuccess(answer)) return feed.applyOrRefresh(answer);

    mining.setMicChoice(micNum, MiningChoice.None);
    room.shell.setGameSelection(micNum, null);
    await feed.refresh();
    if (!isCurrent()) return;
    const fallback = mining.selectionStage === 'selecting' ? '选择未提交，请重新选择' : '本局暂不可开始';
    ApiUtil.toastError(textOf(answer, 'error', 'errmsg') || fallback);
  }

  /** A seat that looks empty isn't: the push of who sits there was lost. */
  private async _seatPlayers(isCurrent: () => boolean): Promise<void> {
    const { mic } = dataCenter();
    const { seats } = mic;
    if (PLAYER_SEATS.every((micNum) => mic.occupantAt(micNum))) return;
    const { data, degraded } = await MiningJoinRoom.fetch({ fetchServer: true });
    // An old copy may unseat the player, and a push that came meanwhile is newer.
    if (!data || degraded || !isCurrent() || seats !== mic.seats) return;
    const { room } = data;
    MiningSessionService.instance.stateMachine.applyMicChange({ room_id: room.id, room });
  }

  private _awaitCountdown(): void {
    const { round, room } = this._match;
    const hasStarted = () => ['countdown', 'playing'].includes(dataCenter().mining.selectionStage);
    round.step = 'preparing';
    if (hasStarted()) return;
    room.shell.hidePrepare();
    round.delay(COUNTDOWN_DUE_SECONDS, () => {
      if (round.step === 'preparing' && !hasStarted()) this._match.enterIdle();
    });
  }
}
