/*
 * Describes two prefabs as plain node data: the room's side entries (red packet, host task,
 * graduation and a banner carousel) and the mentor chip. Small builder functions make the repeated
 * parts. Both roots, the three entries and the banner start inactive, so none of them shows until
 * code activates it.
 */
import type { NodeSpec } from '#engine/view/build';
import { Graphics } from '#engine/view/Graphics';
import { words } from '#framework/ui/kit/specs';
import { overRock } from '#games/mining/ui/specs';
import { MiningMentorEntryView } from './MiningMentorEntryView';
import { MiningRoomBannerCarousel } from './MiningRoomBannerCarousel';
import { MiningRoomEntriesView } from './MiningRoomEntriesView';

const ART = 'mining/room/entries';
const CAPTION_Y = -36;

/**
 * No x is given, so the entries share one place until something lays them out. Showing the row is
 * not enough, as each entry is hidden on its own.
 */
const entry = (name: string, picture: string, children: NodeSpec[]): NodeSpec => ({
  name,
  y: 60,
  size: [88, 108],
  sprite: `${ART}/${picture}`,
  button: true,
  active: false,
  children,
});

/**
 * Both labels are anchored at their left edge, so the unit can follow the value at its x plus its
 * width, however many digits that has.
 */
const amount = (unit: string): NodeSpec[] => [
  { name: 'Value', y: CAPTION_Y, anchor: [0, 0.5], label: overRock('', 20, { color: '#ffde4b' }) },
  { name: 'Unit', y: CAPTION_Y, anchor: [0, 0.5], label: overRock(unit, 16) },
];

const PAGE = [140, 110.7] as const;

const page = (index: number): NodeSpec => ({
  name: `Page${index}`,
  size: PAGE,
  children: [
    { name: 'Image', sprite: { frame: null } },
    words('Text', [0, -34, 120, 26], 20, { bold: true }),
  ],
});

/**
 * The mask is as large as one page, so a page beside the current one is cut off. The dots at -65
 * lie below the page's edge at about -55 and outside the masked node, which keeps them visible.
 */
const banner: NodeSpec = {
  name: 'Banner',
  y: 72,
  size: PAGE,
  active: false,
  with: [MiningRoomBannerCarousel],
  children: [
    { name: 'Viewport', size: PAGE, mask: {}, children: [page(0), page(1)] },
    { name: 'Indicator', y: -65, children: [{ name: 'Dots', with: [Graphics] }] },
  ],
};

const CHIP = [228, 44] as const;

/**
 * The keys are the paths that loadRoomPrefabs asks for, so a key changed here must change in its
 * PREFABS table too.
 */
export const prefabs: Record<string, NodeSpec> = {
  'prefab/mining/room/shell/RoomSideEntries': {
    name: 'RoomSideEntries',
    size: [720, 120],
    active: false,
    with: [MiningRoomEntriesView],
    children: [
      entry('RedPacket', 'red_packet', [
        { name: 'Progress', y: 16, scale: 1.25, children: [{ name: 'Arc', with: [Graphics] }] },
        ...amount('元'),
      ]),
      entry('HostTask', 'host_task', amount('分')),
      entry('Graduation', 'graduation', [
        { name: 'Text', y: CAPTION_Y, label: overRock('出师', 20) },
        { name: 'Unread', x: 26, y: 40, size: [22, 22], sprite: 'common/dot' },
      ]),
      banner,
    ],
  },
  'prefab/mining/room/mic/MentorEntry': {
    name: 'MentorEntry',
    size: CHIP,
    active: false,
    with: [MiningMentorEntryView],
    children: [
      { name: 'ShoutuBackground', size: CHIP, sprite: `${ART}/mentor_shoutu` },
      { name: 'BaishiBackground', size: CHIP, sprite: `${ART}/mentor_baishi` },
      words('Text', [0, 1, 188, 32], 22, { color: '#ffffff', bold: true }),
    ],
  },
};
