/*
 * Fills one row of the history list from an order that has already been read. The list hands the
 * same node a different order as it scrolls, so each binding must also undo what the order before
 * it left behind. Parts that an order may lack are therefore shown or hidden on every call.
 */
import { Component } from '#engine/scene/Component';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { localSeasonIcon } from '#games/restaurant/bench/CookAddOverlay';
import { HubUiFormat } from '#games/restaurant/hub/HubUiFormat';
import { showDish } from '#games/restaurant/orders/board/showDish';
import { orderCookIconPath, orderFishIconPath } from '#games/restaurant/orders/OrderBagMapper';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { type HistoryBadge, type HubHistoryOrder, MOST_SEASONINGS } from './HubHistoryOrder';

/**
 * The keys also end the names of the badge pictures, so a new badge needs a word here and a
 * picture there.
 */
const BADGE_WORDS: Record<HistoryBadge, string> = { burst: '爆单', dark: '黑暗料理', premium: '极品配方' };

/** One finished order in the history. */
export class HubHistoryCell extends Component {
  bind(order: HubHistoryOrder): void {
    const { node } = this;
    write(node, 'TvDate', HubUiFormat.historyDay(order.finishedAt));
    write(node, 'TvFishName', order.fishName);
    write(node, 'TvFishCount', `× ${order.fishCount}`);
    write(node, 'TvAux', `稀有鱼辅料×${order.rareFishCount}`);
    // The text is written even for a count of 0, but its tag is hidden then.
    setShown(node, 'AuxBg', order.rareFishCount > 0);
    write(node, 'TvRevenue', HubUiFormat.historyAmount(order.amount));
    showDish(nodeIn(node, 'IvDish'), orderFishIconPath(order.fishIcon));
    void setPicture(nodeIn(node, 'IvFishType'), orderCookIconPath(order.cookType), { meanwhile: null });
    this._bindSeasonings(order.seasonings);
    this._bindBadge(order.badge);
  }

  private _bindSeasonings(names: readonly string[]): void {
    // Runs over all the places, not just the names: an order with one seasoning shows Season0 and
    // hides Season1 and Season2, which may still be visible from another order.
    for (let i = 0; i < MOST_SEASONINGS; i++) {
      const name = names[i];
      setShown(this.node, `Season${i}`, name !== undefined);
      if (name === undefined) continue;
      write(this.node, `S${i}Name`, name);
      void setPicture(nodeIn(this.node, `S${i}Icon`), localSeasonIcon(name, i), { inside: [30, 30] });
    }
  }

  private _bindBadge(badge: HistoryBadge | undefined): void {
    // Hidden before the early return, or a reused row would keep the badge of its former order.
    setShown(this.node, 'ResultBg', badge !== undefined);
    if (!badge) return;
    write(this.node, 'TvResult', BADGE_WORDS[badge]);
    void setPicture(nodeIn(this.node, 'ResultBg'), RestaurantUiPaths.hub.historyBadge + badge);
  }
}
