import { clear } from '#art/colours';
import { chance, grid, type ModelRecipe, mesh, type Swatch, times, v3 } from '#art/model';
import { down } from '#art/paint';
import { picture, type Shapes } from '#art/recipes';
import { at, box, faded, path, stroke } from '#art/shapes';

export const WATER_TILT = Math.PI / 18;

/** A point of the world at the water's surface, which rises towards the viewer. */
export const onWater = (x: number, z: number, above = 0) =>
  v3(x, -527 + Math.tan(WATER_TILT) * (z + 566) + above, z);

/** The water's colours, from the far shore to the boat. */
export const waterPicture = (colours: Swatch, marks: () => Shapes = () => '', resolution = 1) =>
  picture(256, 256, () => box(0, 0, 256, 256, 0, down(...colours)) + marks(), { resolution });

/** The net of light on the water: a sheet with a rounded hole for each cell. */
const net = () =>
  path(
    `M-128 -118 H128 V128 H-128Z ${times(340, (i) => {
      const [column, row] = [i % 20, Math.floor(i / 20)];
      const x = (column + (row % 2) / 2) * 13.2 - 128 + 4 * chance(i);
      const y = row * 14.6 - 112 + 4 * chance(i * 1.7);
      const corners = times(6, (k): [number, number] => {
        const reach = 0.86 + 0.26 * chance(i * 6 + k);
        return [x + 6.6 * reach * Math.cos((k * Math.PI) / 3), y - 7.4 * reach * Math.sin((k * Math.PI) / 3)];
      });
      const between = ([a, b]: [number, number], [c, d]: [number, number]) => `${(a + c) / 2} ${(b + d) / 2}`;
      return `M${between(corners[5]!, corners[0]!)} ${corners
        .map((corner, k) => `Q${corner} ${between(corner, corners[(k + 1) % 6]!)}`)
        .join(' ')}Z`;
    }).join('')}`,
    down('#ffffff', clear('#ffffff', 0.5), clear('#ffffff', 0.35)),
  );

/** The plain water may stand still, so its shore and waves are painted. */
const waves = () =>
  box(0, -128, 256, 11, 0, '#ffffff') +
  faded(0.35, net()) +
  faded(
    0.45,
    times(150, (i) =>
      at(chance(i) * 256 - 128, chance(i * 3.7) * 190 - 112, stroke('M-4 0q2 1.2 4 0t4 0', '#ffffff', 0.45)),
    ).join(''),
  );

/** A level sheet about the water's centre, which the game tilts. `far` is the z of its far edge at an x. */
function sheet(name: string, columns: number, rows: number, far: (x: number) => number) {
  const shape = grid(columns, rows, (u, v) => {
    const x = u * 6400 - 3200;
    return v3(x, 0, (3500 + (far(x) - 3500) * v + 566) / Math.cos(WATER_TILT));
  });
  const uv = shape.getAttribute('uv');
  for (let i = 0; i < uv.count; i++) uv.setY(i, 1 - uv.getY(i));
  return mesh(name, shape);
}

export const models: Record<string, ModelRecipe> = {
  'fishing/models/water': {
    picture: waterPicture(['#b4f3ea', '#7fe2ee', '#5fd2f2', '#4cc2f0', '#45b6ec']),
    build: () => sheet('water', 32, 32, () => -1100),
  },
  'fishing/models/still_water': {
    picture: waterPicture(['#9cecea', '#6cd8f0', '#4cc2f0', '#389fe0', '#3094dc'], waves, 3),
    build: () => sheet('water', 64, 4, (x) => -860 + x * x * 0.00016 - 45 * Math.sin(x / 260)),
  },
};
