/*
 * Keeps one current WebSocket, turns messages into packets, and passes what arrives to the bus.
 * Handlers carry the socket they were made for, because events of a replaced connection may still
 * come; comparing it with `_socket` tells the late ones apart. A lost line leads from `_onClose`
 * to `_retryConnect`, whose timer then drives the further attempts, while a wanted close passes
 * through `close` and starts none.
 */
import type { Message } from 'protobufjs';
import { EventManager } from '#framework/core/EventManager';
import { LoggerManager } from '#framework/core/LoggerManager';
import { EEventEnum } from '#framework/core/legacy/EEventEnum';
import { program } from '#framework/core/program';
import { decodePacket, encodePacket, msgName, type Packet } from './Packet';

const logger = () => program.getInstance(LoggerManager);
const bus = () => program.getInstance(EventManager);

/**
 * A binary WebSocket to a game server that reconnects by itself, `GFM.SocketMgr`. Each packet's message is emitted
 * on the bus, still encoded, under its number.
 */
export class WebSocketManager {
  private _socket: WebSocket | null = null;
  private _url = '';
  private readonly _maxReconnectCount = 5;
  /** Seconds between attempts. */
  private readonly _maxReconnectTime = 5;
  /**
   * Reset by an open or by `reconnect`, but not by `connect`, which goes on with what is left of
   * the budget.
   */
  private _reconnectCount = 0;
  /**
   * While true, the timer alone starts the next attempt, and the loss has already been announced.
   */
  private _retrying = false;
  private _timeIns: ReturnType<typeof setTimeout> | undefined;
  /** The manual-close mark is kept by connection, since a close event may come after the next one has opened. */
  private readonly _manuallyClosed = new WeakSet<WebSocket>();
  /**
   * Zero until the first packet; kept when the line closes.
   */
  private _serverTimeStamp = 0;

  /** When the server built the last packet that came. */
  get serverTimeStamp(): number {
    return this._serverTimeStamp;
  }

  async setup(): Promise<void> {}

  connect(url?: string): void {
    if (url) this._url = url;
    this.close();
    this._open();
  }

  /** Connects with a full budget of attempts. */
  reconnect(): void {
    this._reconnectCount = 0;
    this.connect();
  }

  isConnected(): boolean {
    return this._socket !== null && this._socket.readyState === WebSocket.OPEN;
  }

  close(): void {
    // An attempt during retrying is not marked, or its end would announce the same loss a second
    // time.
    if (this._socket && !this._retrying) this._manuallyClosed.add(this._socket);
    // A timer left running would open a new connection after the close.
    this._stopRetrying();
    this._drop();
  }

  send(message: Message, msgNo: number, _unused?: boolean): void {
    if (!this._checkConnected()) return;
    const name = msgName(msgNo);
    if (name !== 'MsgNo_TambrelHeartBeatC2S')
      logger().log(`socket send message:${name}`, JSON.stringify(message));
    this._socket?.send(encodePacket(message, msgNo));
  }

  private _checkConnected(socket = this._socket): boolean {
    const isConnected = socket === this._socket && this.isConnected();
    if (!isConnected) logger().error('socket is not connected');
    return isConnected;
  }

  private _open(): void {
    const socket = new WebSocket(this._url);
    this._socket = socket;
    // `decodePacket` accepts nothing but an `ArrayBuffer`.
    socket.binaryType = 'arraybuffer';
    socket.onopen = () => this._onOpen();
    socket.onmessage = ({ data }) => this._onMessage(socket, data);
    socket.onerror = () => this._onError(socket);
    socket.onclose = ({ reason }) => this._onClose(socket, reason);
  }

  private _drop(): void {
    const socket = this._socket;
    // Emptied first, so that the close event finds the socket no longer current and starts no
    // retry.
    this._socket = null;
    try {
      socket?.close();
    } catch (error) {
      logger().error(`error while closing webSocket ${error}`);
    }
  }

  private _onOpen(): void {
    logger().log('socket open');
    this._stopRetrying();
    this._reconnectCount = 0;
    bus().emit(EEventEnum.SOCKET_OPEN);
  }

  private _onMessage(socket: WebSocket, frame: unknown): void {
    if (!this._checkConnected(socket)) return;
    let packet: Packet;
    try {
      packet = decodePacket(frame);
    } catch (error) {
      logger().error('socket message is malformed:', error);
      return;
    }
    const name = msgName(packet.msg_no);
    if (name !== 'MsgNo_TambrelHeartBeatS2C') logger().log(`socket receive message:${name}`);
    // Set before the emit, so a listener already reads the time of its own packet.
    this._serverTimeStamp = packet.unix_milli;
    bus().emit(String(packet.msg_no), packet.data);
  }

  private _onError(socket: WebSocket): void {
    if (socket !== this._socket) return;
    logger().error('socket error');
    bus().emit(EEventEnum.SOCKET_ERROR);
  }

  private _onClose(socket: WebSocket, reason: string): void {
    logger().log(`socket close, reason = ${reason}`);
    if (socket !== this._socket) {
      // Once a successor is open, the news would stop its heartbeat.
      if (this._manuallyClosed.has(socket) && !this.isConnected()) bus().emit(EEventEnum.SOCKET_CLOSE);
      return;
    }
    // Emptied before the emit, so that the check below sees a connection that a listener has
    // opened.
    this._socket = null;
    // A refused attempt ends here; otherwise the next would follow at once instead of after five
    // seconds.
    if (this._retrying) return;
    bus().emit(EEventEnum.SOCKET_CLOSE);
    // A listener may have connected already.
    if (!this._socket) this._retryConnect();
  }

  private _retryConnect(): void {
    if (this._reconnectCount >= this._maxReconnectCount) {
      bus().emit(EEventEnum.SOCKET_FAIL);
      return;
    }
    this._retrying = true;
    this._reconnectCount += 1;
    // An attempt that is still connecting after its five seconds is given up for the next.
    this._drop();
    this._open();
    // The first attempt follows the loss at once, so five start at 0, 5, 10, 15 and 20 seconds,
    // and `SOCKET_FAIL` comes at 25.
    this._timeIns = setTimeout(() => {
      logger().log('socket retryConnect');
      this._retryConnect();
    }, this._maxReconnectTime * 1000);
  }

  private _stopRetrying(): void {
    clearTimeout(this._timeIns);
    this._retrying = false;
  }
}
