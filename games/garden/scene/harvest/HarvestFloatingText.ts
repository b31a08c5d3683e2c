import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import type { GardenLevelUpReward } from '#games/garden/data/records/GardenLevelUpInfo';

const words = new Map<string, (reward: GardenLevelUpReward) => string>([
  ['flower', ({ count = 0 }) => `+${count} 朵花`],
  ['flower_coin', ({ amount = 0 }) => `+${amount} 花朵币`],
  ['fragment', ({ count = 0 }) => `+${count} 碎片`],
  ['prop', ({ count = 0 }) => `+${count} 道具`],
  ['seed_unlocked', () => '新解锁花种'],
]);

/** Says in one rising line what was gained, for rewards that have no place to fly to. Nothing plays it. */
export class HarvestFloatingText {
  static play(rewards: readonly GardenLevelUpReward[], anchor: Node | null): void {
    const text = rewards.flatMap((reward) => words.get(reward.type)?.(reward) ?? []).join(' ');
    if (!text || !anchor?.parent) return;
    const { x, y } = anchor;
    const label = { text, fontSize: 24, lineHeight: 28, color: '#ffdc50' };
    const line = anchor.parent.addChild(build({ name: 'HarvestFloatingText', x, y, label }));
    const rise = line
      .addComponent(Component)
      .tween(line)
      .to(1.5, { y: y + 120, opacity: 0 });
    void rise.call(() => line.destroy()).run();
  }
}
