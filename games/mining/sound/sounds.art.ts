import type { Samples } from '#art/recipes';
import { loop, type Note, run, sound } from '#art/sound';
import { sounds as kit, scale } from '#art/sounds';

const { C, D, E, G, A } = scale;

/** Iron on stone. */
const clink = (at: number, pitch: number, volume: number): Note[] => [
  { pitch, at, seconds: 0.16, wave: 'bell', volume },
  { pitch: 7000, at, seconds: 0.03, wave: 'noise', volume: volume * 0.8 },
];

/** The evening at the camp: an ambling tune in the major, over a plucked bass. */
function roomMusic(): Samples {
  const beat = 0.3;
  const tune = [
    [G / 2, C, E, 0, G, 0, E, G],
    [A, 0, G, E, C, 0, 0, 0],
    [D, E, G, 0, A, G, E, C],
    [D, 0, E, D, C, 0, 0, 0],
  ].flat();
  const bass = [C, G, A / 2, E, D, A, G / 2, D].map((pitch) => pitch / 4);
  const chords = [E, G, E, A, D, A, D, G].map((pitch) => pitch / 2);
  return loop(
    tune.length * beat,
    ...run(tune, beat, { seconds: 1.1, wave: 'marimba', volume: 0.2, attack: 0.01 }),
    ...run(bass, 4 * beat, { seconds: 1.8, wave: 'marimba', volume: 0.2, attack: 0.015 }),
    ...run(chords, 4 * beat, { at: 2 * beat, seconds: 1.2, volume: 0.11, attack: 0.03 }),
  );
}

/** Down the mine: a work song in the minor, with a pickaxe on the off-beat. */
function mineMusic(): Samples {
  const beat = 0.22;
  const tune = [
    [A / 2, 0, C, D, E, 0, E, G],
    [E, D, C, D, E, 0, 0, 0],
    [A, 0, G, E, G, 0, E, D],
    [C, D, E, G / 2, A / 2, 0, 0, 0],
  ].flat();
  const bass = [A / 2, C, D, E / 2].flatMap((root) => [root, root * 1.5, root, root * 1.5]);
  return loop(
    tune.length * beat,
    ...run(tune, beat, { seconds: 0.6, wave: 'marimba', volume: 0.2 }),
    ...run(
      bass.map((pitch) => pitch / 4),
      2 * beat,
      { seconds: 0.5, wave: 'marimba', volume: 0.24 },
    ),
    ...Array.from({ length: 8 }, (_, i) => clink((4 * i + 2) * beat, i % 2 ? E * 4 : A * 2, 0.05)).flat(),
  );
}

const clips: Record<string, () => Samples> = {
  bgm_jinhaihu: roomMusic,
  bgm_siwanggu: mineMusic,
  // The winch lets go, and the rope runs out.
  shoot: () =>
    sound(
      { pitch: [5200, 900], seconds: 0.34, wave: 'noise', volume: 0.4, attack: 0.04 },
      ...run([900, 1050, 1200, 1350, 1500], 0.04, { seconds: 0.03, wave: 'marimba', volume: 0.25 }),
    ),
  clamp: () =>
    sound(...clink(0, A * 2, 0.4), ...clink(0.06, E * 2, 0.5), { pitch: [240, 110], seconds: 0.12 }),
  rock_break: () =>
    sound(
      { pitch: [170, 55], seconds: 0.25, volume: 0.7 },
      { pitch: [2600, 350], seconds: 0.32, wave: 'noise', volume: 0.6 },
      ...run([1700, 1200, 1500], 0.07, { at: 0.12, seconds: 0.05, wave: 'noise', volume: 0.25 }),
    ),
  coin: () => sound(...run([G * 2, C * 4, E * 4], 0.06, { seconds: 0.32, wave: 'bell', volume: 0.35 })),
  ui_button: kit.click,
  countdown: kit.countdown,
};

export const sounds = Object.fromEntries(
  Object.entries(clips).map(([name, make]) => [`mining/audio/${name}`, make]),
);
