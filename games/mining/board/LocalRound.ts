/*
 * Runs a mining round on this device: taps fire hooks, catches are recorded by slot, and badges,
 * score and final result are all computed from that one record. Timers count down and look for a
 * cleared field. Running out of time only sets a flag, which `update` reports once the gains have
 * been shown, so `update` must keep being called. Before another `start`, `stopClock` and
 * `dropPending` end what the last round left behind.
 */
import type { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import { shouldEndMiningRound } from '#games/mining/match/MiningRoundRule';
import type { CaughtOre } from '#games/mining/match/MiningSettleTypes';
import { ORE_DISPLAY_NAME, RARE_ORE_KINDS } from '#games/mining/match/miningSettleTexts';
import type { BoardRound, RoundListener } from './BoardRound';
import type { BoardStage } from './BoardStage';
import { type MiningRoundResult, sumOf } from './MiningRoundResult';
import type { OreItem } from './ore/OreItem';
import { localPlacements } from './ore/orePlacements';

const CLEAR_CHECK_SECONDS = 0.25;

/** A round without a server: one player works both hooks, until the time is up or the field is cleared. */
export class LocalRound implements BoardRound {
  /** The mine site of the next map. */
  site = 0;

  /**
   * In the order of catching, for both hooks together.
   */
  private _catches: { slot: number; ore: CaughtOre }[] = [];
  private _mapPlaced = false;
  private _isTimeUp = false;
  private _nextSlot = 0;
  private _timers: (() => void)[] = [];

  /** The timers run for `_owner`. */
  constructor(
    private readonly _owner: Component,
    private readonly _stage: BoardStage,
    private readonly _listener: RoundListener,
  ) {
    for (const [slot, hook] of _stage.hooks.entries()) {
      hook.bindOres(() => _stage.ores.aliveItems);
      hook.onCatch((ore, _value, from) => this._onCatch(slot, ore, from));
    }
  }

  /**
   * The catches are emptied before the coins are shown, so the badges begin at 0. Part seconds are
   * dropped, but a clock runs for at least 1: 90.7 becomes 90 and 0.5 becomes 1. Without a clock
   * there is no check for a cleared field either.
   */
  start(seconds: number): void {
    const { ores, layout } = this._stage;
    this._catches = [];
    this._showCoins();
    ores.sync(localPlacements(layout.fieldBand, this.site));
    this._mapPlaced = ores.count > 0;
    if (seconds > 0) this._startClock(Math.max(1, Math.floor(seconds)));
  }

  update(): void {
    if (!this._isTimeUp || this._stage.isShowingGains) return;
    this._isTimeUp = false;
    this._listener.ended('timeout');
  }

  /** Taps take turns between the hooks that are idle. */
  tap(): void {
    // If it is slot 0's turn but that hook is busy, slot 1 fires and the turn stays with 0. With
    // both busy the turn doesn't change.
    const { hooks, hud } = this._stage;
    const slot = [this._nextSlot, 1 - this._nextSlot].find((at) => !hooks[at]!.busy);
    if (slot === undefined) {
      hud.tip('两只钩都在忙…');
      return;
    }
    this._nextSlot = 1 - slot;
    hooks[slot]!.fire();
    hud.tip('出钩！');
  }

  stopClock(): void {
    // `splice` empties the list, so stopping twice does no harm.
    for (const stop of this._timers.splice(0)) stop();
  }

  dropPending(): void {
    this._isTimeUp = false;
  }

  result(): MiningRoundResult {
    const tally = (ores: CaughtOre[]) => ({ ores, coin: sumOf(ores, 'coin'), silver: sumOf(ores, 'silver') });
    const players = this._stage.hooks.map((_, slot) => {
      const ores = this._catches.filter((caught) => caught.slot === slot).map(({ ore }) => ore);
      return { memberId: '', ...tally(ores), count: ores.length };
    });
    return { ...tally(this._catches.map(({ ore }) => ore)), players, spectator: false };
  }

  /**
   * Needs a whole number of at least 1, since the end is found by reaching exactly 0. With 3 the
   * listener hears 3 at once, then 2, 1 and 0.
   */
  private _startClock(seconds: number): void {
    let left = seconds;
    this._timers = [
      this._owner.every(CLEAR_CHECK_SECONDS, () => this._endIfCleared()),
      this._owner.every(1, () => {
        if (--left === 0) {
          this.stopClock();
          this._isTimeUp = true;
        }
        this._listener.tick(left);
      }),
    ];
    this._listener.tick(left);
  }

  private _endIfCleared(): void {
    const { ores, hooks, isShowingGains } = this._stage;
    const progress = {
      mapPlaced: this._mapPlaced,
      aliveOres: ores.aliveItems.length,
      busyHooks: hooks.filter(({ busy }) => busy).length,
    };
    // The last ore may be gone while its coins still fly, so the check is repeated until they have
    // landed.
    if (isShowingGains || !shouldEndMiningRound(progress)) return;
    this.stopClock();
    this._listener.tick(0);
    this._listener.ended('cleared');
  }

  private _onCatch(slot: number, item: OreItem | null, from: Point): void {
    this._stage.hud.tipOnReturn(item?.coin ?? null);
    if (!item) return;
    const { key, kind, icon, coin, silver } = item;
    const rare = RARE_ORE_KINDS.has(kind);
    // `order` counts from 1 across both hooks, and `silver` is left out when there is none.
    const ore = { order: this._catches.length + 1, kind, name: ORE_DISPLAY_NAME[kind]!, icon, coin, rare };
    this._catches.push({ slot, ore: silver > 0 ? { ...ore, silver } : ore });
    this._showCoins();
    this._stage.ores.removeByKey(key);
    this._stage.showGain(slot, from, { coin, silver, rare });
  }

  /**
   * Catches of 50 on the left and 30 on the right give badges of 50 and 30 and a score of 80;
   * silver isn't part of the score.
   */
  private _showCoins(): void {
    const { coin, players } = this.result();
    const coins = players.map((player) => player.coin);
    this._stage.setBadges(coins);
    this._stage.hud.show({ score: coin });
    this._listener.coins(coins);
  }
}
