/*
 * Lays out the two popups about garden levels. The intro popup puts three sections into a growing
 * panel: what levels unlock, the experience bar, and where experience comes from. The description
 * popup has a single scrolling text in the same kind of panel. The builders item and source make
 * the repeated parts, and the popup classes write their texts to the nodes by name.
 */
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { progressBar } from '#framework/ui/kit/ProgressBar';
import { icon, mask, onTone, words } from '#framework/ui/kit/specs';
import { growingPanel, scrollingText } from '#games/garden/buildings/growingPanel';
import { BLUE, BROWN, PINK, text } from '#games/garden/buildings/looks';
import { GardenLevelDescPopup } from './GardenLevelDescPopup';
import { GardenLevelIntroPopup } from './GardenLevelIntroPopup';

const brown = { color: BROWN, bold: true };

/**
 * The inner names are the same for each item, so the intro popup must address the labels by path,
 * through the item's own name. The picture's size is given for each item, while the plate behind
 * it keeps its 144 units.
 */
const item = (name: string, x: number, sprite: string, size: readonly [number, number]): NodeSpec => ({
  name,
  x,
  y: 14,
  children: [
    icon('Plate', 'common/plate', 144),
    { name: 'Icon', y: 4, size, sprite },
    words('Label', [0, -96, 180, 40], 30, brown),
  ],
});

const unlocks: NodeSpec = {
  name: 'UnlockSection',
  size: [608, 340],
  sprite: 'common/hollow',
  children: [
    words('UnlockHintLabel', [0, 128, 560, 44], 30, brown),
    item('FlowerItem', -190, 'daduzaru/flowers/tulip', [112, 112]),
    item('BuildingItem', 0, 'daduzaru/building/garden_building_flower_shop_lv1', [140, 140]),
    item('WithdrawItem', 190, 'common/red_packet', [104, 104]),
    words('BuildingTipLabel', [0, -124, 280, 36], 24, { color: PINK, bold: true }),
  ],
};

/**
 * The bar reaches 193 units to either side of the middle, and the level labels begin at 254 - 48 =
 * 206, which leaves 13 units between them. The figures have no position of their own and so share
 * the bar's centre.
 */
const experience: NodeSpec = {
  name: 'ExpSection',
  size: [608, 184],
  children: [
    words('ExpDescLabel', [0, 36, 608, 92], 28, { color: BROWN, wrap: true, lineHeight: 42 }),
    {
      name: 'ProgressRow',
      y: -54,
      children: [
        words('LevelFromLabel', [-254, 0, 96, 44], 32, brown),
        progressBar('ProgressTrack', [0, 0, 386, 30], { tone: 'gold' }),
        words('LevelToLabel', [254, 0, 96, 44], 32, brown),
        { name: 'ExpProgressLabel', label: onTone('', 'gold', 24) },
      ],
    },
  ],
};

/**
 * The row is anchored at its left end, so it grows to the right with the length of its texts. Its
 * start at -266 lies 38 units inside the section's edge at -304. Gap is an empty node that only
 * takes up room between the icon and the text.
 */
const source = (name: string, y: number, sign: string, labels: NodeSpec[]): NodeSpec =>
  row(name, [icon('Icon', sign, 52), { name: 'Gap', size: [12, 0] }, ...labels], {
    x: -266,
    y,
    anchor: [0, 0.5],
  });

/**
 * The title tag reaches from 72 to 124 while the section's upper edge is at 104, so it sits across
 * that edge. The butler's sentence is split into two labels because only its first part can be
 * tapped.
 */
const sources: NodeSpec = {
  name: 'SourceSection',
  size: [608, 208],
  sprite: 'common/hollow',
  children: [
    {
      name: 'SourceTitle',
      y: 98,
      size: [240, 52],
      sprite: 'common/tag_green',
      children: [words('SourceTitleLabel', [0, 1, 210, 44], 28, onTone('', 'green', 28))],
    },
    source('PlantRow', 24, 'common/watering_can', [text('PlantLabel', 30, BROWN)]),
    source('ButlerRow', -48, 'common/star', [
      {
        name: 'ButlerLinkLabel',
        label: { fontSize: 30, lineHeight: 64, color: BLUE, bold: true },
        button: 0.94,
      },
      text('ButlerSuffixLabel', 30, BROWN),
    ]),
  ],
};

/**
 * The keys must equal the prefabPath of the two classes.
 */
export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/popup/task/GardenLevelIntroPopup': {
    name: 'GardenLevelIntroPopup',
    with: [GardenLevelIntroPopup],
    children: [mask(120), growingPanel('green', [unlocks, experience, sources])],
  },
  'prefab/daduzaru/popup/task/GardenLevelDescPopup': {
    name: 'GardenLevelDescPopup',
    with: [GardenLevelDescPopup],
    children: [mask(120), growingPanel('green', [scrollingText('ScrollArea', 212, 28, 'left')])],
  },
};
