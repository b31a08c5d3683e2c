import { Game } from '#engine/scene/Game';
import { component, type NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import type { FishingFloatColor } from '#games/fishing/core/FishingTypes';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { overWater } from '#games/fishing/ui/specs';

const SIZE = [322, 68] as const;
const DIGIT_HEIGHT = 28;
const SIGN_SIZE = 24;

export const BACKGROUNDS: Record<FishingFloatColor, string> = {
  orange: FishingUiPaths.marqueeOrange,
  yellow: FishingUiPaths.marqueeYellow,
  green: FishingUiPaths.marqueeGreen,
  red: FishingUiPaths.marqueeRed,
  purple: FishingUiPaths.marqueePurple,
};

export const MARQUEE_PICTURES = Object.values(BACKGROUNDS);

export const banner: NodeSpec = {
  name: 'FishingHitMarquee',
  size: SIZE,
  opacity: 0,
  children: [
    { name: 'Bg', size: SIZE, sprite: BACKGROUNDS.green },
    {
      name: 'Avatar',
      x: -126,
      size: [50, 50],
      with: [component(RoundAvatar, { face: FishingUiPaths.marqueeAvatarDefault, ring: '' })],
    },
    {
      name: 'Text',
      x: -90,
      anchor: [0, 0.5],
      label: overWater('', 24, { align: 'left', outline: { color: '#4a2a1a', width: 3 } }),
    },
  ],
};

function glyph(color: FishingFloatColor, name: string): NodeSpec {
  const frame = Game.running.assets.frame(`${FishingUiPaths.marqueeDigitDir}/${color}/${name}`);
  const digitWidth = frame ? (frame.width * DIGIT_HEIGHT) / frame.height : 0;
  const isSign = name === 'plus' || name === 'minus';
  return {
    name: `d_${name}`,
    size: isSign ? [SIGN_SIZE, SIGN_SIZE] : [digitWidth, DIGIT_HEIGHT],
    sprite: { frame },
  };
}

/** A number in pictures, which overlap a little. */
export const digitRow = (color: FishingFloatColor, glyphs: string[]): NodeSpec =>
  row(
    'AttackDigits',
    glyphs.map((name) => glyph(color, name)),
    { gap: -2, anchor: [0, 0.5] },
  );

export const prefabs: Record<string, NodeSpec> = { [FishingUiPaths.prefabHitMarquee]: banner };
