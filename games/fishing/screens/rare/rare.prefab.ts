/*
 * Lays out the two rare fish screens: the teaser over the pond, which FishingFishShadowHint shows,
 * and the popup that offers a replay. The code finds nodes by name, so Tail, Ready and Close must
 * keep theirs.
 */
import type { NodeSpec } from '#engine/view/build';
import { button, mask, ribbon } from '#framework/ui/kit/specs';
import { FishingUiPaths as paths } from '#games/fishing/core/resources/FishingUiPaths';
import { GLASS, golden, icon, overWater, sea, text } from '#games/fishing/ui/specs';
import { SHADOW_HINT_PREFAB } from './FishingFishShadowHint';
import { FishingRareReplayPopup } from './FishingRareReplayPopup';
import { FishingShadowSwim } from './FishingShadowSwim';

/**
 * FishingShadowSwim takes the shadow's x, y and angle from here as the centre of its sway. The
 * tail's anchor of 0.1 lets it beat about its root, which lies just inside the body's end.
 */
const teaser: NodeSpec = {
  name: 'FishingFishShadowHint',
  children: [
    {
      name: 'FishShadow',
      x: -40,
      y: -66,
      angle: 8,
      scale: 0.85,
      opacity: 165,
      sprite: 'fishing/ui/rare/shadow_body',
      with: [FishingShadowSwim],
      children: [{ name: 'Tail', x: 126, anchor: [0.1, 0.5], sprite: 'fishing/ui/rare/shadow_tail' }],
    },
    {
      name: 'HintText',
      y: 60,
      size: [500, 80],
      sprite: GLASS,
      children: [text('Label', golden('有稀有鱼正在靠近…', 38))],
    },
  ],
};

/**
 * Close hangs below the card: its centre is at -430, while the card ends at -360.
 */
const offer: NodeSpec = {
  name: 'Content',
  size: [560, 720],
  blocksTouch: true,
  children: [
    { name: 'Background', size: [560, 720], sprite: paths.fishResultRareCard },
    icon('Sparkles', 'common/rays', 500, { y: 70, opacity: 170 }),
    icon('Bubble', paths.fishResultBubble, 330, { y: 70 }),
    { name: 'RareFish', y: 70, size: [270, 216], sprite: 'fishing/ui/rare/mystery_fish' },
    ribbon('下局必中稀有鱼', 'gold', { y: 352, scale: 1.2 }),
    text('Subtitle', overWater('它就在附近，别让它游走了', 28, { color: sea.foam }), { y: -144 }),
    button('Ready', '再玩一局', { y: -240, tone: 'gold', size: [340, 104] }),
    icon('Close', paths.fishResultClose, 72, { y: -430, button: true }),
  ],
};

/**
 * The keys must equal the paths that the Overlay and the popup's prefabPath ask for.
 */
export const prefabs = {
  [SHADOW_HINT_PREFAB]: teaser,
  'prefab/fishing/FishingRareReplayPopup': {
    name: 'FishingRareReplayPopup',
    with: [FishingRareReplayPopup],
    children: [mask(170, '#000000'), offer],
  },
} satisfies Record<string, NodeSpec>;
