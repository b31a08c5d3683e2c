import type { NodeSpec } from '#engine/view/build';
import { onTone, type Place, type ToneName } from '#framework/ui/kit/specs';

/** A coloured label with its words in the child "Label". */
export const tag = (name: string, [x, y, width, height]: Place, tone: ToneName): NodeSpec => ({
  name,
  x,
  y,
  size: [width, height],
  sprite: `common/tag_${tone}`,
  children: [
    {
      name: 'Label',
      y: 1,
      size: [width - 24, height - 4],
      label: { ...onTone('', tone, height * 0.54), overflow: 'shrink' },
    },
  ],
});
