import type { NodeSpec } from '#engine/view/build';
import { button, panel, popup, words } from '#framework/ui/kit/specs';
import { butlerArt } from '#games/garden/social/butler/butlerArt';
import { tag } from '#games/garden/social/tag';
import { GardenButlerDescPopup, SHOWN_LEVELS } from './GardenButlerDescPopup';

const TONES = ['green', 'blue', 'violet'] as const;

const infoRow = (name: string, y: number): NodeSpec => ({
  name,
  y,
  children: [
    { name: 'TagBg', x: -52, size: [176, 50], sprite: 'common/field' },
    words('TagLabel', [-52, 0, 160, 40], 24, { bold: true }),
    {
      name: 'ValueLabel',
      x: 184,
      richText: { fontSize: 27, bold: true, align: 'left', maxWidth: 268, lineHeight: 32 },
    },
  ],
});

const levelItem = (level: number, index: number): NodeSpec => ({
  name: `LevelItem${level}`,
  y: 322 - 274 * index,
  size: [672, 260],
  sprite: 'common/card',
  children: [
    { name: 'Glow', x: -238, y: 14, size: [220, 220], sprite: 'common/rays' },
    butlerArt(-238, 30, 0.98, level),
    tag('LevelBadge', [-238, -86, 164, 46], TONES[index]!),
    {
      name: 'InfoRows',
      children: [infoRow('ConditionRow', 76), infoRow('DailyHostRow', 6), infoRow('EffectRow', -64)],
    },
  ],
});

export const prefabs = {
  'prefab/daduzaru/popup/butler/GardenButlerDescPopup': popup(
    GardenButlerDescPopup,
    panel(
      740,
      1080,
      '',
      [...SHOWN_LEVELS.map(levelItem), button('ConfirmButton', '', { y: -434, size: [320, 100] })],
      {
        tone: 'gold',
      },
    ),
  ),
} satisfies Record<string, NodeSpec>;
