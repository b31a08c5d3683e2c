import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { MiningRemoteSession } from '#games/mining/core/MiningRemoteSession';
import type { MiningRoundView } from '#games/mining/core/MiningRoundView';
import { MINE_SITE_NAMES } from '#games/mining/match/MiningOreConfig';
import { dataCenter } from '#games/mining/models';
import { MIC_EVENT } from '#games/mining/room/mic/MicModel';
import { PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import type { BoardRound, RoundListener } from './BoardRound';
import { BoardStage } from './BoardStage';
import { LocalRound } from './LocalRound';
import type { MiningRoundResult } from './MiningRoundResult';
import { minerAppearanceForSex } from './miner/minerAppearance';
import { coinsOf, RemoteRound } from './RemoteRound';

/**
 * The mining stage: two miners, their hooks and a field of ores. With a remote session it shows the server's round,
 * without one it plays a round by itself.
 */
export class MiningGameBoard extends Component {
  /** A local round's time is up. Like `onRoundCleared`, it is unset when it is called. */
  onRoundTimeout: (() => void) | null = null;
  /** A local round's field is empty, or the server's round has ended. */
  onRoundCleared: (() => void) | null = null;
  onRoundTick: ((secondsLeft: number) => void) | null = null;
  /** Both players' coins together; null while they aren't known. */
  onRoundCoins: ((sum: number | null) => void) | null = null;

  private _made: { stage: BoardStage; local: LocalRound } | null = null;
  private _remote: RemoteRound | null = null;
  private _stopWatchingSeats: (() => void) | null = null;

  private readonly _listener: RoundListener = {
    tick: (secondsLeft) => {
      this._stage.hud.show({ secondsLeft });
      this.onRoundTick?.(secondsLeft);
    },
    coins: (coins) => this.onRoundCoins?.(coins && totalOf(coins)),
    ended: (how) => {
      const name = how === 'timeout' ? 'onRoundTimeout' : 'onRoundCleared';
      const callback = this[name];
      this[name] = null;
      callback?.();
    },
  };

  /** Before the hooks, which move on from the poses that the board gives them. */
  override get executionOrder(): number {
    return -1;
  }

  /** Made on first use, since the room sets the board up while it is hidden and so not yet loaded. */
  private get _parts(): { stage: BoardStage; local: LocalRound } {
    if (!this._made) {
      const stage = new BoardStage(this.node);
      this._made = { stage, local: new LocalRound(this, stage, this._listener) };
      this.atEnd(() => stage.destroy());
    }
    return this._made;
  }

  private get _stage(): BoardStage {
    return this._parts.stage;
  }

  private get _round(): BoardRound {
    return this._remote ?? this._parts.local;
  }

  override onLoad(): void {
    this.listen(this.node, 'touch-start', () => this._round.tap());
    this.listen(Game.running.screen, 'resize', this.refreshViewport);
  }

  override onEnable(): void {
    this.refreshViewport();
    // Anew each time, since the models may have been replaced.
    this._stopWatchingSeats = this.listen(dataCenter().mic, MIC_EVENT, this._dressMiners);
    this._dressMiners();
  }

  override update(): void {
    this._round.update();
  }

  override onDisable(): void {
    this._stopWatchingSeats?.();
    this._stage.clearGains();
    this._stage.showMiners(false);
  }

  /** Does nothing while the board is hidden. With seconds of 0 or less the ores are placed, but no clock runs. */
  async startRound(seconds: number): Promise<void> {
    if (!this.node.activeInHierarchy) return;
    this.stopRoundTimer();
    this.clearOres();
    this._round.start(seconds);
  }

  stopRoundTimer(): void {
    this._round.stopClock();
    this._stage.hud.show({ secondsLeft: null });
  }

  /** Also takes the hooks in, or one that is out would bring its ore into the next round. */
  clearOres(): void {
    this._round.dropPending();
    this._stage.calm();
    this._stage.ores.clear();
  }

  getRoundResult(): MiningRoundResult {
    return this._round.result();
  }

  /** The name of a mine site also chooses the ores of the next local round. */
  setChallengeTier(name: string): void {
    const site = (MINE_SITE_NAMES as readonly string[]).indexOf(name);
    if (site >= 0) this._parts.local.site = site;
    this._stage.hud.show({ tierName: name });
  }

  setRoundVisible(visible: boolean): void {
    this.node.active = visible;
  }

  setRemoteSession(session: MiningRemoteSession | null): void {
    if (session === (this._remote?.session ?? null)) return;
    const stage = this._stage;
    this.stopRoundTimer();
    this._round.dropPending();
    stage.calm();
    this._remote = session && new RemoteRound(session, stage, this._listener);
    stage.layout.isRemote = session !== null;
    stage.hud.show({ isWatching: session?.controllable === false });
    this.refreshViewport();
  }

  syncRoundCoins(view: MiningRoundView): void {
    this._listener.coins(coinsOf(view));
  }

  setEmbeddedViewport(): void {
    this._stage.layout.isEmbedded = true;
    this.refreshViewport();
  }

  refreshViewport(): void {
    const { layout, hud } = this._stage;
    layout.apply();
    hud.layOut(layout.isEmbedded);
  }

  private _dressMiners(): void {
    const { mic } = dataCenter();
    for (const [slot, miner] of this._stage.miners.entries())
      void miner.setAppearance(minerAppearanceForSex(mic.occupantAt(PLAYER_SEATS[slot]!)?.sex));
  }
}

/** Null if a server's figures are no counts. */
function totalOf(coins: readonly number[]): number | null {
  const sum = coins.reduce((total, coin) => total + coin, 0);
  return [...coins, sum].every((coin) => Number.isSafeInteger(coin) && coin >= 0) ? sum : null;
}
