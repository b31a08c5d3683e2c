import { type Channel, hostPage } from '#framework/bridge/hostPage';
import { EWebGameEvent, type EWebGameState, type GameMessage } from '#framework/bridge/messages';
import { messageForLog, payloadForLog } from '#framework/bridge/payloadForLog';
import { EventManager } from '#framework/core/EventManager';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { asRecord, parsed } from '#framework/core/helpers/record';
import { LoggerManager } from '#framework/core/LoggerManager';
import { eachProgram, program } from '#framework/core/program';

/** A message in either direction. Only the game's own carry a `requestId` here; an answer has it in its data. */
export interface BridgeMessage {
  type: string;
  data: unknown;
  requestId?: string;
}

const MISSING = {
  type: 'onNativeMsg error: type is empty',
  data: 'onNativeMsg error:  【data is undefined】',
};

const logger = () => program.getInstance(LoggerManager);

/**
 * The one road between the game and its host. What the host sends is emitted on the event bus under its type.
 * Nothing here throws, and nothing is kept: who asks for something waits for the answer (see `hostRequest`).
 */
export class NativeWebBridge {
  private _stopListening: (() => void) | undefined;

  constructor() {
    hostPage.nativeWebBridge ??= this;
    this.initNativeBridge();
  }

  sendGameState(state: EWebGameState, data: unknown = null): void {
    this.sendGameMessage('GameState', state, data);
  }

  sendGameEvent(event: GameMessage, data: unknown = null, requestId = ''): void {
    this.sendGameMessage('GameEvent', event, data, requestId);
  }

  sendGameError(error: string, data: unknown = null): void {
    this.sendGameMessage('GameError', error, data);
  }

  sendGameMessage(channel: Channel, type: string, data: unknown = null, requestId = ''): void {
    console.log('[NativeWebBridge][Vantor->Native]', channel, type, maskCredentials(data), requestId);
    this.sendMsgToNative(channel, requestId ? { type, data, requestId } : { type, data });
  }

  sendMsgToNative(channel: Channel, message: BridgeMessage): void {
    try {
      const text = JSON.stringify(message);
      if (!program.profile.transport.send(channel, text)) {
        logger().warn(`未找到原生接口 ${channel}，请检查是否正确配置了原生接口`);
      }
      logger().log(`调用原生接口 ${channel} `, text);
    } catch (error) {
      logger().error('sendMsgToNative error:', error);
    }
  }

  setStorage(gameId: string, key: string, value: unknown): void {
    this.sendGameEvent(EWebGameEvent.PL_SetStorage, { gameId, key, value });
  }

  getStorage(gameId: string, key: string): void {
    this.sendGameEvent(EWebGameEvent.PL_GetStorage, { gameId, key });
  }

  sendDataStatics(key: string, value: unknown = {}): void {
    this.sendGameEvent(EWebGameEvent.PL_DataStatics, { key, value });
  }

  sendQzGardenDataStatics(key: string, value: unknown = {}): void {
    this.sendGameEvent(EWebGameEvent.QZ_GARDEN_DATA_STATICS, { key, value });
  }

  sendQzGardenApmStatics(key: string, value: unknown = {}): void {
    this.sendGameEvent(EWebGameEvent.QZ_GARDEN_APM_STATICS, { key, value });
  }

  /** Where every message of the host comes in. The back key wraps this method to see them first. */
  onNativeMsg(message: unknown): void {
    const { type, data = null } = asRecord(message) as Partial<BridgeMessage>;
    const needed = program.profile.hostMessageNeeds;
    try {
      if (!(needed === 'type' ? type : data)) {
        logger().error(MISSING[needed], messageForLog(message), 'type:', type);
        return;
      }
      const payload = parsed(data);
      const shown = payloadForLog(type, payload);
      if (shown !== undefined) {
        if (program.DEBUG) logger().log('onNativeMsg :', messageForLog(message));
        console.log('[NativeWebBridge][Native->Vantor]', type, shown);
      }
      program.getInstance(EventManager).emit(type as string, payload);
    } catch (error) {
      logger().error('onNativeMsg error:', messageForLog(message), 'type:', type, 'error:', error);
    }
  }

  /** Starts listening where the host's messages don't come through the page. */
  initNativeBridge(): void {
    this._stopListening ??= program.profile.transport.listen?.((text) => {
      let message: unknown;
      try {
        message = JSON.parse(text);
      } catch (error) {
        logger().error('NativeToVantor parse error:', messageForLog(text), error);
        return;
      }
      this.onNativeMsg(message);
    });
  }

  clear(): void {
    this._stopListening?.();
    this._stopListening = undefined;
  }
}

/** Removes the former program's bridge from the page. */
eachProgram(() => {
  if (!(hostPage.nativeWebBridge instanceof NativeWebBridge)) return;
  hostPage.nativeWebBridge.clear();
  hostPage.nativeWebBridge = undefined;
});
