import type { Rect } from '#engine/scene/geometry';
import { Graphics } from '#engine/view/Graphics';
import { Label } from '#engine/view/Label';
import { RichText } from '#engine/view/RichText';
import { Skeleton } from '#engine/view/Skeleton';
import { Sprite } from '#engine/view/Sprite';
import type { View } from '#engine/view/View';
import { drawnShapes } from './drawing';
import type { Easel } from './Easel';
import { figureShapes } from './figure';
import { labelRoom, labelShape } from './labels';
import { pictureShapes } from './pictures';
import type { Shape } from './Shape';

interface Look<V extends View> {
  shapes(view: V, easel: Easel): Shape[];
  /** Outside this rectangle nothing shows. Without it, the view is always taken to be on the screen. */
  reach?(view: V): Rect;
}

const look = <V extends View>(type: new () => V, look: Look<V>) => ({ type, look: look as Look<View> });

/** How everything is drawn that a node can show. */
const looks = [
  look(Sprite, { shapes: pictureShapes, reach: (sprite) => sprite.node.box }),
  look(Label, { shapes: labelShape, reach: labelRoom }),
  look(RichText, { shapes: labelShape, reach: labelRoom }),
  look(Graphics, { shapes: drawnShapes }),
  look(Skeleton, { shapes: figureShapes }),
];

export function lookOf(view: View): Look<View> | null {
  return looks.find(({ type }) => view instanceof type)?.look ?? null;
}
