import { GFM } from '#framework/core/GFM';
import { asRecord, textOf } from '#framework/core/helpers/record';
import { pushEnvelope } from '#games/restaurant/host/pushEnvelope';
import { EWebGameEventBack, EWebSocketMessageType } from '#games/restaurant/messages';
import type { RestaurantStateMachine } from './RestaurantStateMachine';

/** Hands the server's pushes, which the host relays, to the state machine. The chat listens for its own. */
export class RestaurantNetHandler {
  private readonly _sm: RestaurantStateMachine;

  constructor(stateMachine: RestaurantStateMachine) {
    this._sm = stateMachine;
  }

  bind(): void {
    this.unbind();
    GFM.EventMgr.on(EWebGameEventBack.WebSocketMessageTrans, this._onPush, this);
  }

  unbind(): void {
    GFM.EventMgr.targetOff(this);
  }

  private _onPush(message: unknown): void {
    const push = pushEnvelope(message, 'member', 'room', 'qz_restaurant');
    switch (textOf(push, 'msgType', 'msg_type')) {
      case EWebSocketMessageType.MIC_CHANGE:
        this._sm.applyMicChange(push);
        break;
      case EWebSocketMessageType.ROOM_INFO_CHANGE:
        this._sm.applyRoomInfoChange(push);
        break;
      case EWebSocketMessageType.ENTER_ROOM:
        this._sm.applyEnterRoom(push);
        break;
      case EWebSocketMessageType.QUIT_ROOM:
      case EWebSocketMessageType.FORCE_QUIT_ROOM:
        this._sm.applyQuitRoom(push);
        break;
      case EWebSocketMessageType.QZ_RESTAURANT: {
        const body = asRecord(push.qz_restaurant ?? asRecord(push.data).qz_restaurant);
        this._sm.applyRestaurantEvent(textOf(body, 'event'), body.payload ?? body);
      }
    }
  }
}
