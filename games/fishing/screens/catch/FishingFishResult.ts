/*
 * Shows the card of a landed fish through a single shared overlay. `show` waits for the overlay's
 * node, then `apply` picks the layout, fills it and starts sound and effect before it waits for
 * the picture. `onLoad` has by then wired the closing taps and begun the opening movement. The
 * card may be closed during any wait, so its validity is checked again afterwards.
 */
import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { settledOrLate } from '#engine/scene/settledOrLate';
import { Skeleton } from '#engine/view/Skeleton';
import { eachProgram } from '#framework/core/program';
import { hideHostControls } from '#framework/room/host/hideHostControls';
import { loadAnimation } from '#framework/ui/loadAnimation';
import { onTap } from '#framework/ui/onTap';
import { panelScale } from '#framework/ui/panelFit';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { FishingSfxService } from '#games/fishing/core/sound/FishingSfxService';
import { amount } from '#games/fishing/ui/amount';
import { Overlay } from '#games/fishing/ui/Overlay';
import { RARE_LEVELS, rareLevelOf } from '#games/fishing/ui/rareLevels';

export interface FishingFishResultData {
  mode: 'rare' | 'normal';
  /**
   * Counts only in `rare` mode; a missing or unknown level is shown as `A`.
   */
  rareLevel?: string;
  fishName?: string;
  fishUrl?: string;
  fishCoin?: number;
  silverReward?: number;
  /**
   * Rounded down and never shown below zero: 12.9 reads as 12 seconds.
   */
  catchSec?: number;
  /** Seconds from the fish's picture, if that isn't late, until the card closes itself; without, it stays. */
  duration?: number;
}

/** With its ribbon and the close button. */
const RARE_CARD = { width: 507, height: 900 };
/**
 * The normal card's lower edge is at 76 - 290 = -214 and the rare one's at 30 - 360 = -330, so
 * each layout needs its own height for the button to hang below it.
 */
const CLOSE_Y_NORMAL = -290;
const CLOSE_Y_RARE = -396;

let overlay: Overlay;
// `show` and `hide` rely on this having run, as `overlay` has no value before.
eachProgram(() => {
  overlay = new Overlay(FishingUiPaths.prefabFishResult);
});

/** The card of a fish that has been landed. */
export class FishingFishResult extends Component {
  /** The layout that shows. */
  private _group!: Node;

  /** Replaces the card that shows. Null if it was overtaken or closed before the fish's picture came. */
  static async show(data: FishingFishResultData): Promise<FishingFishResult | null> {
    const card = (await overlay.show())?.getComponent(FishingFishResult);
    if (card?.isValid) await card.apply(data);
    // `apply` may have waited for the picture, so the card that was valid above can be gone by
    // now.
    return card?.isValid ? card : null;
  }

  static hide(): void {
    overlay.hide();
  }

  override onLoad(): void {
    hideHostControls(this, 'FishingFishResult');
    for (const name of ['Mask', 'Content/CloseBtn']) onTap(this, this.node.child(name), () => this._close());
    const content = this.node.child('Content')!;
    content.opacity = 0;
    // The layout isn't known yet, so the scale is fitted to the taller rare card and serves both.
    const scale = panelScale({ min: 1 }, RARE_CARD, Game.running.screen);
    // Starts 14% small and grows to `scale`; `backOut` overshoots a little before it settles. The
    // fade is a separate, shorter tween.
    content.scale = 0.86 * scale;
    void this.tween(content).to(0.18, { opacity: 255 }).run();
    void this.tween(content).to(0.24, { scaleX: scale, scaleY: scale }, 'backOut').run();
  }

  async apply(data: FishingFishResultData): Promise<void> {
    const isRare = data.mode === 'rare';
    const level = rareLevelOf(data.rareLevel) ?? 'A';
    setShown(this.node, 'RareGroup', isRare);
    setShown(this.node, 'NormalGroup', !isRare);
    const group = this.node.find(isRare ? 'RareGroup' : 'NormalGroup')!;
    // Must be set before `playEffect` and `showFish`, which look for their nodes inside it.
    this._group = group;
    this.node.find('CloseBtn')!.y = isRare ? CLOSE_Y_RARE : CLOSE_Y_NORMAL;
    // Only the rare layout has title ribbons.
    if (isRare) for (const each of RARE_LEVELS) setShown(group, `TitleFrames/${each}`, each === level);

    const silver = amount(data.silverReward);
    write(group, 'FishNameLabel', data.fishName || '未知鱼');
    write(group, 'GoldValue', amount(data.fishCoin));
    write(group, 'SilverValue', isRare ? silver : `+${silver}银币`);
    write(group, 'TimeLabel', `耗时${Math.max(0, Math.floor(data.catchSec ?? 0))}秒`);
    FishingSfxService.instance.play(isRare ? 'popup_rare' : 'popup_normal');
    // Asks for the level's own burst and falls back on `A`. Not awaited, so a slow animation holds
    // up neither the picture nor the closing time.
    if (isRare) void this.playEffect(FishingUiPaths.spineRareWindow, level, 'A');
    else void this.playEffect(FishingUiPaths.spineHighLevel, 'high_level');

    await settledOrLate(this.showFish(data.fishUrl));
    // The time starts only here, after the picture has come or is late. A duration of 0 leaves the
    // card open, as a missing one does.
    if (this.isValid && data.duration) this.after(data.duration, () => this._close());
  }

  /** Plays the first of these animations that the skeleton has, once. */
  async playEffect(path: string, ...wanted: string[]): Promise<void> {
    const spine = this._group.child('SpineEffect')!.ensure(Skeleton);
    const name = await loadAnimation(spine, path, wanted, 'FishingFishResult');
    if (name) spine.play(name, false);
  }

  /** Shows the server's picture, and `own` until it is there. */
  showFish(address = '', own: string = FishingUiPaths.settleFishSample): Promise<void> {
    return showPicture(this._group.find('FishIcon'), address, own);
  }

  /**
   * Serves the taps and the timer alike, so the button's sound is heard when the time runs out as
   * well.
   */
  private _close(): void {
    FishingSfxService.instance.play('ui_button');
    overlay.hide();
  }
}
