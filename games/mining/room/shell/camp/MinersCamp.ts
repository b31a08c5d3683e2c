import { Component } from '#engine/scene/Component';
import { component, type NodeSpec } from '#engine/view/build';
import { Twinkle } from '#framework/ui/Twinkle';
import { dataCenter } from '#games/mining/models';
import { MINING_EVENT } from '#games/mining/session/model/MiningModel';
import { isMatchPlaying } from '#games/mining/session/model/MiningPhase';

/** What is to be seen in the mine between the matches. It goes when the board brings its own ores. */
export class MinersCamp extends Component {
  override onLoad(): void {
    this.listen(dataCenter().mining, MINING_EVENT, this._sync);
    this._sync();
  }

  private _sync(): void {
    const isIdle = !isMatchPlaying(dataCenter().mining.phase);
    for (const part of this.node.children) part.active = isIdle;
  }
}

type Ore = readonly [kind: string, x: number, y: number, scale: number, angle: number];

// Clear of the ready button, its hint and the side seats on every screen.
const ORES_BEHIND_CHAT: readonly Ore[] = [
  ['silver_medium', -138, -18, 0.85, -10],
  ['gold_large', -232, -150, 1, 12],
  ['copper_small', -258, -312, 0.85, 16],
];
const ORES_BESIDE_CHAT: readonly Ore[] = [['diamond_large', 172, -52, 0.9, 8]];

const withGlints = (ores: readonly Ore[], ...more: (readonly [x: number, y: number])[]): NodeSpec[] => [
  ...ores.map(([kind, x, y, scale, angle]) => ({
    name: 'Ore',
    ...{ x, y, scale, angle },
    sprite: `mining/camp/${kind}`,
  })),
  {
    name: 'Glints',
    with: [component(Twinkle, { seconds: 3.4 })],
    children: [...more, ...ores.map(([, x, y]) => [x + 10, y + 20] as const)].map(([x, y]) => ({
      name: 'Glint',
      ...{ x, y },
      sprite: 'mining/camp/glint',
    })),
  },
];

/** Lies on the mine's backdrop, in whose units it is placed. The backdrop keeps the den above the input bar. */
export const minersCamp: NodeSpec = {
  name: 'MinersCamp',
  with: [MinersCamp],
  children: [
    { name: 'OresBehindChat', children: withGlints(ORES_BEHIND_CHAT) },
    { name: 'Ores', children: withGlints(ORES_BESIDE_CHAT) },
    {
      name: 'Den',
      x: -14,
      children: [{ name: 'Hollow', y: 92, sprite: 'mining/camp/den' }, ...withGlints([], [-90, 118])],
    },
  ],
};
