/*
 * Unpacks each message from the host into an envelope, looks its type up in a table and hands it
 * to one taker: the state machine, the chat, the bridge, the event bus or the realtime route.
 * States that the mining sync fetches for its recovery go in through the same entrance, so they
 * are treated like pushed ones. Nothing arrives before `bind`, which also starts the timer for the
 * syncs' checks; `unbind` ends both.
 */
import { GFM } from '#framework/core/GFM';
import { type Fields, firstOf, isRecord, toId, toText } from '#framework/core/helpers/record';
import { changesRelations, idsOf, isOwn } from '#games/mining/host/chatRules';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { EWebGameEventBack, EWebSocketMessageType, MiningPush } from '#games/mining/messages';
import { dataCenter } from '#games/mining/models';
import { MINING_GAME_SUMMON_STATE } from '#games/mining/session/sessionEvents';
import type { MiningStateMachine } from '#games/mining/session/state/MiningStateMachine';
import { isOtherRoom } from '#games/mining/session/state/memberFields';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { asEnvelope, bodyOf, miningRecordOf, pushTypeOf } from './envelope';
import { RealtimeRoute } from './RealtimeRoute';

const HEALTH_CHECK_MS = 1000;

/** Routes the server's pushes, which the host relays, to those who take them, and has the syncs check their line. */
export class MiningNetHandler {
  private readonly _sm: MiningStateMachine;
  /**
   * Asked about each unpacked envelope before it is routed, recovered states included.
   */
  private readonly _canHandle: (envelope: Fields) => boolean;
  private readonly _realtime = new RealtimeRoute();
  private _chatSeq = 0;
  /**
   * Set while bound, so it also tells `bind` that there is nothing to do.
   */
  private _unbind: (() => void) | null = null;

  /** Members who come and go need no route: the host sends the top bar's figures itself. */
  private readonly _routes = new Map(
    Object.entries<(push: Fields) => void>({
      // The routes are arrow functions because this table is built before the constructor's body
      // sets `_sm`; they read it when a push arrives.
      [EWebSocketMessageType.QZ_MINING_REALTIME]: (push) => this._realtime.take(push),
      [EWebSocketMessageType.QZ_MINING_ROOM_STATE]: (push) =>
        this._sm.applyRoomState(miningRecordOf(push) ?? bodyOf(push), push),
      [MiningPush.QZ_MINING_SESSION_RESULT]: (push) =>
        this._sm.applySessionResult(miningRecordOf(push) ?? bodyOf(push)),
      [EWebSocketMessageType.QZ_MINING]: (push) => this._onMiningEvent(push),
      [MiningPush.QZ_MINING_DOUBLE]: () => MiningBridge.requestDoubleEntry(),
      [EWebSocketMessageType.MIC_CHANGE]: (push) => this._sm.applyMicChange(push),
      [MiningPush.MEMBER_INFO_CHANGE]: (push) => this._sm.applyMemberInfoChange(push),
      [MiningPush.GAME_SUMMON_STATE]: (push) => GFM.EventMgr.emit(MINING_GAME_SUMMON_STATE, push),
      [EWebSocketMessageType.CHAT_MESSAGES]: (push) => this._onChat(push),
      [EWebSocketMessageType.ROOM_RELATION_BIND]: (push) => this._onRelationChange(push),
      [MiningPush.PAID_BUILD_RELATION_APPLYING]: (push) => this._onRelationChange(push),
      [MiningPush.MemberFollow]: (push) => this._onRelationChange(push),
      [MiningPush.ROOM_REFRESH]: (push) => this._onRelationChange(push),
    }),
  );

  constructor(stateMachine: MiningStateMachine, canHandle: (envelope: Fields) => boolean = () => true) {
    this._sm = stateMachine;
    this._canHandle = canHandle;
  }

  /**
   * A second call does nothing; otherwise pushes would be handled twice and a second timer would
   * run.
   */
  bind(): void {
    if (this._unbind) return;
    const bus = GFM.EventMgr;
    const [mining, stacking] = [MiningGameSync.instance, MiningStackSync.instance];
    bus.on(EWebGameEventBack.WebSocketMessageTrans, this._onPush, this);
    // Wrapped as a room state push so that it passes the same filter and route.
    const offRecoveryState = mining.addRecoveryStateListener((state) =>
      this._onPush({ msgType: EWebSocketMessageType.QZ_MINING_ROOM_STATE, qz_mining: state }),
    );
    const healthTimer = setInterval(() => {
      mining.checkTransportHealth();
      stacking.checkTransportHealth();
    }, HEALTH_CHECK_MS);
    this._unbind = () => {
      bus.targetOff(this);
      offRecoveryState();
      clearInterval(healthTimer);
    };
  }

  unbind(): void {
    this._unbind?.();
    this._unbind = null;
  }

  /**
   * A message that can't be unpacked, is refused by the filter or has a type without a route is
   * dropped silently.
   */
  private _onPush(message: unknown): void {
    const envelope = asEnvelope(message);
    if (envelope && this._canHandle(envelope)) this._routes.get(pushTypeOf(envelope))?.(envelope);
  }

  private _onMiningEvent(push: Fields): void {
    const record = miningRecordOf(push);
    // The event's fields may lie in `payload` or beside `event` itself: `{ event: 'dig', depth: 5
    // }` has no payload, so the whole record serves as one.
    if (record) this._sm.applyMiningEvent(toText(record.event), record.payload ?? record, record);
  }

  /**
   * A push that names another room is ignored; one without a room id is taken as meant for this
   * room. Ids are compared as text, so 12 and "12" agree.
   */
  private _onRelationChange(push: Fields): void {
    const roomId = toText(firstOf(push.room, 'id') ?? push.room_id);
    if (roomId && roomId !== String(dataCenter().mining.roomId)) return;
    this._sm.refreshRelations();
    // A new bond may double past matches.
    if (pushTypeOf(push) === EWebSocketMessageType.ROOM_RELATION_BIND) MiningBridge.requestDoubleEntry();
  }

  private _onChat(push: Fields): void {
    const chat = this._chatIn(push);
    if (!chat) return;
    dataCenter().chat.upsertBroadcast(chat.message, chat.isOwn);
    if (changesRelations(chat.message)) this._sm.refreshRelations();
  }

  /** The message of a chat push in the form that the host gives its own; undefined if it isn't this room's. */
  private _chatIn(push: Fields): { message: Fields; isOwn: boolean } | undefined {
    const message = firstOf(push, 'chatMsg', 'chat_msg') ?? firstOf(push.data, 'chatMsg', 'chat_msg');
    if (!isRecord(message)) return undefined;
    // The push's own `room` outranks the message's `room_id`, and that the push's `room_id`.
    const roomId = firstOf(push.room, 'id') ?? message.room_id ?? push.room_id;
    if (isOtherRoom(roomId, dataCenter().mining.roomId)) return undefined;
    const member = push.member ?? message.member;
    // Without a usable id, one is made up. The counter keeps two messages of the same millisecond
    // apart, which would otherwise be stored as one.
    const id =
      firstOf(message, 'id', 'localMsgId') ??
      (toId(message.msg_id) || `wss-${Date.now()}-${++this._chatSeq}`);
    // The message is spread first, so the worked-out id, member and room replace whatever it held
    // under those names.
    return { message: { ...message, id, member, roomId }, isOwn: isOwn(...idsOf(member)) };
  }
}
