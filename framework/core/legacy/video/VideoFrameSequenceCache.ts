/*
 * Keeps the frames that players have recorded in one map, so that a later player of the same
 * address can show them without decoding the video again. `set` takes a hold on every texture it
 * stores, and `drop`, through which both `remove` and `clear` go, gives it back. Memory use is
 * summed from the stored frames on each request, so there is no running total to keep in step.
 */
import { eachProgram } from '#framework/core/program';
import type { VideoTexture } from './VideoTexture';

export interface SequenceFrame {
  readonly texture: VideoTexture;
  /** The video's position in seconds. */
  readonly timestamp: number;
}

type Sequence = readonly SequenceFrame[];

/**
 * Undefined until `eachProgram` has run the callback below, so nothing may use the cache earlier.
 */
let cache: Map<string, Sequence>;
eachProgram(() => {
  cache = new Map();
});

const bytesOf = (frames: Sequence) => frames.reduce((sum, { texture }) => sum + texture.bytes, 0);
const megabytes = (bytes: number) => `${(bytes / 2 ** 20).toFixed(2)}MB`;

/** The recorded frames of videos by address. It holds their textures, and so does each player that shows them. */
export class VideoFrameSequenceCache {
  /**
   * In bytes. A frame of 640 × 720 takes 1,843,200, so 113 of them fit.
   */
  static readonly MEMORY_LIMIT = 200 * 2 ** 20;

  static get memoryUsage(): number {
    return bytesOf([...cache.values()].flat());
  }

  /**
   * A recording without frames counts as missing, so a caller may read the first frame of what it
   * gets.
   */
  static get(url: string): Sequence | undefined {
    const frames = cache.get(normalised(url));
    return frames?.length ? frames : undefined;
  }

  /** The first recording of an address stays. One that doesn't fit empties the cache, and is stored in any case. */
  static set(url: string, frames: Sequence): void {
    const key = normalised(url);
    if (cache.has(key)) return;
    // Held before the cache may be cleared: a texture that a stored entry shares would otherwise
    // lose its last holder there and be freed.
    for (const { texture } of frames) texture.hold();
    if (this.memoryUsage + bytesOf(frames) > this.MEMORY_LIMIT) this.clear();
    // A copy, because the player empties its own array when it drops its frames.
    cache.set(key, [...frames]);
  }

  static remove(url: string): boolean {
    return drop(normalised(url));
  }

  static clear(): void {
    for (const key of cache.keys()) drop(key);
  }

  static getMemoryInfo(): { used: number; limit: number; count: number; totalFrames: number } {
    const totalFrames = [...cache.values()].flat().length;
    return { used: this.memoryUsage, limit: this.MEMORY_LIMIT, count: cache.size, totalFrames };
  }

  static printCache(): void {
    console.log('=== VideoFrameSequenceCache 缓存内容 ===');
    console.log(`缓存的视频数量: ${cache.size}`);
    console.log(`总内存使用: ${megabytes(this.memoryUsage)} / ${megabytes(this.MEMORY_LIMIT)}`);
    if (cache.size === 0) console.log('缓存为空');
    for (const [index, [url, frames]] of [...cache].entries()) {
      console.log(`--- 缓存 ${index + 1}: ${url} ---`);
      console.log(`  帧数量: ${frames.length}\n  内存占用: ${megabytes(bytesOf(frames))}`);
      printFrames(frames);
    }
  }

  static printCacheByUrl(url: string): void {
    const frames = this.get(url);
    if (!frames) {
      console.warn(`未找到URL的缓存: ${url}`);
      return;
    }
    console.log(`=== ${url} 的缓存帧信息 ===\n总帧数: ${frames.length}`);
    printFrames(frames);
  }
}

/**
 * Releases the cache's holds only; a texture that a player still holds lives on. An unknown key
 * releases nothing and gives false.
 */
function drop(key: string): boolean {
  for (const { texture } of cache.get(key) ?? []) texture.release();
  return cache.delete(key);
}

/** Without query and fragment. */
function normalised(url: string): string {
  try {
    const { origin, pathname } = new URL(url, globalThis.location?.href);
    return origin + pathname;
  } catch {
    return url;
  }
}

function printFrames(frames: Sequence): void {
  console.table(
    frames.map(({ texture, timestamp }, index) => ({
      索引: index,
      时间戳: timestamp.toFixed(3),
      纹理尺寸: `${texture.width}x${texture.height}`,
      '内存(KB)': (texture.bytes / 1024).toFixed(1),
    })),
  );
}
