/*
 * Shows what a match brought: both players' hits, the catches and the coins. The input first goes
 * through buildDemoSettleData, which fills in whatever is missing, so the drawing methods can
 * count on a whole record. They write into the prefab's nodes by name before the base class opens
 * the popup. The only way on from here is the double button, which hands the record to
 * offerRelation.
 */
import { readMarkup } from '#engine/text/markup';
import { RichText } from '#engine/view/RichText';
import { hideHostControls } from '#framework/room/host/hideHostControls';
import { offerRelation } from '#framework/room/host/offerRelation';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import type { PanelFit } from '#framework/ui/panelFit';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { FishingSfxService } from '#games/fishing/core/sound/FishingSfxService';
import { CatchGrid } from './CatchGrid';
import {
  buildDemoSettleData,
  FISHING_RELATION_TEXT,
  type FishingSettleData,
  type FishingSettleInput,
  type FishingSettleSide,
  formatSettleNum,
} from './FishingSettleTypes';

/** Between the button's heart and its arrow. */
const DOUBLE_WIDTH = 340;

/** The result of a match. It only shows: the coins have been credited by then. */
export class FishingSettlePopup extends BasePopup {
  override prefabPath: string = FishingUiPaths.prefabSettlePopup;
  /** So small and so high that no button comes up under a finger that was still reeling. */
  override panelFit: PanelFit = { height: 0.9, min: 1, max: 1.2, lift: 0.03 };
  override ignoresStrayTaps = true;

  override onOpen(input?: FishingSettleInput): Promise<void> {
    hideHostControls(this, 'FishingSettlePopup');
    // Missing fields get made-up values here, so a caller with a real result has to pass each
    // number that it wants shown truthfully.
    const data = buildDemoSettleData(input);
    this._onClosed = data.onClosed;
    this._drawSide('CasterStats', data.caster);
    this._drawSide('ReelerStats', data.reeler);
    this._drawRod(data.reeler);
    this._drawCatches(data);
    this._drawCoins(data);
    // Shown unless it is refused outright, whereas the banner below needs an explicit true.
    setShown(this.node, 'DoubleBtn', data.showDoubleBtn !== false);
    setShown(this.node, 'RareFishBanner', data.nextRare === true);
    // Without the banner below it, the panel would stand lower.
    if (!data.nextRare) this.panelFit = { ...this.panelFit, lift: 0.07 };
    this.onTap('DoubleBtn', () => this._onDoubleClick(data));
    this.onTap('CloseBtn', () => {
      FishingSfxService.instance.play('ui_button');
      this.closeSelf();
    });
    return super.onOpen(data);
  }

  /**
   * Does nothing, so the popup appears without an opening animation.
   */
  override async playOpenAnim(): Promise<void> {}

  private _drawSide(panel: string, side: FishingSettleSide): void {
    // Looked up inside the player's own panel because both have a child "Avatar". The loading
    // isn't awaited, so a slow picture doesn't hold up the popup.
    void componentIn(this.node.find(panel)!, 'Avatar', RoundAvatar).show(side.avatarUrl.trim());
    write(this.node, `${panel}PerfectCount`, `${side.perfectCount}次`);
    write(this.node, `${panel}PerfectPct`, `+${side.perfectBonusPct}%`);
    write(this.node, `${panel}GoodCount`, `${side.goodCount}次`);
    write(this.node, `${panel}GoodPct`, `+${side.goodBonusPct}%`);
    write(this.node, `${panel}Hp`, formatSettleNum(side.totalHp));
  }

  private _drawRod({ rodName = '', rodBonusPct }: FishingSettleSide): void {
    write(this.node, 'ReelerStatsRodName', rodName);
    // An absent bonus leaves the label empty, while a bonus of 0 is still written as +0%.
    write(this.node, 'ReelerStatsRodPct', rodBonusPct === undefined ? '' : `+${rodBonusPct}%`);
  }

  private _drawCatches({ catches }: FishingSettleData): void {
    // Counts the whole list, although the grid draws at most 60 cards.
    const runs = readMarkup(`本局钓获（共<color=#FFB800>${catches.length}</color>条）`);
    this.node.find('CatchTitle')?.getComponent(RichText)?.set({ runs });
    setShown(this.node, 'EmptyLabel', catches.length === 0);
    // The prefab gives FishGrid no CatchGrid, so it gets one here.
    this.node.find('FishGrid')?.ensure(CatchGrid).fill(catches);
  }

  /** A relation doubles the coins, so half of what was credited is its bonus. */
  private _drawCoins({ relation, roundFishCoin, roundFishSilver }: FishingSettleData): void {
    const { node } = this;
    const hasRelation = !!relation && relation !== 'none';
    const total = formatSettleNum(roundFishCoin);
    // One decimal is kept for odd sums: 801 gives 400.5 and 20174 gives 10,087.
    const half = (Math.max(0, roundFishCoin) / 2).toLocaleString('en-US', { maximumFractionDigits: 1 });
    // Without a relation the base figure already is the total, so the other two figures and the
    // badge go.
    for (const name of ['Relation', 'RelationBonus', 'Total']) setShown(node, name, hasRelation);
    // The fallback only serves the lookup, since the badge is hidden when there is no relation.
    write(node, 'RelationText', FISHING_RELATION_TEXT[relation ?? 'playmate']);
    write(node, 'BaseCoinValue', hasRelation ? half : total);
    write(node, 'RelationBonusValue', `+${half}`);
    write(node, 'CoinValue', total);
    // Two lines of figures need 84, a single one 60.
    node.find('CoinBlock')?.setSize(560, hasRelation ? 84 : 60);
    setShown(node, 'SilverBlock', roundFishSilver >= 1);
    write(node, 'SilverValue', formatSettleNum(roundFishSilver));
    write(node, 'DoubleValue', formatSettleNum(2 * roundFishCoin));
    write(node, 'DoubleSub', `(${total}×2)`);
    const sum = node.find('DoubleSum')!;
    // Measured after both labels are written, because the row's width follows its texts. A row of
    // 425 is scaled to 340 / 425 = 0.8; a narrower one than 340 isn't enlarged.
    sum.scale = Math.min(1, DOUBLE_WIDTH / sum.width);
  }

  /**
   * The popup stays open; what happens next is up to offerRelation.
   */
  private _onDoubleClick(data: FishingSettleData): void {
    FishingSfxService.instance.play('ui_button');
    offerRelation(data, 'FishingSettlePopup');
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    FishingSettlePopup: FishingSettlePopup;
  }
}
