/*
 * Turns a building's flower costs into a centred row of cards and works out what the player saves.
 * The listed cost is `count`, and `final_count` is what is really needed; where it is missing, the
 * listed cost holds. savedFlowers and countRuns use the same default, so the tip and the
 * struck-out numbers agree.
 */
import type { Node } from '#engine/scene/Node';
import type { TextRun } from '#engine/text/TextRun';
import { build, type NodeSpec } from '#engine/view/build';
import { RichText } from '#engine/view/RichText';
import { componentIn } from '#framework/ui/componentIn';
import { words } from '#framework/ui/kit/specs';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { write } from '#framework/ui/write';
import { fitWidth, PINK } from '#games/garden/buildings/looks';
import type { GardenMaterialCostItem } from '#games/garden/data/records/GardenBuildingListItem';
import { ANY_FLOWER } from '#games/garden/ui/itemPictures';

type Materials = readonly GardenMaterialCostItem[];

/**
 * From the middle of one card to the next: a card of 148 and a gap of 12.
 */
const PITCH = 160;

const resourceCard: NodeSpec = {
  name: 'ResourceCard',
  size: [148, 188],
  sprite: 'common/card',
  children: [
    words('ResourceNameLabel', [0, 66, 128, 32], 24, { bold: true }),
    { name: 'FlowerIcon', y: 4, size: [88, 88] },
    { name: 'ResourceCountLabel', y: -60, richText: { fontSize: 28, bold: true } },
  ],
};

/** Fills a node with a card for each kind of flower that a building takes, shrunk to the node's width if need be. */
export function showMaterials(area: Node, materials: Materials = []): void {
  // Clears the cards of an earlier call and leaves other children alone. `filter` makes a new
  // array, so destroying nodes can't upset the loop.
  for (const old of area.children.filter(({ name }) => name === resourceCard.name)) old.destroy();
  // In a width of 552, three cards take 480 and keep their size; four would take 640 and shrink to
  // 0.8625. With no materials the division gives Infinity, which the limit turns into 1.
  const scale = Math.min(1, area.width / (PITCH * materials.length));
  for (const [i, material] of materials.entries()) {
    // Counts from the middle of the row: three cards stand at -160, 0 and 160, four shrunken ones
    // at -207, -69, 69 and 207.
    const x = scale * PITCH * (i - (materials.length - 1) / 2);
    const card = area.addChild(build({ ...resourceCard, x, scale }));
    write(card, 'ResourceNameLabel', material.name ?? '');
    void showPicture(card.child('FlowerIcon'), material.image_url, ANY_FLOWER);
    const count = componentIn(card, 'ResourceCountLabel', RichText);
    // The text has to be in place before fitWidth, which works on the width it takes up.
    count.runs = countRuns(material);
    fitWidth(count.node, 130);
  }
}

/** How many flowers the Inspiration direction saves. */
export function savedFlowers(materials: Materials = []): number {
  // Sums per flower, and one that needs more than listed counts as 0 instead of eating up
  // another's saving. Costs of 10 down to 8 and 5 down to 5 give 2.
  return materials.reduce(
    (sum, { count = 0, final_count: needed = count }) => sum + Math.max(0, count - needed),
    0,
  );
}

/** "9/10", or "9/10 8" with the listed cost struck out. */
export function countRuns({
  owned_count: owned = 0,
  count = 0,
  final_count: needed = count,
}: GardenMaterialCostItem): TextRun[] {
  // Measured against what is needed, not what is listed: in "9/10 8" the 9 is enough and stays
  // dark, while a 7 would be pink.
  const color = owned < needed ? PINK : '#333333';
  if (needed === count) return [{ text: `${owned}/${count}`, color }];
  return [
    { text: `${owned}/`, color },
    { text: `${count}`, color, size: 20, strike: true },
    { text: ` ${needed}`, color },
  ];
}
