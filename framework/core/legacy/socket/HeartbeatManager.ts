/*
 * Sends a bound command at a fixed interval and times the answers, which arrive as events named
 * after the response command. A count of unanswered requests grows with each beat and falls to
 * zero with an answer; at the limit the socket is closed. `bindCommand` must come before `start`,
 * and a socket that closes stops the timer.
 */
import type { Message } from 'protobufjs';
import { EventManager } from '#framework/core/EventManager';
import { LoggerManager } from '#framework/core/LoggerManager';
import { EEventEnum } from '#framework/core/legacy/EEventEnum';
import { program } from '#framework/core/program';
import { WebSocketManager } from './WebSocketManager';

export interface HeartbeatCommand {
  /**
   * Called again for each beat, so a request can carry fresh values.
   */
  sendObj(): Message;
  sendCmd: number;
  responseCmd: number;
  onSend?(): void;
  onResponse?(data: unknown): void;
  /** The heartbeat has given the connection up. */
  onDisconnect?(): void;
}

/** So many requests in a row without an answer close the connection. */
const MAX_SENDCOUNT = 3;
const KEPT_LATENCIES = 10;

const warn = (text: string) => program.getInstance(LoggerManager).warn(text);

/** A periodic ping on the socket, `GFM.HeartBeatMgr`: measures round trips and closes a silent connection. */
export class HeartbeatManager {
  private _interval = 5000;
  private _command: HeartbeatCommand | null = null;
  private _timer: ReturnType<typeof setInterval> | undefined;
  private _lastSendTime = 0;
  /**
   * Oldest first and at most ten. Stopping keeps them, so the averages outlive a reconnection.
   */
  private _latency: number[] = [];
  private _sendCount = 0;

  /** In milliseconds; 0 before the first answer. */
  get averageLatency(): number {
    // Dividing by at least 1 avoids 0 / 0 while the list is empty. Latencies of 40 and 45 give
    // 42.5, rounded to 43.
    return Math.round(this._latency.reduce((sum, time) => sum + time, 0) / (this._latency.length || 1));
  }

  get currentLatency(): number {
    return this._latency.at(-1) ?? 0;
  }

  get isStart(): boolean {
    return this._timer !== undefined;
  }

  /** Binding again adds further subscriptions. */
  bindCommand(command: HeartbeatCommand): void {
    this._command = command;
    const bus = program.getInstance(EventManager);
    bus.on(String(command.responseCmd), this._onResponse, this);
    bus.on(EEventEnum.SOCKET_CLOSE, this.stop, this);
  }

  start(intervalMs = 5000): void {
    if (!this._command) {
      warn('HeartbeatManager: No command bound for heartbeat.');
      return;
    }
    this._interval = intervalMs;
    // Clears a running timer, so starting twice never leaves two beating, and resets the count.
    this.stop();
    // The timer comes first, so that the first beat can stop it.
    this._timer = setInterval(() => this._beat(), this._interval);
    this._beat();
  }

  stop(): void {
    this._sendCount = 0;
    clearInterval(this._timer);
    this._timer = undefined;
  }

  private _beat(): void {
    const command = this._command;
    const socket = program.getInstance(WebSocketManager);
    if (!command || !socket.isConnected()) {
      warn('HeartbeatManager: Socket not connected, stopping heartbeat.');
      this.stop();
      return;
    }
    const request = command.sendObj();
    this._lastSendTime = performance.now();
    socket.send(request, command.sendCmd);
    this._sendCount += 1;
    command.onSend?.();
    // At 5000 ms without answers, the beats at 0, 5 and 10 seconds bring the count to 3, and the
    // third closes the socket at once without waiting for its own answer.
    if (this._sendCount < MAX_SENDCOUNT) return;
    warn('HeartbeatManager: Maximum send count reached, stopping heartbeat.');
    if (socket.isConnected()) socket.close();
    this.stop();
    // Comes after `stop`, so a command that starts the heartbeat again from here isn't stopped
    // straight away.
    command.onDisconnect?.();
  }

  private _onResponse(data: unknown): void {
    this._latency = [...this._latency, Math.round(performance.now() - this._lastSendTime)].slice(
      -KEPT_LATENCIES,
    );
    // One answer forgives all requests still open, so only an unbroken silence reaches the limit.
    this._sendCount = 0;
    this._command?.onResponse?.(data);
  }
}
