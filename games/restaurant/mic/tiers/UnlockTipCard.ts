import { readMarkup } from '#engine/text/markup';
import { RichText } from '#engine/view/RichText';
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { write } from '#framework/ui/write';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { getUnlockTip, tipBody } from './UnlockTip';

/** A title and a body, where given, stand in place of those of the kind. */
interface TipOptions {
  kind?: string;
  title?: string;
  bodyRich?: string;
  body?: string;
}

export const openUnlockTipCard = (kind = 'vip_order') => App.instance.uiManager.open(UnlockTipCard, { kind });

export const openMessageTipCard = ({ title, body }: { title: string; body: string }) =>
  App.instance.uiManager.open(UnlockTipCard, { title, body });

/** A small card that explains how something is unlocked. */
export class UnlockTipCard extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.unlockTipCard;
  override panelFit = { height: 0.5, min: 1 };
  override maskOpacity = 128;

  override onOpen(data: TipOptions = {}): Promise<void> {
    const tip = getUnlockTip(data.kind ?? 'vip_order');
    const body = data.body?.trim();
    const markup = data.bodyRich?.trim() || (body ? tipBody(body) : tip.bodyRich);
    write(this.node, 'Title', data.title?.trim() || tip.title);
    // The table of seats needs a smaller type to keep each of its rows on one line.
    const fontSize = markup.includes('\n') ? 21 : 30;
    componentIn(this.node, 'Body', RichText).set({ runs: readMarkup(markup), fontSize });
    return super.onOpen(data);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    UnlockTipCard: UnlockTipCard;
  }
}
