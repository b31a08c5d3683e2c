import type { NodeSpec } from '#engine/view/build';

/** A node that covers its parent. */
export const cover = (name: string): NodeSpec => ({ name, pin: { left: 0, right: 0, top: 0, bottom: 0 } });

/** Darkens what lies below, or not. */
export const mask = (isDark = true): NodeSpec => ({
  ...cover('mask'),
  graphics: (pen) => pen.box().fill('#000000', isDark ? 170 : 0),
});

export const waitingLayer: NodeSpec = {
  ...cover('waiting'),
  active: false,
  children: [mask(), { name: 'desL', label: { fontSize: 50, lineHeight: 60, color: '#da0000' } }],
};
