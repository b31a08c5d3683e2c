import type { Match } from '#games/mining/flow/Match';
import { seatName } from '#games/mining/flow/seats/seatRecords';
import { dataCenter } from '#games/mining/models';
import { MINING_LOCAL_MOCK } from '#games/mining/projectDef';
import { isPlayerSeat, PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import type { PrepareMode } from './PrepareButtonView';
import { NO_TICKET, type Preparing, pickOf, readyHint, selectHint } from './prepareHints';

/** Makes the prepare button show the seats, ready marks and picks as they are. */
export class PrepareProjection {
  constructor(private readonly _match: Match) {}

  refresh(): void {
    const { round, room, ready } = this._match;
    // A local match needs nobody on the seats.
    const isOff = !MINING_LOCAL_MOCK && !areBothSeated() && !areBothReady();
    if (isOff && round.isAt('choosing', 'preparing')) this._callOff();
    const look = round.step === 'idle' ? idleLook(ready.lacksTicket) : undefined;
    if (!look) room.shell.hidePrepare();
    else {
      room.shell.showPrepare();
      room.shell.setPrepareState(...look);
    }
  }

  private _callOff(): void {
    const { round, room } = this._match;
    const { mining, mic } = dataCenter();
    const wasChoosing = round.step === 'choosing';
    round.step = 'idle';
    // An empty list says that the seats are unknown, not that a player has left.
    if (mic.seats.length > 0) {
      // First, or the model's next event would open the pick again.
      mining.clearSelection();
      mining.clearReadyByMic();
      if (wasChoosing) room.shell.closeGameSelect();
    }
    mining.setSelfReady(false);
  }
}

function idleLook(lacksTicket: boolean): [mode: PrepareMode, hint?: string] | undefined {
  if (MINING_LOCAL_MOCK) return ['ready'];
  const { mining, mic } = dataCenter();
  const [left, right] = [playerAt(2), playerAt(3)];
  if (isPlayerSeat(mic.selfMicNum)) {
    const isReady = mining.selfReady || playerAt(mic.selfMicNum).isReady;
    if (isReady) return ['ready_done', readyHint(left, right)];
    return lacksTicket ? ['ready', NO_TICKET] : ['ready'];
  }
  if (mining.selectionStage === 'selecting') return ['wait_hint', selectHint(left, right)];
  if (!areBothSeated() || (left.isReady && right.isReady)) return undefined;
  return ['wait_hint', readyHint(left, right)];
}

function playerAt(micNum: number): Preparing {
  const { readyByMic, choiceByMic } = dataCenter().mining;
  return { name: seatName(micNum), isReady: Boolean(readyByMic[micNum]), pick: pickOf(choiceByMic[micNum]) };
}

/** Then both are seated too, though the push of it may be lost: whoever leaves takes both marks with them. */
function areBothReady(): boolean {
  return PLAYER_SEATS.every((micNum) => playerAt(micNum).isReady);
}

function areBothSeated(): boolean {
  return PLAYER_SEATS.every((micNum) => dataCenter().mic.occupantAt(micNum));
}
