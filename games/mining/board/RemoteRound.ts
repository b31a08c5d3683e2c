/*
 * Plays the server's round on the stage by sampling the session frame by frame. A frame first
 * settles the returns whose hooks have come home, then takes the new effects, shows the sampled
 * view and plays the effects on top of it. The end is held back until the hooks are up and the
 * gains have gone, and the listener then hears of it once until the next start. A signature of the
 * map spares the ores from being laid out anew while the same ones are there.
 */
import type { MiningRemoteSession } from '#games/mining/core/MiningRemoteSession';
import type { MiningRoundFx, MiningRoundView } from '#games/mining/core/MiningRoundView';
import { buildMiningPlayerResults } from '#games/mining/match/MiningPlayerResults';
import type { BoardRound, RoundListener } from './BoardRound';
import type { BoardStage } from './BoardStage';
import { type MiningRoundResult, sumOf } from './MiningRoundResult';
import { remotePlacements } from './ore/orePlacements';
import { RemoteHooks } from './RemoteHooks';

/** By slot; null until the server's map is known. */
export const coinsOf = (view: MiningRoundView): number[] | null =>
  view.mapRevision > 0 ? view.totals.map(({ coin }) => coin) : null;

/** Shows a round that the server plays. It decides nothing: each frame it samples the mirror and plays its effects. */
export class RemoteRound implements BoardRound {
  private readonly _hooks: RemoteHooks;
  private _presentationRevision: number;
  /** Stands for the map on the board; empty to have it laid out anew. */
  private _oreSignature = '';
  private _tickSeconds = -1;
  private _isEndPending = false;
  private _hasEnded = false;
  private _badOreWarned = false;

  constructor(
    readonly session: MiningRemoteSession,
    private readonly _stage: BoardStage,
    private readonly _listener: RoundListener,
  ) {
    this._hooks = new RemoteHooks(session, _stage);
    this._presentationRevision = session.presentationRevision;
    session.setClock(() => performance.now());
  }

  start(seconds: number): void {
    this._hasEnded = false;
    this._oreSignature = '';
    this._tickSeconds = -1;
    const view = this.session.sample();
    this._showCoins(view);
    this._syncOres(view, []);
    // This is only the first figure on the display, and at least 1: 0.5 shows 1, and 90.7 shows
    // 90. The later ticks come from the view's remaining time.
    if (seconds > 0) this._stage.hud.show({ secondsLeft: Math.max(1, Math.floor(seconds)) });
  }

  update(): void {
    const { session } = this;
    if (session.recoveringPage || this._hasEnded) return;
    if (session.presentationRevision !== this._presentationRevision) {
      this._presentationRevision = session.presentationRevision;
      this.dropPending();
      this._stage.calm();
      // An ore that a claw has just let go of belongs back in its place.
      this._oreSignature = '';
    }
    this._hooks.completeArrived();
    // While the end waits, no more effects are taken and no view is shown.
    if (this._isEndPending) {
      this._end();
      return;
    }
    const effects = session.takeFx();
    const view = session.sample();
    this._show(view, effects.flatMap(oreKeysOf));
    for (const fx of effects) this._play(fx, view);
    if (view.phase === 'ended') this._end();
  }

  tap(): void {
    const refusal = this._refusal();
    const hasFired = !refusal && this.session.fire();
    // The hook leaves in this very frame.
    if (hasFired) this._hooks.follow(this.session.sample());
    this._stage.hud.tip(refusal ?? (hasFired ? '出钩！' : '出钩没发出去，正在重连…'));
  }

  /** The clock is the server's. */
  stopClock(): void {}

  dropPending(): void {
    this._hooks.dropPending();
    this._isEndPending = false;
  }

  result(): MiningRoundResult {
    const players = buildMiningPlayerResults(this.session.settlement());
    const own = this.session.spectator ? undefined : players[this.session.mySlot];
    // A spectator, or a player whose slot has no result, gets both players' sums: coins of 120 and
    // 80 give 200.
    const counted = own ? [own] : players;
    return {
      ores: counted.flatMap(({ ores }) => ores),
      coin: sumOf(counted, 'coin'),
      silver: sumOf(counted, 'silver'),
      players,
      spectator: !own,
    };
  }

  private _refusal(): string | null {
    const { phase, mySlot, controllable, myHookIdle } = this.session;
    if (phase !== 'playing') return '本局已结束';
    if (mySlot < 0) return '观战中：只有 2、3 号麦可以Velkaro';
    if (!controllable) return '现在还不能出钩…';
    if (!myHookIdle) return '你的钩子还在忙…';
    // The server's hook may be idle while the one on screen is still coming up; a shot has to wait
    // for both.
    return this._stage.hooks[mySlot]?.remoteReturning ? '正在收钩…' : null;
  }

  /** `caughtNow` are the ores that this frame's effects still need. */
  private _show(view: MiningRoundView, caughtNow: readonly string[]): void {
    this._showCoins(view);
    // This goes before the ores, since it starts the catch-ups from which lateCargo is read.
    this._hooks.follow(view);
    this._syncOres(view, caughtNow);
    // Rounded up, so 59001 ms is 60, and 0 comes only when the time is gone. A second is reported
    // once, when it changes.
    const seconds = Math.ceil(view.remainingMs / 1000);
    if (view.deadlineMs <= 0 || seconds === this._tickSeconds) return;
    this._tickSeconds = seconds;
    this._listener.tick(seconds);
  }

  private _showCoins(view: MiningRoundView): void {
    this._stage.setBadges(view.totals.map(({ coin }) => coin));
    this._stage.hud.show({ score: view.myCoin, isWatching: !view.controllable });
    this._listener.coins(coinsOf(view));
  }

  private _syncOres(view: MiningRoundView, caughtNow: readonly string[]): void {
    const band = this._stage.layout.fieldBand;
    const ores = [...view.ores, ...view.carriedOres];
    // The ids are sorted and carried ores are counted in, so an ore that moves from the field into
    // a claw changes nothing. One that leaves the view does, and so does a new map revision or a
    // different band.
    const signature = `${view.mapRevision}:${Object.values(band)}:${ores.map(({ oreId }) => oreId).sort()}`;
    if (signature === this._oreSignature) return;
    this._oreSignature = signature;
    const placements = remotePlacements(ores, band);
    const carried = view.carriedOres.map(({ oreId }) => oreId);
    this._stage.ores.sync(placements, [...carried, ...caughtNow, ...this._hooks.lateCargo]);

    const skipped = ores.length - placements.length;
    if (skipped === 0 || this._badOreWarned) return;
    this._badOreWarned = true;
    console.warn(
      `[MiningGameBoard] 跳过 ${skipped} 颗缺 center 的矿（检查服务端 available_ores 的 center 字段）`,
    );
  }

  private _play(fx: MiningRoundFx, view: MiningRoundView): void {
    if (fx.type === 'caught') this._hooks.showCaught(fx, view);
    else if (fx.type === 'returned') this._hooks.showReturned(fx, view);
    else if (fx.type === 'refreshed') {
      // This frame's ores have already been synced, so the emptied signature takes effect in the
      // next frame.
      this._oreSignature = '';
      this._stage.hud.tip(`矿区刷新 · 新图 ${fx.added} 颗`);
    }
  }

  /** Waits, frame by frame, until the hooks are back and the last gain has been seen. */
  private _end(): void {
    // This runs again in each frame of the wait; a hook that is already catching up keeps its
    // speed.
    this._hooks.callAllBack();
    this._isEndPending = this._hooks.isCatchingUp || this._stage.isShowingGains;
    if (this._isEndPending) return;
    // Set before the listener hears of the end, so that a start from within that call can clear it
    // again.
    this._hasEnded = true;
    this._listener.tick(0);
    this._listener.ended('cleared');
  }
}

function oreKeysOf(fx: MiningRoundFx): string[] {
  if (fx.type === 'caught') return [fx.oreId];
  return fx.type === 'returned' && fx.harvest ? [fx.harvest.oreId] : [];
}
