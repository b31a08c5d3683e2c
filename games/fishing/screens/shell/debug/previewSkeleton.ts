import { build } from '#engine/view/build';
import { Skeleton } from '#engine/view/Skeleton';
import { App } from '#framework/core/App';
import { onTap } from '#framework/ui/onTap';
import { UILayer } from '#framework/ui/UILayer';

const PREFIX = 'DebugSpinePreview_';

/** Loops a skeleton's first animation in the middle of the screen until it is tapped. */
export async function previewSkeleton(label: string, path: string): Promise<void> {
  const layer = App.instance.uiManager.getLayerRoot(UILayer.Dialog);
  layer.children.find(({ name }) => name.startsWith(PREFIX))?.destroy();
  const node = layer.addChild(build({ name: PREFIX + label, size: [400, 400], blocksTouch: true }));
  const spine = node.addComponent(Skeleton);
  onTap(spine, node, () => node.destroy());
  await spine.load(path);
  if (!spine.isValid || spine.play(spine.animationOrFirst())) return;
  console.warn('[FishingShellUi] debug spine load fail', path);
  node.destroy();
}
