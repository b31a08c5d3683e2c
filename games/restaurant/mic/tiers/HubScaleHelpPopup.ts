import { readMarkup } from '#engine/text/markup';
import { RichText } from '#engine/view/RichText';
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { write } from '#framework/ui/write';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { defaultScaleTiers, type ScaleTier, scaleTierDesc, scaleTierTitleRich } from './HubScaleTiers';

interface ScaleHelpOptions {
  tiers?: readonly ScaleTier[];
}

export const openHubScaleHelpPopup = (data?: ScaleHelpOptions) =>
  App.instance.uiManager.open(HubScaleHelpPopup, data);

/** Explains how a family's kitchen grows with its orders. */
export class HubScaleHelpPopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.hubScaleHelpPopup;
  override maskOpacity = 128;
  override panelFit = { height: 0.86, max: 1.2 };

  override onLoad(): void {
    this.onTap('BtnKnow', () => this.closeSelf());
  }

  override onOpen(data?: ScaleHelpOptions): Promise<void> {
    const tiers = data?.tiers ?? defaultScaleTiers();
    nodeIn(this.node, 'TierList')?.children.forEach((row, i) => {
      const tier = tiers[i];
      row.active = tier !== undefined;
      if (!tier) return;
      componentIn(row, 'TvTitle', RichText).runs = readMarkup(scaleTierTitleRich(tier));
      write(row, 'TvDesc', scaleTierDesc(tier));
    });
    return super.onOpen(data);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    HubScaleHelpPopup: HubScaleHelpPopup;
  }
}
