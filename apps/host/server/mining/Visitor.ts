/*
 * Listens to the server on behalf of one person, joins the mining room and sorts what is pushed:
 * realtime frames go to `frames`, everything else to `pushes`. The getters for states and results
 * filter `pushes` anew at each reading, while the other requests all go through `ask`, which adds
 * the room.
 */
import type { Person } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import type { StandInServer } from '#apps/host/server/StandInServer';
import { base64ToBytes, bytesToBase64 } from '#framework/core/helpers/base64';
import { asRecord, type Fields, numberOf, recordOf, textOf } from '#framework/core/helpers/record';
import { decodeCommandPackage, encodeRealtimeInput } from '#games/mining/core/MiningRealtimeCodec';
import type { RealtimeFrame, RealtimeInput } from '#games/mining/core/RealtimeMessages';

/** For tests: a person in the mining room who has no game, asks the routes and keeps what is pushed. */
export class Visitor {
  /** With the time of their coming. */
  readonly pushes: (Fields & { at: number })[] = [];
  readonly frames: (RealtimeFrame & { at: number })[] = [];
  onFrame: (frame: RealtimeFrame) => void = () => {};

  constructor(
    private readonly _server: StandInServer,
    readonly person: Person,
  ) {
    // Listening starts before joining, so that pushes caused by the joining are kept too.
    _server.listen(person.uid, (push) => this._hear(push), 'mining');
    this.ask('POST /v1/room_intimate/join_room');
  }

  get id(): string {
    return String(this.person.member_id);
  }

  /** The room states that were pushed. */
  get states(): Fields[] {
    return this._pushed('QZ_MINING_ROOM_STATE');
  }

  get results(): Fields[] {
    return this._pushed('QZ_MINING_SESSION_RESULT');
  }

  get tickets(): number {
    return numberOf(this.ask('GET /v1/activity/qz_fishing/ticket/balance').ticket, 'available');
  }

  /** A refusal is thrown. */
  ask(route: string, fields: Fields = {}): Fields {
    // `fields` comes last, so a test can name another room.
    return asRecord(this._server.ask(this.person, route, { room_id: ROOM_IDS.mining, ...fields }));
  }

  wish(name: string, body?: Fields): Fields {
    return this.ask(`POST /stand-in/mining/${name}`, body);
  }

  state(): Fields {
    return this.ask('GET /live/v1/qz_mining/room_state');
  }

  ready(ready = true): Fields {
    return this.ask('POST /live/v1/qz_mining/ready', { ready });
  }

  /**
   * Asks for the current state only if no ids are given; a test can pass those of an earlier state
   * instead.
   */
  pick(choice: number, { session_id, selection_id } = this.state()): Fields {
    return this.ask('POST /live/v1/qz_mining/mode', {
      session_id,
      expected_selection_id: selection_id,
      choice,
    });
  }

  /** Sends a drop or a shot, and gives the server's verdict. */
  input(payload: Uint8Array, inputSeq: number, more: Partial<RealtimeInput> = {}) {
    // The ids come from the last pushed state, not from a request, so one must have arrived
    // before. `more` can replace any of the values below.
    const state = this.states.at(-1);
    const game = { sessionId: textOf(state, 'session_id'), instanceId: textOf(state, 'current_instance_id') };
    const rest = { epoch: 1, commandType: 1, streamId: `player:${this.id}`, lastEventSeq: 0 };
    const bytes = encodeRealtimeInput({ ...game, ...rest, inputSeq, payload, ...more });
    const before = this.frames.length;
    this.wish('input', { payload: bytesToBase64(bytes) });
    // Looks only at frames that arrived during the `wish` call. A verdict pushed after it returns
    // is not found, and the result is undefined.
    return this.frames.slice(before).find((frame) => frame.inputResult)?.inputResult;
  }

  private _pushed(type: string): Fields[] {
    return this.pushes.filter(({ msgType }) => msgType === type).map((push) => recordOf(push, 'qz_mining'));
  }

  private _hear(push: Fields): void {
    const at = Date.now();
    // Each push is tried as a frame first; one that does not decode to a frame is kept whole, with
    // its `msgType` for `_pushed`.
    const frame = decodeCommandPackage(base64ToBytes(textOf(push.data, 'payload')));
    if (!frame) {
      this.pushes.push({ ...push, at });
      return;
    }
    this.frames.push({ ...frame, at });
    // Called after the frame is stored, so a handler already finds it in `frames`.
    this.onFrame(frame);
  }
}
