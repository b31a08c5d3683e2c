import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { onTone } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { GLASS } from '#games/restaurant/ui/specs';
import { BoostEntryBarView } from './BoostEntryBarView';

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.boostEntryBar]: row(
    'BoostEntryBar',
    [
      {
        name: 'AvatarGroup',
        size: [60, 60],
        children: [
          { name: 'Avatar', size: [42, 42] },
          { name: 'AvatarFrame', size: [60, 60] },
        ],
      },
      row('Badge', [{ name: 'BadgeLabel', label: onTone('', 'pink', 20) }], {
        padding: [12, 4],
        sprite: 'common/tag_pink',
      }),
      { name: 'Body', richText: { fontSize: 24, bold: true } },
    ],
    { anchor: [0, 0.5], gap: 8, padding: [18, 4], sprite: GLASS, with: [BoostEntryBarView] },
  ),
};
