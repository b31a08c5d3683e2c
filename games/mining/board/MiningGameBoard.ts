import { Component } from '#engine/scene/Component';
import type { MiningRemoteSession } from '#games/mining/core/MiningRemoteSession';
import type { MiningRoundView } from '#games/mining/core/MiningRoundView';
import type { MiningRoundResult } from './MiningRoundResult';

/** The mining stage: two miners, their hooks and a field of ores. */
export class MiningGameBoard extends Component {
  onRoundTimeout: (() => void) | null = null;
  onRoundCleared: (() => void) | null = null;
  onRoundTick: ((secondsLeft: number) => void) | null = null;
  onRoundCoins: ((sum: number | null) => void) | null = null;

  async startRound(_seconds: number): Promise<void> {}
  stopRoundTimer(): void {}
  clearOres(): void {}
  getRoundResult(): MiningRoundResult {
    return { ores: [], coin: 0, silver: 0, players: [], spectator: true };
  }
  setChallengeTier(_name: string): void {}
  setRoundVisible(visible: boolean): void {
    this.node.active = visible;
  }
  setRemoteSession(_session: MiningRemoteSession | null): void {}
  syncRoundCoins(_view: MiningRoundView): void {}
  setEmbeddedViewport(): void {}
  refreshViewport(): void {}
}
