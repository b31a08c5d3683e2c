import type { GardenRewardItem } from './GardenTaskTypes';

const NAMES = new Map([
  ['flower_coin', '花朵币'],
  ['flower', '花朵'],
  ['fragment', '碎片'],
  ['seed_unlocked', '种子'],
  ['prop', '道具'],
]);

/** What a reward is called; the server may leave that to us. */
export const rewardName = ({ name, type }: GardenRewardItem) => name ?? NAMES.get(type) ?? '奖励';

/** "+30花朵币 解锁种子" */
export function describeRewards(rewards: readonly GardenRewardItem[]): string {
  return rewards.map(describeReward).join(' ');
}

function describeReward({ type, count }: GardenRewardItem): string {
  if (type === 'seed_unlocked') return '解锁种子';
  const name = NAMES.get(type);
  if (name) return `+${count}${name}`;
  return count > 0 ? `+${count}` : '奖励';
}
