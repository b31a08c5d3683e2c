/*
 * Drives a red packet listener through a one-minute countdown without the host. An action, save a
 * `resume` while already running, stops the ticker and sends its state; `run` and `resume` then
 * start a new ticker, which reports progress ten times a second until the full count returns it to
 * idle.
 */
import type { Component } from '#engine/scene/Component';
import type { RedPacketListener } from '#games/restaurant/host/HostSignals';

export type RedPacketMockAction = 'idle' | 'run' | 'pause' | 'resume' | 'hide';

const TOTAL_SEC = 60;
const TICK_SEC = 0.1;
const TICKS = TOTAL_SEC / TICK_SEC;

/** Plays the host's part in the red packet's countdown. The ticker ends with its owner. */
export class RedPacketMock {
  private readonly _owner: Component;
  private readonly _applySync: RedPacketListener;
  private _ticks = 0;
  private _stopTicker: (() => void) | null = null;

  constructor(owner: Component, applySync: RedPacketListener) {
    this._owner = owner;
    this._applySync = applySync;
  }

  mockRedPacket(action: RedPacketMockAction): void {
    if (action === 'resume' && this._stopTicker) return;
    this._stopTicker?.();
    this._stopTicker = null;
    // Pausing keeps the count, so that `resume` goes on from it; the other actions start again at
    // zero.
    if (action !== 'pause' && action !== 'resume') this._ticks = 0;
    this._send({ idle: 'idle', run: 'running', pause: 'pause', resume: 'resume', hide: 'hidden' }[action]);
    if (action === 'run' || action === 'resume')
      this._stopTicker = this._owner.every(TICK_SEC, () => this._tick());
  }

  private _tick(): void {
    this._ticks++;
    this._send('running');
    if (this._ticks >= TICKS) this.mockRedPacket('idle');
  }

  private _send(action: string): void {
    // Progress runs from 0 to 360: 150 of the 600 ticks give 90.
    this._applySync({ action, progress: (360 * this._ticks) / TICKS, totalSec: TOTAL_SEC });
  }
}
