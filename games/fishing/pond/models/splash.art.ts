import { Group } from 'three';
import { blob, chance, grid, type ModelRecipe, mesh, modelPicture, named, times, v3, wear } from '#art/model';

const { sin, cos, abs, PI } = Math;
const [WATER, FOAM] = [0, 1];

/** A wall of water that flares out into nine points, higher at the back; `over` goes up its outside and down its inside. */
function wall(around: number, over: number) {
  const point = 1.5 + 1.3 * (1 - abs(sin(around * 9 * PI))) ** 1.3;
  const up = sin(over * PI) * point * (1 + 0.3 * sin(around * 2 * PI) + 0.12 * sin(around * 8 * PI));
  return v3(1.25 + 0.2 * cos(over * PI) + 0.16 * up ** 2, up - 0.2).applyAxisAngle(v3(0, 1), around * 2 * PI);
}

const crown = () =>
  mesh(
    'crown',
    wear(grid(72, 8, wall), WATER, (u, v) => [u, sin(v * PI)]),
    times(9, (i) => wear(blob(0.21, 0.25, 0.21, 8), FOAM).translate(...wall(i / 9, 0.5).toArray())),
    times(14, (i) =>
      wear(blob(0.3 + chance(i) * 0.25, 0.3, 0.42, 8), FOAM)
        .translate(1.6, -0.1, 0)
        .rotateY(i * 0.449),
    ),
  );

export const models: Record<string, ModelRecipe> = {
  'fishing/models/splash': {
    usedByCode: ['drop'],
    picture: modelPicture(
      [
        ['#ffffff', '#b8f0ff', '#6fd4fa', '#55c4f4'],
        ['#ffffff', '#c5f3ff'],
      ],
      undefined,
      0.25,
    ),
    // The game throws many copies of the drop.
    build: () => named('splash', new Group(), crown(), mesh('drop', wear(blob(1, 1.25, 1, 8), FOAM))),
  },
};
