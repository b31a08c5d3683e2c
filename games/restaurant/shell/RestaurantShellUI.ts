import { BaseUI } from '#framework/ui/BaseUI';
import { UILayer } from '#framework/ui/UILayer';
import { mountMockTools } from '#games/restaurant/debug/mountMockTools';
import { LiveRoom } from './LiveRoom';
import { RestaurantShellBuilder } from './RestaurantShellBuilder';

declare module '#framework/ui/screens' {
  interface Screens {
    RestaurantShellUI: RestaurantShellUI;
  }
}

/** All that stands over the kitchen's map. The scene opens it once, and it lives through every change of room. */
export class RestaurantShellUI extends BaseUI {
  override layer = UILayer.Scene;
  override prefabPath = 'prefab/restaurant/shell/RestaurantShell';

  /** Null until the parts are built. */
  room: LiveRoom | null = null;

  /** It shows only once everything has its place. */
  override async onOpen(): Promise<void> {
    super.onOpen();
    this.node.opacity = 0;
    try {
      const views = await RestaurantShellBuilder.buildAsync(this.node);
      if (!this.isValid) return;
      this.room = new LiveRoom(this, views);
      mountMockTools(this.room);
    } catch (error) {
      if (this.isValid) console.error('[RestaurantShell] boot fail', error);
    }
    this.node.opacity = 255;
  }
}
