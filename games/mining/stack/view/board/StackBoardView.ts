import { Game } from '#engine/scene/Game';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { Graphics } from '#engine/view/Graphics';
import { Sprite } from '#engine/view/Sprite';
import { sampleStackMotion, stackPlacementAgeMs } from '#games/mining/stack/StackMath';
import { stackFoundation } from '#games/mining/stack/StackStart';
import type { StackBlock, StackPlacement, StackState } from '#games/mining/stack/StackTypes';
import { STAGE_HEIGHT, STAGE_WIDTH } from '#games/mining/stack/view/game/StackLayout';
import { StackBoardLog } from './StackBoardLog';
import { ISO_WIDTH, StackCamera } from './StackCamera';
import { type Fall, LARGEST_SHAPE, StackPainter } from './StackPainter';

/** Bounds the work of a frame, since all is drawn anew. */
const MOST_BLOCKS = 34;
const MOST_RINGS = 4;
const FALL_SECONDS = 0.95;
/** What a miss does to the room. */
const TREMOR = 16;
const DARKNESS = 165;
const DUSK_SECONDS = 0.12;
/** The light of the block that missed, by the seconds that it lags behind: it glows while its colour fades. */
const TRAIL = [
  [0.12, 40],
  [0.06, 80],
  [0, 255],
] as const;
const RING_SECONDS = 0.7;

/** Draws a stacking game's state: the tower, the sliding block and what the last drop set off. */
export class StackBoardView {
  readonly node: Node;
  private readonly _camera = new StackCamera();
  private readonly _log = new StackBoardLog();
  private readonly _painter: StackPainter;
  private readonly _pad: Sprite;
  private _padPath = '';
  private _topPoint: Point = { x: 0, y: 0 };

  constructor(stage: Node) {
    const size = [STAGE_WIDTH, STAGE_HEIGHT] as const;
    this.node = stage.addChild(build({ name: 'StackBoard', size }));
    const pad = this.node.addChild(build({ name: 'StackBasePad', size: [448, 224], active: false }));
    const ink = this.node.addChild(build({ name: 'StackBoardInk', size }));
    this._pad = pad.addComponent(Sprite);
    this._painter = new StackPainter(ink.addComponent(Graphics), this._camera, this._log);
  }

  /** Shows a picture in place of the foundation's slab. */
  setBaseFramePath(path: string | null): void {
    const { assets } = Game.running;
    this._padPath = path ?? '';
    this._pad.frame = path && assets.hasPicture(path) ? assets.frame(path) : null;
    this._pad.node.active = false;
    if (path && !this._pad.frame) console.warn('[StackBoard] 底框贴图缺失，保持底框隐藏', path);
  }

  /** The visible band of the stage. */
  setViewport(bottom: number, top: number, compact = false): void {
    Object.assign(this._camera, { bottom, top, compact });
  }

  /** Where the tower stands; null for the usual distance from the lower edge. */
  setBaseY(y: number | null): void {
    this._camera.baseOverride = y;
  }

  reset(): void {
    this._camera.reset();
  }

  lastTopPoint(): Point {
    return { ...this._topPoint };
  }

  draw(state: StackState, nowMs: number, frameSeconds: number): void {
    const { blocks, placement } = state;
    const top = blocks.at(-1);
    if (!top) return;
    this._camera.follow(top, state.config.blockHeight, frameSeconds);
    this._topPoint = this._camera.centreOf(top);

    const age = placement ? stackPlacementAgeMs(nowMs, placement.atMs) / 1000 : 0;
    const shock = placement?.kind === 'miss' ? age : 0;
    this.node.x = tremorAfter(shock);
    this._painter.ground();
    this._drawFoundation(blocks.find(({ level }) => level === 0) ?? stackFoundation(state.config));
    // Until the result covers it, only the tower and what it has lost are in the light.
    if (shock > 0) this._painter.darken(DARKNESS * Math.min(1, shock / DUSK_SECONDS));
    this._drawTower(blocks);
    const sliding = this._slidingBlock(state, top, nowMs);
    if (sliding) this._painter.block(sliding);
    if (placement) {
      this._log.placed(state.turnId, placement, top.level);
      this._drawDrop(placement, age);
    }
    this._log.drawn(state, nowMs, sliding, this._camera);
  }

  private _drawFoundation(foundation: StackBlock): void {
    const { x, y } = this._camera.centreOf(foundation);
    if (!this._padPath && y > this._camera.bottom) this._painter.slab(foundation);
    if (!this._pad.frame) return;
    const pad = this._pad.node;
    const width = ISO_WIDTH * (foundation.width + foundation.depth) * this._camera.unitScale;
    pad.active = width > 0 && width <= LARGEST_SHAPE;
    if (!pad.active) {
      this._log.rejected('pad', foundation);
      return;
    }
    // It stays on the room's platform when the camera goes up.
    pad.setPosition(x, y + this._camera.y);
    pad.setSize(width, width / 2);
  }

  private _drawTower(blocks: StackBlock[]): void {
    // One pillar stands for the blocks that are left out, or a high tower would float above the room's platform.
    const highestLeftOut = blocks.at(-MOST_BLOCKS - 1);
    if (highestLeftOut && this._camera.sees(highestLeftOut)) this._painter.pillar(highestLeftOut);
    for (const block of blocks.slice(-MOST_BLOCKS))
      if (block.level >= 1 && this._camera.sees(block)) this._painter.block(block);
  }

  /** Always above the tower, even while a late message has it at the top block's level. */
  private _slidingBlock(state: StackState, top: StackBlock, nowMs: number): StackBlock | null {
    if (!state.motion) return null;
    const block = sampleStackMotion(state.motion, nowMs);
    if (block.level > top.level) return block;
    this._log.clamped(state, block.level, top.level);
    return { ...block, level: top.level + 1 };
  }

  private _drawDrop({ kind, kept, offcut, combo }: StackPlacement, age: number): void {
    if (offcut && age < FALL_SECONDS) {
      const side = (kept && Math.sign(offcut.x - kept.x - (offcut.z - kept.z))) || 1;
      if (kind === 'miss')
        for (const [behind, strength] of TRAIL)
          this._painter.light(offcut, {
            ...fallAfter(Math.max(0, age - behind), side),
            opacity: Math.round(strength * (1 - (age / FALL_SECONDS) ** 3)),
          });
      this._painter.block(offcut, fallAfter(age, side));
    }
    if (kind !== 'perfect' || !kept || age >= RING_SECONDS) return;
    const opacity = Math.round(220 * (1 - age / RING_SECONDS));
    for (let ring = 0; ring < Math.min(MOST_RINGS, combo); ring++)
      this._painter.ring(kept, 0.12 + 0.8 * age + 0.12 * ring, opacity);
  }
}

/** How far the view is off its place, so long after a miss. */
const tremorAfter = (seconds: number) => TREMOR * Math.exp(-8 * seconds) * Math.sin(52 * seconds);

function fallAfter(seconds: number, side: number): Fall {
  return {
    dx: side * seconds * 85,
    dy: -seconds * seconds * 580,
    turn: side * seconds * 0.75,
    opacity: Math.round(255 * (1 - seconds / FALL_SECONDS)),
  };
}
