/*
 * Receives seat changes, member changes, room states, events and session results, and passes them
 * to three helpers that share the room's models. Events get extra handling here: a version check
 * drops repeats, events that carry a state have it applied, and then the event's own step follows.
 * After a join, onSnapshotApplied must run once the model holds the snapshot, and resetRoomSession
 * clears what this class and its helpers remember when the room is left.
 */
import { asRecord, type Fields, firstOf, numberOf, toNumber, toText } from '#framework/core/helpers/record';
import { dataCenter } from '#games/mining/models';
import { miningLog } from '#games/mining/projectDef';
import type { MiningModel } from '#games/mining/session/model/MiningModel';
import { MiningPhase } from '#games/mining/session/model/MiningPhase';
import { RoomSeats } from './RoomSeats';
import { RoomStates } from './RoomStates';
import { SessionResults } from './SessionResults';

/** The events whose payload is a room state. */
const STATE_EVENTS = [
  'ready_changed',
  'ready',
  'mode_select_started',
  'choice_changed',
  'CHOICE_CHANGED',
  'mode_locked',
  'countdown_started',
  'COUNTDOWN_STARTED',
  'ticket_pending',
  'start_failed',
  'game_started',
];

/**
 * A Map finds only the keys put into it. In a plain object, a phase named "toString" would find an
 * inherited function instead of nothing.
 */
const EVENT_PHASES = new Map<string, MiningPhase>([
  ['idle', MiningPhase.Idle],
  ['ready_wait', MiningPhase.Ready],
  ['ready', MiningPhase.Ready],
  ['selecting', MiningPhase.Selecting],
  ['choice', MiningPhase.Selecting],
  ['countdown', MiningPhase.Countdown],
  ['digging', MiningPhase.Digging],
  ['dig', MiningPhase.Digging],
  ['layer_result', MiningPhase.LayerResult],
  ['ended', MiningPhase.Settle],
  ['settle', MiningPhase.Settle],
]);

/** The one way by which the host's and the server's word reaches the models. It drops what is stale or another room's. */
export class MiningStateMachine {
  private readonly _mining: MiningModel;
  private readonly _seats: RoomSeats;
  private readonly _states: RoomStates;
  private readonly _results: SessionResults;
  /** The highest version of an event so far. */
  private _lastVer = 0;

  constructor(mining = dataCenter().mining, mic = dataCenter().mic) {
    this._mining = mining;
    this._seats = new RoomSeats(mining, mic);
    this._states = new RoomStates(mining, mic);
    this._results = new SessionResults(mining);
  }

  /** Seats the members of the join's snapshot, which the model holds by now. A resumed room keeps its event version. */
  onSnapshotApplied(isNewSession = true): void {
    // Without this, events of the new join that are numbered below the old highest version would
    // be dropped.
    if (isNewSession) this._lastVer = 0;
    const { roomSnapshot: room, roomId } = this._mining;
    if (!room) return;
    const { mic_areas, member_list } = room;
    const relations = firstOf(room, 'relations', 'relation_list');
    this.applyMicChange({ room_id: roomId, mic_areas, member_list, relations });
  }

  applyMicChange(push: unknown): void {
    this._seats.applyMicChange(asRecord(push));
  }

  applyMemberInfoChange(push: unknown): void {
    this._seats.applyMemberInfoChange(asRecord(push));
  }

  refreshRelations(): void {
    this._seats.relation.refresh();
  }

  /** Takes a room state, bare or in any of its wrappers, unless it is outdated. */
  applyRoomState(carrier: unknown, envelope?: unknown): void {
    this._states.apply(carrier, envelope);
  }

  applySessionResult(result: unknown): void {
    this._results.apply(asRecord(result));
  }

  applyMiningEvent(event: string, payload: unknown, envelope?: unknown): void {
    // The envelope's version comes before the payload's. A version of 0 means none and passes the
    // check below: after 5, another 5 or a 3 is dropped, while 0 and 6 go on.
    const version = toNumber(firstOf(envelope, 'ver') ?? firstOf(payload, 'ver'));
    if (version > 0 && version <= this._lastVer) {
      miningLog('[MiningSM] drop stale ver', version, this._lastVer, event);
      return;
    }
    this._lastVer = Math.max(this._lastVer, version);
    // The state goes first so that the event's own step has the last word. A start_failed may
    // still carry the countdown's state, and the room must end up waiting all the same.
    if (STATE_EVENTS.includes(event)) this.applyRoomState(payload, envelope);
    this._followEvent(event, asRecord(payload));
  }

  resetRoomSession(): void {
    this._lastVer = 0;
    this._seats.reset();
    this._states.reset();
    this._results.reset();
  }

  /**
   * Events without a case here, such as countdown_started, have done their work through the state
   * they carry.
   */
  private _followEvent(event: string, payload: Fields): void {
    const mining = this._mining;
    switch (event) {
      case 'phase_sync':
      case 'phase':
        // An unknown name keeps the present phase.
        mining.setPhase(EVENT_PHASES.get(toText(firstOf(payload, 'phase', 'event'))) ?? mining.phase);
        break;
      case 'dig_result':
      case 'dig': {
        // A dig that names no depth means one layer more, so 3 becomes 4. An unreadable depth
        // turns into NaN, which the next check keeps out of the model.
        const depth = toNumber(payload.depth ?? mining.depth + 1, Number.NaN);
        if (Number.isFinite(depth)) mining.setDepth(depth);
        break;
      }
      case 'start_failed':
        mining.clearSelection();
        mining.setPhase(MiningPhase.Ready);
        break;
      case 'game_started':
        this._states.applyGameStarted(payload);
        break;
      case 'settle':
      case 'ended':
        // Stored before the phase changes, so that whatever reacts to the settle phase finds the
        // result. A missing total falls back to the depth reached by digging.
        mining.lastSettle = {
          roundNo: numberOf(payload, ['round_no', 'roundNo']),
          totalDepth: numberOf(payload, ['total_depth', 'totalDepth'], mining.depth),
          rewards: payload.rewards,
        };
        mining.setPhase(MiningPhase.Settle);
    }
  }
}
