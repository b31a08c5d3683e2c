import type { Component } from '#engine/scene/Component';
import { secondsUntil, serverNow } from '#framework/core/serverClock';

/** Counts the viewer's order down once a second. It ends with its host. */
export class OrderStatusCountdown {
  private readonly _host: Component;
  private readonly _show: (seconds: number) => void;
  private _endMs = 0;
  private _stopTick: (() => void) | null = null;

  constructor(host: Component, show: (seconds: number) => void) {
    this._host = host;
    this._show = show;
  }

  /** `atMs` is the server's time at which so many seconds were left. */
  syncRemainSec(seconds: number, atMs = serverNow()): void {
    this._endMs = atMs + seconds * 1000;
    this._stopTick ??= this._host.every(1, () => this._tick());
    this._tick();
  }

  pauseAt(seconds: number): void {
    this.stop();
    this._show(seconds);
  }

  stop(): void {
    this._stopTick?.();
    this._stopTick = null;
  }

  private _tick(): void {
    this._show(secondsUntil(this._endMs));
  }
}
