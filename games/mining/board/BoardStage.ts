import type { Point } from '#engine/scene/geometry';
import { Node } from '#engine/scene/Node';
import { componentIn } from '#framework/ui/componentIn';
import { MiningSfx } from '#games/mining/sound/MiningSfx';
import { BoardHud } from './BoardHud';
import { BoardLayout } from './BoardLayout';
import type { HookController } from './hook/HookController';
import { MinerUnit } from './miner/MinerUnit';
import { OreSpawner } from './ore/OreSpawner';
import { MiningHarvestBadge } from './reward/MiningHarvestBadge';
import { MiningRewardFx } from './reward/MiningRewardFx';

/** What stands on the board, whoever plays the round. Lists are in the order of the slots: left, right. */
export class BoardStage {
  readonly miners: readonly MinerUnit[];
  readonly hooks: readonly HookController[];
  readonly ores: OreSpawner;
  readonly layout: BoardLayout;
  readonly hud: BoardHud;
  private _rewardFx: MiningRewardFx | null = null;

  constructor(private readonly _board: Node) {
    this.miners = ['Miner_L', 'Miner_R'].map((name) => componentIn(_board, name, MinerUnit));
    this.hooks = this.miners.map(({ hook }) => hook);
    this.ores = new OreSpawner(_board.child('OreLayer')!);
    this.layout = new BoardLayout(_board, this.miners);
    this.hud = new BoardHud(_board);
  }

  /** A round doesn't end before its last gain has been seen. */
  get isShowingGains(): boolean {
    return this._rewardFx?.busy ?? false;
  }

  showMiners(visible: boolean): void {
    for (const { node } of this.miners) node.active = visible;
  }

  setBadges(coins: readonly number[]): void {
    for (const [slot, { node }] of this.miners.entries())
      componentIn(node, 'HarvestBadge', MiningHarvestBadge).setCoin(coins[slot] ?? 0);
  }

  /** Coins fly from a point of world space to the slot's badge. */
  showGain(slot: number, from: Point, gain: { coin: number; silver: number; rare: boolean }): void {
    MiningSfx.instance.play('coin', 0.9);
    const target = this.miners[slot]!.node.child('HarvestBadge/Value')!.toWorld();
    if (!this._rewardFx?.isValid) {
      const parent = this.layout.room ?? this._board;
      this._rewardFx = parent.addChild(new Node('MiningRewardFx')).addComponent(MiningRewardFx);
    }
    this._rewardFx.play(gain.coin, from, target, gain.rare);
    this._rewardFx.playSilver(gain.silver, from);
  }

  clearGains(): void {
    this._rewardFx?.clear();
  }

  /** Ends all that is under way: gains vanish, and the hooks hang at rest. */
  calm(): void {
    this.clearGains();
    for (const hook of this.hooks) hook.reset();
  }

  /** Destroys what may stand outside the board's own node. */
  destroy(): void {
    this._rewardFx?.node.destroy();
    for (const { node } of this.miners) node.destroy();
  }
}
