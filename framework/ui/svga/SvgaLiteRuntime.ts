import { base64ToArrayBuffer } from '#framework/core/helpers/base64';
import { eachProgram } from '#framework/core/program';
import { browserSvga } from './browserSvga';
import type { SvgaCanvas, SvgaFacility, SvgaMovie, SvgaParser, SvgaPlayer } from './SvgaFacility';

/** What a caller keeps for one playing movie. */
export interface SvgaSlot {
  canvas: SvgaCanvas;
  player: SvgaPlayer;
  /** A local object address to release with the slot. */
  blobUrl?: string;
}

/** Only a parser or a player that hangs takes this long. */
const TIME_LIMIT_MS = 20_000;

let runtime: {
  facility: SvgaFacility;
  parser: Promise<SvgaParser> | null;
  /** The tail of the load queue; it never fails. */
  queue: Promise<unknown>;
  failRunningLoad: ((error: Error) => void) | null;
};
eachProgram(() => {
  runtime = { facility: browserSvga, parser: null, queue: Promise.resolve(), failRunningLoad: null };
});

/** Lets the running game play its movies without a browser's worker and canvas. */
export function useSvgaFacility(facility: SvgaFacility): void {
  runtime.facility = facility;
}

export function createSvgaCanvas(size: number): SvgaCanvas {
  return runtime.facility.createCanvas(size);
}

/** Parses an SVGA file. Loads run in turn, since the parser would mix up the answers of two. */
export async function loadSvgaFromBase64(base64: string): Promise<SvgaMovie> {
  const file = new Uint8Array(base64ToArrayBuffer(base64));
  const state = runtime;
  const load = state.queue.then(() => parse(file));
  state.queue = load.catch(() => {});
  return load;
}

/** A player that is playing the movie in an endless loop. */
export async function mountLoopingPlayer(canvas: SvgaCanvas, movie: SvgaMovie): Promise<SvgaPlayer> {
  const player = await runtime.facility.createPlayer(canvas);
  try {
    await inTime(player.mount(movie));
    player.start();
    return player;
  } catch (error) {
    destroySvgaSlot({ canvas, player });
    throw error;
  }
}

/** Loads a file and plays it on a canvas of its own. */
export async function playSvga(base64: string, size: number): Promise<SvgaSlot> {
  const movie = await loadSvgaFromBase64(base64);
  const canvas = createSvgaCanvas(size);
  return { canvas, player: await mountLoopingPlayer(canvas, movie) };
}

/** Never throws, also for a slot that was destroyed before. */
export function destroySvgaSlot(slot: SvgaSlot | null | undefined): void {
  if (!slot) return;
  const { canvas, player, blobUrl } = slot;
  for (const step of ['stop', 'clear', 'destroy'] as const) quietly(() => player[step]());
  if (blobUrl) quietly(() => URL.revokeObjectURL(blobUrl));
  canvas.remove();
}

/** Ends the parser's worker and fails the load that it was busy with. The next load makes a new parser. */
export function destroySharedParser(): void {
  const state = runtime;
  state.parser?.then((parser) => parser.destroy()).catch(() => {});
  state.parser = null;
  state.failRunningLoad?.(new Error('The SVGA parser was destroyed'));
}

class SvgaTimeout extends Error {}

async function parse(file: Uint8Array): Promise<SvgaMovie> {
  const state = runtime;
  const destroyed = new Promise<never>((_, reject) => {
    state.failRunningLoad = reject;
  });
  state.parser ??= state.facility.createParser().catch((error) => {
    state.parser = null;
    throw error;
  });
  try {
    return await inTime(Promise.race([destroyed, state.parser.then((parser) => parser.load(file))]));
  } catch (error) {
    // Its late answer would be taken for that of the next load.
    if (error instanceof SvgaTimeout) destroySharedParser();
    throw error;
  } finally {
    state.failRunningLoad = null;
  }
}

function inTime<T>(work: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new SvgaTimeout('SVGA took too long')), TIME_LIMIT_MS);
    work.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}

function quietly(work: () => void): void {
  try {
    work();
  } catch {
    // It was ended before.
  }
}
