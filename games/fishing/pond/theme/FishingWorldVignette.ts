import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';

const NAME = 'WorldVignette';
const SHADE = ['#0000001f', '#0000000a', '#0000001f'];

/** Darkens the pond a little, most at the top and the bottom, where the screens' words stand on it. */
export class FishingWorldVignette {
  static ensure(uiRoot: Node): Node {
    return (
      uiRoot.children.find(({ name }) => name === NAME) ??
      uiRoot.addChild(
        build({
          name: NAME,
          pin: { left: 0, right: 0, top: 0, bottom: 0 },
          graphics: (pen) => pen.box().fill(SHADE),
        }),
        0,
      )
    );
  }
}
