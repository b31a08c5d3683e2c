import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import { FishingFishResult } from '#games/fishing/screens/catch/FishingFishResult';
import { FishingEscapeOverlay } from '#games/fishing/screens/escape/FishingEscapeOverlay';
import { FishingFishShadowHint } from '#games/fishing/screens/rare/FishingFishShadowHint';

const CARD_SECONDS = 3;

/**
 * Shows the rare fish's teaser, the catch card and the escape. Each occasion has a key, so that it shows once however
 * often the model is updated; the key is empty while there is nothing to show.
 */
export class RoundOverlays {
  private _rareVisualKey = '';
  private _catchCardKey = '';
  private _escapeFxKey = '';

  sync(model: FishingModel): void {
    const result = model.phase === FishingPhase.FishResult ? model.lastResult : '';
    this._syncTeaser(model);
    this._syncCatchCard(model, result === 'catch');
    this._syncEscape(model, result === 'escape');
  }

  closeAll(): void {
    FishingFishResult.hide();
    FishingEscapeOverlay.hide();
    FishingFishShadowHint.hide();
  }

  private _syncTeaser({ nextRare, phase, roundNo, roundId, reeler, caster }: FishingModel): void {
    const isWanted = nextRare && phase === FishingPhase.WaitBite && roundNo <= 1;
    const key = isWanted ? ['shadow', roundId, reeler.avatar, caster.avatar].join('|') : '';
    if (key === this._rareVisualKey) return;
    this._rareVisualKey = key;
    FishingFishShadowHint.hide();
    if (isWanted) void FishingFishShadowHint.show();
  }

  private _syncCatchCard(model: FishingModel, isWanted: boolean): void {
    const { ver, roundId, fishId, fishName, fishCoinReward } = model;
    const key = isWanted ? [ver, roundId, fishId, fishName, fishCoinReward].join('|') : '';
    if (key === this._catchCardKey) return;
    this._catchCardKey = key;
    FishingFishResult.hide();
    if (!isWanted) return;
    void FishingFishResult.show({
      mode: model.rare ? 'rare' : 'normal',
      rareLevel: model.rareLevel,
      fishName,
      fishUrl: model.fishIcon,
      fishCoin: fishCoinReward,
      silverReward: model.fishSilver,
      catchSec: model.reelDurationSec,
      duration: CARD_SECONDS,
    });
  }

  private _syncEscape({ ver, roundId }: FishingModel, isWanted: boolean): void {
    const key = isWanted ? `${ver}|${roundId}|escape` : '';
    if (key === this._escapeFxKey) return;
    this._escapeFxKey = key;
    if (isWanted) void FishingEscapeOverlay.show();
    else FishingEscapeOverlay.hide();
  }
}
