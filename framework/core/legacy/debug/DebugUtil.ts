/*
 * Shows, hides and colours the statistics overlay and reads its counters. The overlay is looked up
 * by name under the root on every call, so no reference can outlive a destroyed node.
 */
import { Game } from '#engine/scene/Game';
import { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { Graphics } from '#engine/view/Graphics';
import { Label } from '#engine/view/Label';
import { StatsOverlay, statsOverlay } from './StatsOverlay';

const overlay = () => Game.running.root.child(statsOverlay.name);
const counters = () => overlay()?.getComponent(StatsOverlay);

/** The statistics overlay and its counters, which are 0 while it isn't shown. */
export const DebugUtil = {
  showStats(on = true): void {
    if (!on) overlay()?.destroy();
    else if (!overlay()) Game.running.root.addChild(build(statsOverlay));
  },

  setStatsColor(textColor = '#ffffff', backgroundColor = '#00000096'): void {
    const node = overlay();
    if (!node) {
      console.warn('未找到统计面板节点！');
      return;
    }
    for (const child of node.children) child.getComponent(Label)?.set({ color: textColor });
    const { width, height } = node;
    // A second call reuses this node, and clear() below removes the old rectangle before the new
    // one is drawn.
    const background = node.child('BACKGROUND') ?? node.addChild(new Node('BACKGROUND'), 0);
    // The rectangle starts at -5 and is 10 wider than the panel, leaving 5 on either side: a width
    // of 200 is covered from -5 to 205.
    background.setSize(width, height);
    background
      .ensure(Graphics)
      .clear()
      .rect(-5, 12.5, width + 10, height - 10)
      .fill(backgroundColor);
  },

  getDrawCalls: (): number => counters()?.drawCalls ?? 0,

  getFPS: (): number => counters()?.fps ?? 0,

  /** In megabytes. */
  getTextureMemory: (): number => counters()?.textureMemory ?? 0,
};
