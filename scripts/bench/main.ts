import type { Side } from './scene';
import type { throughEngine } from './throughEngine';

// Each side lives in a frame of its own, so that neither's objects slow down the other's copy of the library.
// They take turns frame by frame: whatever else the machine does hits both alike.

const WARM_UP = 300;
const FRAMES = 400;
const [RED, BLUE] = [0, 2];

type EngineSide = Awaited<ReturnType<typeof throughEngine>>;

function open<S extends Side>(name: string): Promise<S> {
  const frame = Object.assign(document.createElement('iframe'), { src: `?side=${name}` });
  document.body.append(frame);
  return new Promise((ready) => Object.assign(frame, { ready }));
}

/** What a side has drawn. Reading it also waits for the graphics card, which keeps that out of the next timing. */
function pixelsOf({ canvas }: Side, width = canvas.width, height = canvas.height): Uint8Array {
  const gl = canvas.getContext('webgl2')!;
  const pixels = new Uint8Array(width * height * 4);
  gl.readPixels(0, 0, width, height, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
  return pixels;
}

/**
 * Sprites are red and must cover the same pixels on both sides, or one side could win by not moving them.
 * Labels are blue; each side sets its letters in its own way, so only their amount is compared.
 */
function checkSameScene(sides: Side[], time: number): void {
  const [one, other] = sides.map((side) => {
    side.frame(time);
    return pixelsOf(side);
  }) as [Uint8Array, Uint8Array];
  const sum = (pixels: Uint8Array, part: number) =>
    pixels.reduce((total, value, i) => (i % 4 === part ? total + value : total), 0);
  const difference = one.map((value, i) => Math.abs(value - other[i]!));
  const [sprites, labels] = [sum(difference, RED) / sum(other, RED), sum(one, BLUE) / sum(other, BLUE) - 1];
  if (!(sprites < 0.15 && Math.abs(labels) < 0.15))
    throw new Error(`The two sides draw different scenes: sprites differ by ${sprites}, labels by ${labels}`);
}

function timed(work: () => void): number {
  const start = performance.now();
  work();
  return performance.now() - start;
}

const median = (times: number[]) => [...times].sort((a, b) => a - b)[times.length >> 1]!;

/** Median script time of a frame, in milliseconds. */
async function measure(): Promise<{ engine: number; bare: number; still: number }> {
  if (!crossOriginIsolated) throw new Error('The clock is too coarse in a page that is not isolated');
  const [engine, bare] = await Promise.all([open<EngineSide>('engine'), open('bare')]);
  const times = new Map<Side, number[]>([
    [engine, []],
    [bare, []],
  ]);
  for (let i = 1; i <= WARM_UP + FRAMES; i++) {
    for (const side of i % 2 ? [engine, bare] : [bare, engine]) {
      await new Promise((go) => setTimeout(go));
      const time = timed(() => side.frame(i / 60));
      pixelsOf(side, 1, 1);
      if (i > WARM_UP) times.get(side)?.push(time);
    }
  }
  checkSameScene([engine, bare], (WARM_UP + FRAMES + 1) / 60);
  // One still frame is shorter than a tick of the clock, so a hundred are timed together.
  const hundredStill = () => {
    for (let i = 0; i < 100; i++) engine.stillFrame();
  };
  const still = median(Array.from({ length: 21 }, () => timed(hundredStill) / 100));
  return { engine: median(times.get(engine)!), bare: median(times.get(bare)!), still };
}

const sides: Record<string, () => Promise<Side>> = {
  engine: async () => (await import('./throughEngine')).throughEngine(),
  bare: async () => (await import('./bare')).bare(),
};
const side = sides[new URLSearchParams(location.search).get('side') ?? ''];
if (side) side().then((frameElement as unknown as { ready(side: Side): void }).ready);
else Object.assign(window, { measure });
