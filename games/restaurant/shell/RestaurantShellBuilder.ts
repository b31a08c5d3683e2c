import type { Component, ComponentClass } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { OnlineAudienceEntryView } from '#games/restaurant/mic/audience/OnlineAudienceEntryView';
import { MicStripView } from '#games/restaurant/mic/strip/MicStripView';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { UiPrefab } from '#games/restaurant/resources/UiPrefab';
import { RedPacketEntryView } from '#games/restaurant/rewards/redPacket/RedPacketEntryView';
import { RatingEntryView } from '#games/restaurant/rivals/rating/RatingEntryView';
import { BottomSheetView } from '#games/restaurant/sheet/BottomSheetView';
import { FloatActionsView } from './float/FloatActionsView';
import { InputBarView } from './input/InputBarView';
import { RoomTopBarView } from './topBar/RoomTopBarView';

export type ShellViews = Awaited<ReturnType<typeof RestaurantShellBuilder.buildAsync>>;

export class RestaurantShellBuilder {
  /** Makes the shell's parts in the order of drawing. Rejects if a prefab is missing. */
  static async buildAsync(root: Node) {
    const add = async <T extends Component>(
      type: ComponentClass<T>,
      prefab: keyof typeof RestaurantPrefabPaths,
    ) => (await UiPrefab.require(root, RestaurantPrefabPaths[prefab])).ensure(type);
    return {
      topMask: await UiPrefab.require(root, RestaurantPrefabPaths.topMask),
      topBar: await add(RoomTopBarView, 'roomTopBar'),
      ratingEntry: await add(RatingEntryView, 'ratingEntry'),
      micStrip: await add(MicStripView, 'micStrip'),
      sheet: await add(BottomSheetView, 'bottomSheet'),
      onlineAudience: await add(OnlineAudienceEntryView, 'onlineAudienceEntry'),
      floats: await add(FloatActionsView, 'floatActions'),
      inputBar: await add(InputBarView, 'inputBar'),
      redPacketEntry: await add(RedPacketEntryView, 'redPacketEntry'),
    };
  }
}
