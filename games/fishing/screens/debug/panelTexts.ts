/*
 * Turns the model into the panel's three texts without changing anything; the keys must be names
 * of labels in `playPanelSpec`, since the panel writes each text to the node of that name.
 */
import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase } from '#games/fishing/core/FishingPhase';

/**
 * In these phases the `Hp` label tells of the fish; in all others it tells who is ready.
 */
const WITH_FISH = [FishingPhase.WaitBite, FishingPhase.Reel, FishingPhase.FishResult];

const tick = (isReady: boolean) => (isReady ? '✓' : '·');

/** What the play panel's labels read, by their names. */
export function panelTexts(model: FishingModel): Record<'Title' | 'Status' | 'Hp', string> {
  const { phase, roundFishCoin, lastDamage } = model;
  // Damage of zero is left out, like a missing one.
  const damage = lastDamage ? `  上次伤害 ${lastDamage}` : '';
  return {
    Title:
      phase === FishingPhase.Settle
        ? `结算 · 鱼币 ${roundFishCoin} · ${model.catchList.length}条`
        : 'Pellumar',
    Status: `阶段: ${phase} | 剩余 ${model.gameRemainSec}s | 本场鱼币 ${roundFishCoin}\n${model.statusText}`,
    Hp: WITH_FISH.includes(phase)
      ? `${model.fishName || '鱼'} HP ${model.hp}/${model.hpMax}${damage}`
      : `准备 2:${tick(model.ready2)}  3:${tick(model.ready3)}  塘:${model.pondId}`,
  };
}
