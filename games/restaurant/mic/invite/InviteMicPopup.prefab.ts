import type { NodeSpec } from '#engine/view/build';
import { ink, list, popup, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { CHEF_HAT, HOLLOW, kitchen, kitchenPanel } from '#games/restaurant/ui/specs';
import { INVITE_ROW, InviteMicListView } from './InviteMicListView';
import { InviteMicPopup } from './InviteMicPopup';

const friends = list('List', { cell: INVITE_ROW, gap: [0, 8], padding: [6, 6] }, { size: [616, 684] });

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.inviteMicPopup]: popup(
    InviteMicPopup,
    kitchenPanel(700, 890, '', [
      words('Sub', [0, 336, 580, 40], 28, { bold: true, color: kitchen.tomato }),
      {
        name: 'ListBg',
        y: -56,
        size: [628, 700],
        sprite: HOLLOW,
        children: [
          { ...friends, with: [...(friends.with ?? []), InviteMicListView] },
          {
            name: 'Empty',
            active: false,
            children: [
              { name: 'Picture', y: 50, scale: 1.5, sprite: CHEF_HAT },
              words('Nobody', [0, -50, 500, 40], 28, { color: ink.soft }),
            ],
          },
        ],
      },
    ]),
  ),
};
