import type { NodeSpec } from '#engine/view/build';
import { words } from '#framework/ui/kit/specs';

/** One kind of flower that the first building takes. */
export const resourceCard: NodeSpec = {
  name: 'ResourceCard',
  size: [148, 164],
  sprite: 'common/card',
  children: [
    { name: 'FlowerIcon', y: 34, size: [76, 76] },
    words('ResourceNameLabel', [0, -18, 124, 30], 24),
    { name: 'ResourceCountLabel', y: -50, richText: { fontSize: 26, bold: true } },
  ],
};
