import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { FishingFishResult } from '#games/fishing/screens/catch/FishingFishResult';

const RARE = { mode: 'rare', rareLevel: 'SSS', fishCoin: 3900, silverReward: 1700, catchSec: 12 } as const;

/** A catch card with one of its effects: "rare_" and a level, "rare_window", "high_level" or "low_level". */
export async function showDebugSpine(name: string): Promise<void> {
  if (name.startsWith('rare_')) {
    const rareLevel = name === 'rare_window' ? 'SSS' : name.slice('rare_'.length);
    await FishingFishResult.show({ ...RARE, rareLevel, fishName: `Mock 稀有${rareLevel}` });
    return;
  }
  const isHigh = name === 'high_level';
  const fishName = isHigh ? 'Mock 高阶' : 'Mock 低阶';
  const card = await FishingFishResult.show({ mode: 'normal', fishName, fishCoin: 880, catchSec: 8 });
  await card?.playEffect(isHigh ? FishingUiPaths.spineHighLevel : FishingUiPaths.spineLowLevel, name);
}

/** A catch card whose fish comes late, as on a slow line. */
export async function showDebugDelayedFish(): Promise<void> {
  const card = await FishingFishResult.show({ ...RARE, fishName: 'Mock 延迟鱼图' });
  card?.after(3, () => card.showFish('', FishingUiPaths.fishResultSampleFish));
}
