import { FillScreen } from '#engine/view/Pin';
import { BaseUI } from '#framework/ui/BaseUI';
import { LayoutMetrics } from '#framework/ui/room/LayoutMetrics';
import { LAYOUT_EVENT } from '#framework/ui/room/LayoutModel';
import { UILayer } from '#framework/ui/UILayer';
import { dataCenter } from '#games/restaurant/models';
import { RestaurantShellBuilder } from './RestaurantShellBuilder';

declare module '#framework/ui/screens' {
  interface Screens {
    RestaurantShellUI: RestaurantShellUI;
  }
}

/** All that stands over the kitchen's map. It lives through every change of room. */
export class RestaurantShellUI extends BaseUI {
  override layer = UILayer.Scene;

  override async onOpen(): Promise<void> {
    super.onOpen();
    this.node.ensure(FillScreen);
    const { sheet } = await RestaurantShellBuilder.buildAsync(this.node);
    const { layout } = dataCenter();
    const layOut = () => sheet.applyHeight(LayoutMetrics.sheetHeight(layout.layoutMode), layout.layoutMode);
    this.listen(layout, LAYOUT_EVENT, layOut);
    layOut();
    sheet.applyContentTab(layout.contentTab);
  }
}
