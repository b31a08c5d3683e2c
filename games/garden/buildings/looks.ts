import type { Node } from '#engine/scene/Node';
import type { NodeSpec } from '#engine/view/build';
import { yuan } from '#framework/core/helpers/format';
import { row } from '#framework/ui/kit/Layout';
import { button, icon, onTone, type ToneName } from '#framework/ui/kit/specs';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { write } from '#framework/ui/write';
import { t } from '#games/garden/ui/words';
import type { GardenBuildDisplayInfo } from './GardenBuildReply';

// What the buildings' badges, cards and popups have in common.

export const BROWN = '#915418';
export const PINK = '#ff488a';
export const BLUE = '#1a7fc8';

/** The resource path of a picture of the building popups. */
export const shopPicture = (name: string) => `daduzaru/buildingshop/${name}`;
export const RED_PACKET_ICON = shopPicture('garden_building_info_redpacket_icon');

/** Bold words that are as wide as they read, for a `row`. */
export const text = (name: string, fontSize: number, color: string, reads = ''): NodeSpec => ({
  name,
  label: { text: reads, fontSize, color, bold: true },
});

/** The kit's button, with a name of its own for the label. */
export function greenButton(name: string, labelName: string, y = 0): NodeSpec {
  const spec = button(name, '', { y, size: [340, 104] });
  return { ...spec, children: spec.children?.map((label) => ({ ...label, name: labelName })) };
}

/** The building's name on a ribbon of this tone, between two stars. `writeInRow` fills it. */
export const starredName = (
  names: readonly [left: string, label: string, right: string],
  tone: ToneName,
): NodeSpec =>
  row(
    'NameRow',
    [
      icon(names[0], 'common/star', 32),
      { name: names[1], label: onTone('', tone, 44) },
      icon(names[2], 'common/star', 32),
    ],
    { gap: 8 },
  );

/** The building on a patch of the garden, with rays behind it. */
export const showcase = (height: number): NodeSpec => ({
  name: 'Showcase',
  size: [576, height],
  sprite: 'daduzaru/popup/meadow',
  children: [
    { name: 'Rays', size: [height, height], sprite: 'common/rays' },
    { name: 'BuildingIcon', size: [536, height - 12] },
  ],
});

/** Shrinks a node whose width follows its words, if that is above the limit. */
export function fitWidth(node: Node | null | undefined, limit: number): void {
  if (node) node.scale = Math.min(1, limit / Math.max(1, node.width));
}

/** Writes a label that stands in a `row`, and shrinks the row to the limit. */
export function writeInRow(within: Node, name: string, reads: string, limit: number): void {
  write(within, name, reads);
  fitWidth(within.find(name)?.parent, limit);
}

export function redPacketText(cents: number): string {
  return t('daduzaru_building_redpacket_amount', { amount: yuan(cents) });
}

export const savedFlowersTip = (count: number) => `tips:灵感花园让本次建造节省${count}朵花`;

/** Fills "BuildingIcon". A hammer stands in for a building of which the game has no picture. */
export function showBuildingPicture(
  within: Node,
  { iconUrl, imageResource = '' }: GardenBuildDisplayInfo,
): void {
  void showPicture(
    within.find('BuildingIcon'),
    iconUrl,
    imageResource.replace(/\/spriteFrame$/, ''),
    'common/hammer',
  );
}
