/*
 * Lays out the designed skins of guide steps, each built by `skin` from ready-made parts such as a
 * cat with a bubble, sparkles, a gesture or a button. When a skin is shown, its origin is moved to
 * the middle of the target, so a positive y lies above that point and a negative y below. Part
 * names are not free: `GuideOverlayUI` can count touches on `ActionButton` and `Gesture` as
 * touches on the target.
 */
import type { NodeSpec } from '#engine/view/build';
import { button, ink, words } from '#framework/ui/kit/specs';
import { SignRewardLabel } from '#games/garden/tasks/guides/oneStep/SignRewardLabel';
import { catDialog, catWithBubble, gesture, skin, sparkles } from './specs';

/** The seed's card above the plot. The panel takes it over, and shows it when it knows the seed. */
const flowerSelectPreview: NodeSpec = {
  name: 'FlowerSelectPreview',
  y: 234,
  active: false,
  children: [
    { name: 'Tip', y: -160, sprite: 'daduzaru/guide_v2/window_tip' },
    { name: 'Window', size: [270, 310], sprite: 'common/window' },
    {
      name: 'FlowerItem',
      y: 4,
      size: [200, 236],
      sprite: 'common/card',
      button: 0.95,
      children: [
        { name: 'Plate', y: 36, size: [136, 136], sprite: 'common/plate' },
        { name: 'FlowerIcon', y: 36, size: [112, 112] },
        words('NameLabel', [0, -52, 170, 38], 30, { bold: true }),
        words('CountLabel', [0, -86, 170, 30], 24, { color: ink.soft }),
      ],
    },
    gesture(66, 24),
  ],
};

/**
 * The keys are the paths by which a skin is loaded. In the withdraw skin the button is 300 wide
 * around x -235, so it spans -385 to -85 and stays left of the target's middle.
 */
export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/guide/skin/EmptyLandPlantGuideSkin': skin(
    catDialog('点击土地开始种花吧', 260, 420),
    gesture(),
  ),
  'prefab/daduzaru/guide/skin/TaskFocusLockedLandGuideSkin': skin(gesture()),
  'prefab/daduzaru/guide_v2/skin/01_PlantSeedGuideSkin': skin(
    ...catWithBubble('', 290, 0, -240),
    flowerSelectPreview,
  ),
  'prefab/daduzaru/guide_v2/skin/02_HarvestGuideSkin': skin(
    sparkles(300, 300),
    ...catWithBubble('', 260, 0, -330),
    gesture(70, -70),
  ),
  // The badge lies in the screen's corner, so everything stands to its left and below it.
  'prefab/daduzaru/guide_v2/skin/04_WithdrawEntryGuideSkin': skin(
    // Clear of the amount above the badge.
    { ...sparkles(190, 60), x: -30, y: -42 },
    ...catWithBubble('', 340, -330, -260),
    button('ActionButton', '去提现', {
      tone: 'red',
      icon: 'common/red_packet',
      x: -235,
      y: -375,
      size: [300, 100],
    }),
    gesture(0, 0, [-100, 10]),
  ),
  'prefab/daduzaru/guide_v2/skin/05_SignPavilionGuideSkin': skin(
    sparkles(320, 320),
    ...catWithBubble('', 470, 0, -320),
    button('ActionButton', '签到得0.3元', {
      tone: 'red',
      icon: 'common/red_packet',
      y: -520,
      size: [400, 108],
      with: [SignRewardLabel],
    }),
  ),
};
