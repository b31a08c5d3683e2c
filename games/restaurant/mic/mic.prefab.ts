import type { NodeSpec } from '#engine/view/build';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { onlineAudienceEntry } from './audience/OnlineAudienceEntryView';
import { mapMicEventTip } from './seat/MapMicEventTipView';
import { micReleaseBubble } from './seat/MicReleaseBubbleView';
import { micSeatCell } from './seat/MicSeatCellView';
import { micStrip } from './strip/MicStripView';

export { micSeatCell, micStrip, onlineAudienceEntry };

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.micStrip]: micStrip,
  [RestaurantPrefabPaths.micSeatCell]: micSeatCell(),
  [RestaurantPrefabPaths.mapMicEventTip]: mapMicEventTip,
  [RestaurantPrefabPaths.micReleaseBubble]: micReleaseBubble,
  [RestaurantPrefabPaths.onlineAudienceEntry]: onlineAudienceEntry,
};
