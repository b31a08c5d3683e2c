import { stackFoundation, stackHueOf } from '#games/mining/stack/StackStart';
import type { StackBlock, StackConfig } from '#games/mining/stack/StackTypes';
import type { MirrorLog } from './MirrorLog';
import type { BlockPlaced, StackingBlock, StackRect } from './StackingMessages';

const MIN_BLOCK_SIZE = 0.001;

/** Below this, a difference in size is a rounding error. */
const EPSILON = 1e-6;

/**
 * The tower of a mirrored stacking game. Its blocks come one by one or all at once, in any order and with gaps, so
 * a block's place in the list need not be its level.
 */
export class StackRemoteTower {
  /** By rising level. */
  blocks: StackBlock[];
  /** The highest number of layers that the server has reported. */
  serverLayers = 0;

  constructor(
    private readonly _config: StackConfig,
    private readonly _log: MirrorLog,
  ) {
    this.blocks = [stackFoundation(_config)];
  }

  get topLevel(): number {
    return this.blocks.at(-1)?.level ?? 0;
  }

  /** Of the next block, even while some below it are missing here. */
  get nextLevel(): number {
    return Math.max(this.topLevel, this.serverLayers) + 1;
  }

  get perfectCount(): number {
    return this.blocks.filter((block) => block.kind === 'perfect').length;
  }

  /** Returns the count as a whole number; 0 when the server gave none. */
  takeLayers(layers: number): number {
    const counted = layers > 0 && Number.isFinite(layers) ? Math.trunc(layers) : 0;
    this.serverLayers = Math.max(this.serverLayers, counted);
    return counted;
  }

  blockFrom(rect: StackRect, level: number, playerId: string, kind?: StackBlock['kind']): StackBlock {
    return {
      level,
      x: rect.centerX,
      z: rect.centerZ,
      width: Math.max(MIN_BLOCK_SIZE, rect.width),
      depth: Math.max(MIN_BLOCK_SIZE, rect.depth),
      height: this._config.blockHeight,
      hue: stackHueOf(level),
      playerId,
      ...(kind && { kind }),
    };
  }

  /** Takes the place of a block of the same level. */
  insert(block: StackBlock): void {
    const others = this.blocks.filter(({ level }) => level !== block.level);
    this.blocks = [...others, block].sort(byLevel);
  }

  /** Takes over the tower of a snapshot. It may lack the last blocks, so those known above it stay. */
  takeBlocks(listed: StackingBlock[], layers: number): void {
    const levels = this._levelsOf(listed, layers);
    const blocks = listed.map(({ rect, memberId, kind }, i) =>
      this.blockFrom(rect, levels[i]!, memberId, kind),
    );
    if (blocks.length === 0) blocks.push(stackFoundation(this._config));
    const topLevel = blocks.sort(byLevel).at(-1)!.level;
    this.blocks = [...blocks, ...this.blocks.filter(({ level }) => level > topLevel)];
    if (layers > topLevel) {
      const merged = this.blocks.length;
      this._log.repair('快照塔比 layers 薄', { layers, placed: blocks.length, topLevel, merged });
    }
  }

  /** What falls. When the server doesn't say, it is what the moving block has lost. */
  offcutOf(placed: BlockPlaced, kept: StackBlock, moving: StackBlock | undefined): StackBlock | null {
    const { level, playerId, kind } = kept;
    const removed = placed.removed[0];
    if (removed) return this.blockFrom(removed, level, playerId, kind);
    if (kind !== 'partial' || moving?.level !== level) return null;
    const axis = moving.width - kept.width > EPSILON ? 'x' : 'z';
    const size = axis === 'x' ? 'width' : 'depth';
    const offcut = moving[size] - kept[size];
    if (offcut <= EPSILON) return null;

    const { turnId } = placed;
    this._log.repair('removed 为空，按移动块现算碎块', { turnId, axis, offcut: Number(offcut.toFixed(4)) });
    // The moving block's centre is still that of the block below, and what is kept lies off it towards the
    // side that hung over.
    const side = kept[axis] < moving[axis] ? -1 : 1;
    return { ...kept, [axis]: kept[axis] + (side * (kept[size] + offcut)) / 2, [size]: offcut };
  }

  /** Levels that can't be right are counted anew from the bottom. */
  private _levelsOf(listed: StackingBlock[], layers: number): number[] {
    const declared = listed.map(({ level }) => (Number.isFinite(level) ? Math.trunc(level) : 0));
    const rising = declared.every((level, i) => level > (declared[i - 1] ?? 0));
    if (listed.length === 0 || (rising && (layers === 0 || layers === listed.length))) return declared;

    const hasFoundation = layers > 0 && listed.length > layers;
    const foundation = hasFoundation ? declared.findIndex((level) => level <= 0) : -1;
    let next = 1;
    const assigned = declared.map((_, i) => (i === foundation ? 0 : next++));
    this._log.repair('placed_blocks layer 不可信，按报文顺序重排', { layers, declared, assigned });
    return assigned;
  }
}

function byLevel(a: StackBlock, b: StackBlock): number {
  return a.level - b.level;
}
