import type { NodeSpec } from '#engine/view/build';
import { button, popup, words } from '#framework/ui/kit/specs';
import { MIC_COOK_KIND_ORDER } from '#games/restaurant/mic/MicCookType';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { CARD, HOLLOW, kindIcon, kitchenPanel } from '#games/restaurant/ui/specs';
import { HubScaleHelpPopup } from './HubScaleHelpPopup';
import { UnlockTipCard } from './UnlockTipCard';

const tierRow = (i: number): NodeSpec => ({
  name: `TierRow${i}`,
  y: 192 - i * 128,
  size: [604, 116],
  sprite: CARD,
  children: [{ name: 'TvTitle', y: 22, richText: { fontSize: 26 } }, words('TvDesc', [0, -18, 560, 34], 23)],
});

const cookers = (y: number, size: number): NodeSpec[] =>
  MIC_COOK_KIND_ORDER.map((kind, i) => ({
    name: 'Cooker',
    x: (i - 2.5) * size * 1.06,
    y,
    size: [size, size],
    sprite: kindIcon(kind),
  }));

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.hubScaleHelpPopup]: popup(
    HubScaleHelpPopup,
    kitchenPanel(690, 952, '家族规模', [
      { name: 'Crown', y: 366, size: [76, 76], sprite: 'common/crown' },
      ...cookers(286, 88),
      { name: 'Hollow', y: -40, size: [628, 536], sprite: HOLLOW },
      { name: 'TierList', y: -42, children: [0, 1, 2, 3].map(tierRow) },
      button('BtnKnow', '我知道了', { y: -378, size: [320, 96] }),
    ]),
  ),
  [RestaurantPrefabPaths.unlockTipCard]: popup(
    UnlockTipCard,
    kitchenPanel(656, 444, '', [
      { name: 'Body', y: 24, richText: { maxWidth: 590, lineHeight: 46, align: 'left' } },
      ...cookers(-150, 72),
    ]),
  ),
};
