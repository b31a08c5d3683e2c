/*
 * Models the fishing rod with its line, the reel and the bobber, and records the rod's animation
 * clips. The pole and the line are each skinned to a row of bones. A clip asks its pose function
 * for a few plain values at each moment, turns the pole's bones by them, and then strings the line
 * from the resulting tip to the hook. The order matters, since the tip is known only once the pole
 * is bent.
 */
import {
  Bone,
  CylinderGeometry,
  Group,
  MathUtils,
  QuadraticBezierCurve3,
  SphereGeometry,
  type Vector3,
} from 'three';
import { tone } from '#art/colours';
import {
  blade,
  blob,
  chain,
  grid,
  lathe,
  type ModelRecipe,
  mesh,
  modelPicture,
  named,
  record,
  ring,
  type Swatch,
  skin,
  times,
  tube,
  turn,
  v3,
  wear,
} from '#art/model';
import { down } from '#art/paint';
import { box } from '#art/shapes';
import { onWater } from './water.art';

const { sin, cos, max, PI } = Math;
/**
 * Places in the list of swatches that `rodPicture` builds, so the two must keep the same order.
 */
const [GRIP, GOLD, TRIM, WHITE, CASE, CREAM, STEEL] = [0, 1, 2, 3, 4, 5, 6];
const LENGTH = 1400;
const HOME = v3(385, 560, 3110);
/** The clips are posed for the fishing stance, in which the rod stands so far to the left of its home. */
const STANCE_SHIFT = 120;

/** Rod, reel and bobber share one layout, so one picture makes a rod's skin. */
export const rodPicture = (pole: Swatch, grip: Swatch, trim: Swatch, reelCase: Swatch) =>
  modelPicture([grip, tone.gold, trim, ['#ffffff', '#ffffff'], reelCase, tone.milk, tone.stone], () =>
    box(256, 192, 512, 384, 0, down(...pole)),
  );

function poleMesh() {
  // The pole's radius, from 12.5 at the foot to 5 at the tip.
  const girth = (y: number) => MathUtils.lerp(12.5, 5, y / LENGTH);
  const collar = (y: number, r: number, h: number, swatch: number) =>
    wear(lathe([0, 0, r * 0.9, h * 0.06, r, h / 2, r * 0.9, h * 0.94, 0, h], 10, 8), swatch).translate(
      0,
      y - h / 2,
      0,
    );
  // The ring hangs clear of the pole on its -x side: at 560 the radius is 9.5, so the ring's
  // middle lies 23 out.
  const guide = (y: number) => [
    collar(y, girth(y) + 3.5, 36, TRIM),
    wear(ring(girth(y) + 3, 2.6, 12), STEEL).translate(-girth(y) * 2 - 4, y, 0),
  ];
  return mesh(
    'pole',
    wear(
      grid(8, 28, (u, v) =>
        v3(sin(u * 2 * PI), 0, cos(u * 2 * PI))
          .multiplyScalar(girth(v * LENGTH))
          .setY(v * LENGTH),
      ),
      'painting',
    ),
    [
      collar(-20, 21, 360, GRIP),
      collar(160, 21, 22, TRIM),
      collar(310, 18, 100, GRIP),
      collar(366, 18, 18, TRIM),
    ],
    [560, 780, 1000, 1200].map(guide),
    wear(blob(11), TRIM).translate(0, LENGTH, 0),
  );
}

/** As seen in the world; lift, swing and bend are degrees. */
interface Pose {
  /**
   * 0 lays the rod level, pointing to -z, and 90 stands it upright.
   */
  lift: number;
  swing: number;
  bend: number;
  /**
   * How far the middle of the line is pulled down and to the left; at 0 the line is straight.
   */
  slack: number;
  /**
   * Where the line ends. The clip changes this vector in place, so a pose must give a new one at
   * each call.
   */
  hook: Vector3;
}

/** The pole bends along `rod_0` to `rod_7`; the line runs from its tip to the hook at `line_13`. */
function rod() {
  // Eight bones 200 apart. A point's height picks its bones: 500 gives 2.5, halfway between
  // `rod_2` and `rod_3`.
  const pole = chain('rod', 8, v3(0, LENGTH / 7, 0));
  // The other 13 are direct children of `line_0` and not a chain, so each can be placed by its own
  // offset from the tip. The thread has 13 segments of 100, which puts a ring of its points at
  // each bone.
  const line = times(14, (i) => named(`line_${i}`, new Bone()).translateY(i * 100));
  line[0]!.add(...line.slice(1));
  const thread = mesh(
    'line',
    wear(new CylinderGeometry(2.2, 2.2, 1300, 5, 13, true).translate(0, 650, 0), WHITE),
  );
  const model = named(
    'fishing_rod',
    new Group(),
    pole[0]!,
    line[0]!,
    skin(poleMesh(), pole, (p) => (p.y / LENGTH) * 7),
    skin(thread, line, (p) => p.y / 100),
  );

  /** The game turns the whole rod by `turned` in this motion, which the clip undoes. */
  const clip = (
    name: string,
    seconds: number,
    turned: [number, number, number],
    pose: (share: number, wave: number) => Pose,
  ) =>
    record(name, seconds, [...pole, ...line], (t) => {
      // `wave` makes one full sine over the clip and is 0 at both ends, so a pose that moves only
      // by it loops without a jump.
      const { lift, swing, bend, hook, slack } = pose(t, sin(t * 2 * PI));
      const back = turn(...turned).invert();
      // The bend grows with the bone's number, so the pole curves most near its tip. The first
      // bone's turn is replaced on the next line by the aim of the whole rod.
      for (const [i, bone] of pole.entries()) bone.quaternion.copy(turn(-bend * i * 0.16, 0, bend * i * 0.2));
      pole[0]!.quaternion.copy(back).multiply(turn(lift - 90, swing, 0));
      const tip = pole[7]!.getWorldPosition(v3());
      // Brings the hook from the world into the rod's own space, measured from the tip. At the
      // start of the strike, (80, 0, 2100) less the home and plus the shift is (-185, -560,
      // -1010), from which the tip is then taken.
      const end = hook.sub(HOME).add(v3(STANCE_SHIFT)).applyQuaternion(back).sub(tip);
      const curve = new QuadraticBezierCurve3(v3(), v3(-slack, -slack).addScaledVector(end, 0.5), end);
      line[0]!.position.copy(tip);
      for (const [i, bone] of line.entries()) {
        // `line_0` sits at the tip and carries the others, so turning it would swing the whole
        // line off its curve.
        if (i === 0) continue;
        bone.position.copy(curve.getPoint(i / 13));
        bone.quaternion.setFromUnitVectors(v3(0, 1), curve.getTangent(i / 13));
      }
    });

  model.animations = [
    clip('00_strike', 0.9, [0, 0, 0], (t, s) => ({
      lift: 28 + 16 * max(s, s / 2),
      swing: 1 + 12 * sin(t * PI),
      bend: 4.5 - 5 * s,
      slack: 70,
      hook: v3(80, 900 * sin(t * PI), 2100),
    })),
    // A bite: the tip is jerked down and springs back.
    clip('02_pull', 1.2, [0, -20, 0], (t, s) => {
      // 0 at both ends, so the clip can loop. The power of 0.4 brings the peak forward to t =
      // 0.18, about 0.2 seconds in, and leaves the rest for springing back.
      const jerk = sin(PI * t ** 0.4) ** 3;
      return {
        lift: 36 - 5 * jerk,
        swing: -5 - 2 * jerk,
        bend: 8 + 8 * jerk,
        slack: 0,
        hook: onWater(80 + 60 * s, 2100, -60 - 240 * jerk),
      };
    }),
    clip('03_detour', 1.6, [30, -20, 40], (_, s) => ({
      lift: 40,
      swing: -8,
      bend: 15 + s,
      slack: 0,
      hook: onWater(130 + 150 * s, 2100, -600),
    })),
    clip('04_harvest', 1.4, [0, -20, 0], (t) => ({
      lift: 44 + 6 * t,
      swing: -5,
      bend: 12 - 3 * t,
      slack: 0,
      hook: v3(80, 0, 2100).lerp(v3(-90, 1000, 2200), 1 - (1 - t) ** 5),
    })),
    clip('01_idle', 3, [0, 0, 0], (_, s) => ({
      lift: 28 + 0.5 * s,
      swing: 1,
      bend: 4.5 + 0.4 * s,
      slack: 50 + 14 * s,
      hook: v3(80, 50, 2100),
    })),
  ];
  // Set after the clips are recorded: until then the model stands at the origin, so the tip's
  // world position is also its place within the model.
  model.position.copy(HOME);
  return model;
}

function reel() {
  const crank = mesh(
    'Crank',
    wear(blob(46, 46, 20, 18), CASE),
    wear(ring(44, 7, 24), GOLD).translate(0, 0, 8),
  );
  // `FishingRodReel` turns this mesh about its z axis, so the parts are laid out around that axis.
  // The five studs start at 36° and stand 72° apart, which lets the handle's arm, along x, pass
  // between two of them.
  const wheel = mesh(
    'Wheel',
    wear(blob(35, 35, 9, 16), CREAM).translate(0, 0, 16),
    times(5, (i) =>
      wear(blob(6, 6, 3, 8), CASE)
        .translate(20, 0, 24)
        .rotateZ(i * 1.257 + 0.63),
    ),
    wear(blob(9), GOLD).translate(0, 0, 27),
    wear(
      tube(4.5, 2, (t) => v3(t * 50, 0, 30)),
      GOLD,
    ),
    wear(blob(13, 13, 16), TRIM).translate(52, 0, 42),
  );
  return named('reel', new Group(), crank, wheel);
}

/** It leans away from the camera, which looks down on it, to show its white half. */
const bobber = () =>
  mesh(
    'bobber',
    wear(new SphereGeometry(0.1, 16, 6, 0, 2 * PI, 0, 1.25), TRIM),
    wear(blob(0.098, 0.098, 0.098, 16), WHITE),
    wear(blade(0.16, 0.016, 0.016), WHITE).translate(0, 0.06, 0),
    wear(blob(0.03), GOLD).translate(0, 0.22, 0),
  ).rotateX(-PI / 10);

const picture = rodPicture(['#ffe27a', '#ffc93c', '#ffb52e'], ['#4a90d8', '#3a70c0'], tone.red, tone.blue);

export const models: Record<string, ModelRecipe> = {
  'fishing/models/rod': { picture, build: rod, usedByCode: ['rod_0', 'line', 'line_13'] },
  'fishing/models/reel': { picture, build: reel, usedByCode: ['Crank', 'Wheel'] },
  'fishing/models/bobber': { picture, build: bobber },
};
