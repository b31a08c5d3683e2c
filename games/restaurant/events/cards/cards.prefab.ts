import type { NodeSpec } from '#engine/view/build';
import { column, row } from '#framework/ui/kit/Layout';
import { button, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { GLASS, golden, kindIcon, kitchen, overKitchen } from '#games/restaurant/ui/specs';
import { BugCatchCardView } from './BugCatchCardView';
import { PersonalEventBubbleView } from './PersonalEventBubbleView';
import { RescueCardView } from './RescueCardView';

const art = RestaurantUiPaths.cookPersonal;

const bannerText = (name: string, text = ''): NodeSpec => ({ name, label: overKitchen(text, 26) });
const avatar: NodeSpec = { name: 'Avatar', size: [68, 68] };

const banner = row(
  'Banner',
  [
    avatar,
    column(
      'TextBlock',
      [
        words('Line1', [0, 0, 380, 36], 27, golden('', 27, { align: 'left' })),
        row(
          'Line2',
          [
            bannerText('Before'),
            { name: 'PotIcon', size: [40, 40], sprite: kindIcon('pan') },
            bannerText('After', '下虫'),
          ],
          { gap: 6 },
        ),
      ],
      { align: 'start' },
    ),
    button('RevengeBtn', '去报复', { size: [136, 64], tone: 'gold', fontSize: 28 }),
  ],
  { y: 316, gap: 16, padding: [24, 16], sprite: art.bugVictimBannerBg, button: 1 },
);

const hint = (name: string, y: number, label: Partial<NodeSpec>): NodeSpec =>
  row(name, [{ name: 'Label', ...label }], { y, padding: [24, 10], sprite: art.timerBg });

/** Its middle lies on the pot, where the bench's worms crawl. */
export const bugCatchCard: NodeSpec = {
  name: 'BugCatchCard',
  active: false,
  with: [BugCatchCardView],
  children: [
    {
      name: 'VictimPanel',
      children: [banner, hint('SubHint', 230, { richText: { fontSize: 23, bold: true } })],
    },
    {
      name: 'BugTap',
      y: 20,
      children: [
        { name: 'Target', size: [300, 220], sprite: art.bugTapTarget, button: 0.95 },
        { name: 'Hand', x: 70, y: -20, anchor: [0.2, 0.8], sprite: art.bugHand },
      ],
    },
    hint('BottomHint', -156, { label: golden('', 28) }),
    row('SuccessPanel', [avatar, bannerText('Label'), { name: 'Net', sprite: art.bugCatchIcon }], {
      y: 176,
      gap: 14,
      padding: [26, 14],
      sprite: art.bugCatchSuccessBg,
    }),
    {
      name: 'VictimResultFlash',
      y: 270,
      size: [524, 160],
      sprite: art.bugVictimBannerBg,
      children: [
        { name: 'Mood', x: -166, y: 22, size: [220, 200] },
        words('News', [92, 28, 300, 50], 36, golden('', 36)),
        words('Loss', [92, -28, 300, 40], 28, overKitchen('', 28, { color: kitchen.cream })),
      ],
    },
  ],
};

export const rescueCard: NodeSpec = {
  name: 'RescueCard',
  active: false,
  with: [RescueCardView],
  children: [
    {
      name: 'Card',
      x: -60,
      size: [460, 140],
      sprite: GLASS,
      button: 1,
      children: [
        words('Title', [-66, 32, 280, 40], 28, golden('', 28, { align: 'left' })),
        words('Hint', [-66, -24, 280, 60], 21, { color: kitchen.cream, align: 'left', wrap: true }),
        words('Timer', [148, 36, 120, 34], 26, overKitchen('', 26, { color: kitchen.cream })),
        button('Cta', '', { x: 148, y: -20, size: [132, 60], tone: 'gold' }),
      ],
    },
    { name: 'AmountFloat', active: false, children: [{ name: 'Amount', label: golden('', 40) }] },
  ],
};

const personalEventBubble: NodeSpec = {
  name: 'PersonalEventBubble',
  active: false,
  with: [PersonalEventBubbleView],
  children: [
    { name: 'Banner', size: [640, 213], children: [{ name: 'Words', x: 88, label: overKitchen('', 72) }] },
    hint('Timer', -136, { label: overKitchen('', 22) }),
    button('ActionBtn', '', { y: -204, size: [200, 64], tone: 'gold', fontSize: 26 }),
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.bugCatchCard]: bugCatchCard,
  [RestaurantPrefabPaths.rescueCard]: rescueCard,
  [RestaurantPrefabPaths.personalEventBubble]: personalEventBubble,
};
