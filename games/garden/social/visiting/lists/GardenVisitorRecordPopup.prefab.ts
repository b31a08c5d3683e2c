import type { NodeSpec } from '#engine/view/build';
import { ink, words } from '#framework/ui/kit/specs';
import { GardenVisitorRecordPopup } from './GardenVisitorRecordPopup';
import { memberRow, memberSheet, TEXT_LEFT } from './memberRow';

const WIDTH = 390;
const X = TEXT_LEFT + WIDTH / 2;

const visitorItem = memberRow('VisitorItem', [
  words('NameLabel', [X, 46, WIDTH, 44], 34, { bold: true, align: 'left', overflow: 'clamp' }),
  words('DescLabel', [X, 0, WIDTH, 48], 27, { bold: true, color: '#ad4a1d', align: 'left', wrap: true }),
  words('TimeLabel', [X, -42, WIDTH, 32], 24, { color: ink.soft, align: 'left' }),
]);

export const prefabs = {
  'prefab/daduzaru/popup/friends/GardenVisitorRecordPopup': memberSheet(
    GardenVisitorRecordPopup,
    'blue',
    visitorItem,
  ),
} satisfies Record<string, NodeSpec>;
