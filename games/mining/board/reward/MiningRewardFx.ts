/*
 * Plays short harvest animations under the component's own node. A play call builds a node tree at
 * the harvest point and registers it with a pose function; update then ages each effect, poses it
 * afresh from its age alone, and destroys its tree when its time is up. The poses are pure
 * functions of age, so frame rate doesn't change the paths.
 */
import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { clamp, lerp } from '#framework/core/helpers/numbers';
import { toCount } from '#framework/core/helpers/record';
import { mine, overRock, SILVER_COIN } from '#games/mining/ui/specs';

const REWARD_SECONDS = 1.05;
const SILVER_SECONDS = 0.9;
/**
 * The fan in flyCoin is centred on index 2, the middle of five, so a different number of coins
 * needs a different middle there. The last coin lands at 0.1 + 0.045 * 4 + 0.62 = 0.9 s, within
 * REWARD_SECONDS.
 */
const COINS = 5;

interface Effect {
  root: Node;
  age: number;
  seconds: number;
  pose(age: number): void;
}

/** What a harvest shows: a rising number, a ring, coins that fly to the badge, a line for silver. */
export class MiningRewardFx extends Component {
  private _effects: Effect[] = [];

  get busy(): boolean {
    return this._effects.length > 0;
  }

  /** Both points are in world space. */
  play(coin: number, fromWorld: Point, toWorld: Point, rare: boolean): void {
    if (coin <= 0) return;
    const root = this._add(reward(Math.floor(coin), rare), fromWorld);
    // This needs the root already in its place, which _add has seen to. The target is fixed here,
    // so coins don't follow a badge that moves later.
    const target = root.toLocal(toWorld.x, toWorld.y);
    const coins = root.children.filter(({ name }) => name === 'FlyingCoin');
    this._run(root, REWARD_SECONDS, (age) => {
      raiseText(root.child('GainText')!, age);
      spreadRing(root.child('HarvestFlash')!, age);
      for (const [index, node] of coins.entries()) flyCoin(node, index, target, age);
    });
  }

  playSilver(silver: number, fromWorld: Point): void {
    const amount = toCount(silver);
    if (amount <= 0) return;
    const root = this._add(silverGain(amount), fromWorld);
    root.y -= 24;
    this._run(root, SILVER_SECONDS, (age) => {
      root.scale = 0.9 + 0.18 * hump(age / 0.25);
      // Fades in over 0.06 s and falls below full only in the last 0.25 s, from 0.65 s on.
      root.opacity = 255 * Math.min(age / 0.06, (SILVER_SECONDS - age) / 0.25);
    });
  }

  /**
   * Destroys all children of the node, so nothing else should be hung there. The list is emptied
   * too, or update would pose destroyed nodes.
   */
  clear(): void {
    this.node.destroyChildren();
    this._effects = [];
  }

  override update(seconds: number): void {
    if (!this.busy) return;
    for (const effect of this._effects) {
      effect.age += seconds;
      if (effect.age < effect.seconds) effect.pose(effect.age);
      else effect.root.destroy();
    }
    // The list is thinned after the loop, so that no effect is skipped while it runs.
    this._effects = this._effects.filter(({ root }) => root.isValid);
  }

  override onDisable(): void {
    this.clear();
  }

  private _add(spec: NodeSpec, { x, y }: Point): Node {
    const root = this.node.addChild(build(spec));
    root.setWorldPosition(x, y);
    return root;
  }

  private _run(root: Node, seconds: number, pose: Effect['pose']): void {
    this._effects.push({ root, age: 0, seconds, pose });
    // Sets the opening pose at once; without it, waiting coins and the silver line would show as
    // built until the next update.
    pose(0);
  }
}

/** From 0 up to 1 and back while `share` goes from 0 to 1. */
const hump = (share: number) => Math.sin(Math.PI * Math.min(1, share));

function raiseText(text: Node, age: number): void {
  const left = 1 - age / REWARD_SECONDS;
  // Slows down as it rises from 26 to 116: at half time it is already at 93.5.
  text.y = 26 + 90 * (1 - left ** 2);
  text.scale = 0.9 + 0.24 * hump(age / 0.45);
  text.opacity = (255 * left) / 0.5;
}

function spreadRing(ring: Node, age: number): void {
  ring.scale = 0.5 + 3 * age;
  ring.opacity = 255 * (1 - age / 0.35);
}

/** Along a quadratic Bézier curve that arches over start and target, each coin a little later and wider. */
function flyCoin(coin: Node, index: number, target: Point, age: number): void {
  const flown = (age - 0.1 - 0.045 * index) / 0.62;
  const share = clamp(flown, 0, 1);
  // The curve starts at 0, the root's own origin, so its first point drops out of the formula.
  // Halfway it gives control / 2 + end / 4.
  const along = (control: number, end: number) => lerp(control * share, lerp(control, end, share), share);
  coin.active = flown >= 0 && flown < 1;
  coin.x = along(target.x / 2 + 22 * (index - 2), target.x);
  coin.y = along(Math.max(0, target.y) + 80 + 8 * index, target.y);
  coin.scale = 1 - 0.6 * share;
}

const reward = (coin: number, rare: boolean): NodeSpec => ({
  name: 'HarvestReward',
  children: [
    { name: 'HarvestFlash', sprite: 'mining/board/flash' },
    ...Array<NodeSpec>(COINS).fill({ name: 'FlyingCoin', sprite: 'mining/board/coin' }),
    {
      name: 'GainText',
      label: overRock(`+${coin}`, 38, {
        color: rare ? mine.gem : '#ffef87',
        outline: { color: mine.timber, width: 4 },
      }),
    },
  ],
});

const silverGain = (silver: number): NodeSpec => ({
  name: 'SilverGain',
  children: [
    { name: 'SilverIcon', x: -99, size: [32, 32], sprite: SILVER_COIN },
    {
      name: 'SilverValue',
      x: -72,
      anchor: [0, 0.5],
      size: [204, 48],
      label: overRock(`+${silver} 银币`, 30, { color: '#dcefff', align: 'left', overflow: 'shrink' }),
    },
  ],
});
