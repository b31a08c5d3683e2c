import * as T from 'three';
import type { Tone } from './colours';
import { down } from './paint';
import { type PictureRecipe, picture, type Shapes } from './recipes';
import { at, box, each } from './shapes';

/** How a 3D model is made. All its meshes wear one picture, so another picture dresses it anew. */
export interface ModelRecipe {
  picture: PictureRecipe;
  /** Its clips are the result's `animations`. */
  build: () => T.Object3D;
  /** The nodes that the game's code asks for by name. A real model must have them, too. */
  usedByCode?: string[];
}

type Shape = T.BufferGeometry;
type Nested = Shape | Nested[];
/** Colours from top to bottom. */
export type Swatch = Tone | readonly string[];

export const v3 = (x = 0, y = 0, z = 0) => new T.Vector3(x, y, z);
export const times = <R>(count: number, make: (index: number) => R): R[] =>
  Array.from({ length: count }, (_, i) => make(i));
/** A number from 0 to 1 that looks random, and is the same in every build. */
export const chance = (n: number) => Math.abs(Math.sin(n * 61.7 + 2) * 917.3) % 1;

/** A rotation by degrees: about x first, then z, then y. */
export function turn(x: number, y: number, z: number): T.Quaternion {
  const { degToRad } = T.MathUtils;
  return new T.Quaternion().setFromEuler(new T.Euler(degToRad(x), degToRad(y), degToRad(z), 'YZX'));
}

/** A model's picture: a painting of 512 × 384 with (0, 0) at its upper left, and up to eight swatches below it. */
export const modelPicture = (
  swatches: readonly Swatch[],
  painting: () => Shapes = () => '',
  resolution = 1,
) =>
  picture(
    512,
    512,
    () =>
      at(
        -256,
        -256,
        painting() + each(swatches, (colours, i) => box(i * 64 + 32, 448, 64, 128, 0, down(...colours))),
      ),
    { resolution },
  );

// All shapes are smooth grids, so that a slightly larger copy of their back makes an outline.

export function grid(columns: number, rows: number, point: (u: number, v: number) => T.Vector3): Shape {
  const shape = new T.PlaneGeometry(1, 1, columns, rows);
  const [position, uv] = [shape.getAttribute('position'), shape.getAttribute('uv')];
  for (let i = 0; i < uv.count; i++) position.setXYZ(i, ...point(uv.getX(i), uv.getY(i)).toArray());
  shape.computeVertexNormals();
  return shape;
}

export const blob = (x: number, y = x, z = x, detail = 10) =>
  new T.SphereGeometry(1, detail + 2, detail - 2).scale(x, y, z);

export const ring = (radius: number, thickness: number, detail = 20) =>
  new T.TorusGeometry(radius, thickness, 6, detail);

/** A smooth outline, as radius and height in turn, spun about the y axis. */
export function lathe(outline: number[], sides = 12, rows = 14): Shape {
  const points = times(outline.length / 2, (i) => new T.Vector2().fromArray(outline, i * 2));
  return new T.LatheGeometry(new T.SplineCurve(points).getPoints(rows), sides);
}

export const tube = (radius: number, steps: number, point: (share: number) => T.Vector3) =>
  new T.TubeGeometry(new T.CatmullRomCurve3(times(steps + 1, (i) => point(i / steps))), steps, radius, 8);

/** A fin or a leaf, standing on the origin. */
export const blade = (length: number, width: number, thickness: number) =>
  lathe([0, 0, 0.55, 0.2, 1, 0.66, 0.7, 0.93, 0, 1], 8, 8).scale(thickness, length, width);

/** Lays a shape on the painting of its `modelPicture`, or on the swatch of that number. */
export function wear(
  shape: Shape,
  swatch: number | 'painting',
  where = (u: number, v: number, _point: T.Vector3): [number, number] => [u, v],
): Shape {
  const [position, uv] = [shape.getAttribute('position'), shape.getAttribute('uv')];
  for (let i = 0; i < uv.count; i++) {
    const [u, v] = where(uv.getX(i), uv.getY(i), v3().fromBufferAttribute(position, i));
    if (swatch === 'painting') uv.setXY(i, u, 0.745 - v * 0.74);
    else uv.setXY(i, (swatch + 0.5) / 8, 0.98 - v * 0.21);
  }
  return shape;
}

const flatten = (shapes: Nested): Shape[] => (Array.isArray(shapes) ? shapes.flatMap(flatten) : [shapes]);

/** One shape of many, which then costs one draw call. */
export function join(...shapes: Nested[]): Shape {
  const parts = flatten(shapes);
  const whole = new T.BufferGeometry();
  for (const [name, size] of Object.entries({ position: 3, normal: 3, uv: 2 })) {
    const values = parts.flatMap((part) => [...part.getAttribute(name).array]);
    whole.setAttribute(name, new T.Float32BufferAttribute(values, size));
  }
  let count = 0;
  return whole.setIndex(
    parts.flatMap((part) => {
      const first = count;
      count += part.getAttribute('uv').count;
      return [...part.index!.array].map((i) => first + i);
    }),
  );
}

export function named<O extends T.Object3D>(name: string, object: O, ...children: T.Object3D[]): O {
  object.name = name;
  for (const child of children) object.add(child);
  return object;
}

export const mesh = (name: string, ...shapes: Nested[]) =>
  named(name, new T.Mesh(join(shapes), new T.MeshStandardMaterial()));

/** Bones that each hang on the one before, a `step` apart. */
export function chain(name: string, count: number, step: T.Vector3): T.Bone[] {
  const bones = times(count, (i) => named(`${name}_${i}`, new T.Bone()));
  for (let i = 1; i < count; i++) bones[i - 1]!.add(bones[i]!.translateOnAxis(step, 1));
  return bones;
}

/** Hangs a mesh on a row of bones; `along` tells where a point lies among them, such as 1.5. */
export function skin(
  { name, geometry, material }: T.Mesh,
  bones: T.Bone[],
  along: (point: T.Vector3) => number,
) {
  const position = geometry.getAttribute('position');
  const places = times(position.count, (i) =>
    T.MathUtils.clamp(along(v3().fromBufferAttribute(position, i)), 0, bones.length - 1.001),
  );
  const indices = places.flatMap((place) => [Math.floor(place), place % 1 ? Math.ceil(place) : 0, 0, 0]);
  const weights = places.flatMap((place) => [1 - (place % 1), place % 1, 0, 0]);
  geometry.setAttribute('skinIndex', new T.Uint16BufferAttribute(indices, 4));
  geometry.setAttribute('skinWeight', new T.Float32BufferAttribute(weights, 4));
  bones[0]!.updateWorldMatrix(true, true);
  const skinned = named(name, new T.SkinnedMesh(geometry, material));
  skinned.bind(new T.Skeleton(bones), new T.Matrix4());
  return skinned;
}

const STEPS = 24;

/** Records a clip: `pose` moves the bones for each share of its length. */
export function record(name: string, seconds: number, bones: T.Bone[], pose: (share: number) => void) {
  const moments = times(STEPS + 1, (step) => (step / STEPS) * seconds);
  const keys = moments.map((moment) => {
    pose(moment / seconds);
    return bones.map((bone) => ({ place: bone.position.toArray(), turned: bone.quaternion.toArray() }));
  });
  const tracks = bones.flatMap((bone, i) => [
    new T.VectorKeyframeTrack(
      `${bone.name}.position`,
      moments,
      keys.flatMap((key) => key[i]!.place),
    ),
    new T.QuaternionKeyframeTrack(
      `${bone.name}.quaternion`,
      moments,
      keys.flatMap((key) => key[i]!.turned),
    ),
  ]);
  return new T.AnimationClip(name, seconds, tracks).optimize();
}
