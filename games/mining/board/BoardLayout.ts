import { Game } from '#engine/scene/Game';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { SWING_ANCHORS } from '#games/mining/core/MiningHookMotion';
import { type FieldBand, fieldToBoard, unitOf } from '#games/mining/match/MiningMath';
import { placeMineBackdrop } from '#games/mining/ui/mineBackdrop';
import { DEFAULT_HOOK_SWING } from './hook/HookSwing';
import type { MinerUnit } from './miner/MinerUnit';

const MINER_SCALE = 0.8;
/** Shares of the board's width from its middle, and of its height from the top. */
const MINER_X_RATIO = 0.244;
const MINER_Y_FROM_TOP = 0.16;
const HOOK_REST_LENGTH = 220 / 3;
const FLOOR_MARGIN = 18;
/** In the room a miner's badge stands at the foot of the player's seat, so far below its middle. */
const BADGE_BELOW_SEAT = 112;

/**
 * Where miners and field lie on the board. By itself the board fills the screen. Embedded in the room it takes its
 * parent's size, and the miners move into the room's "MinerLayer", above the seats.
 */
export class BoardLayout {
  isEmbedded = false;
  /** In a server's round the field begins at the hooks, as the server has it. */
  isRemote = false;

  constructor(
    private readonly _board: Node,
    private readonly _miners: readonly MinerUnit[],
  ) {}

  /** The root of the room's interface; null while there is none. */
  get room(): Node | null {
    return this.isEmbedded ? (this._board.parent?.parent?.child('MiningLiveRoom') ?? null) : null;
  }

  get fieldBand(): FieldBand {
    const { width, height } = this._board;
    const oreTop = this._minerY - (this.isEmbedded ? 73 : 140 * MINER_SCALE) - 80;
    return {
      left: -0.42 * width,
      right: 0.42 * width,
      top: this.isRemote ? Math.min(...this._miners.map((miner) => this._hookPlace(miner).y)) : oreTop,
      bottom: Math.min(FLOOR_MARGIN - height / 2, oreTop - 120),
    };
  }

  fieldToWorld({ x, y }: Point, band = this.fieldBand): Point {
    const point = fieldToBoard(x, y, band);
    return this._board.toWorld(point.x, point.y);
  }

  apply(): void {
    const board = this._board;
    const { screen } = Game.running;
    const view = (this.isEmbedded && board.parent) || screen;
    board.setSize(view.width, view.height);
    for (const [slot, miner] of this._miners.entries()) this._placeMiner(miner.node, slot === 0 ? -1 : 1);
    const band = this.fieldBand;
    for (const [slot, miner] of this._miners.entries()) {
      this._setUpHook(miner, slot, band);
      if (this.isRemote) this._hangOn(miner, this.fieldToWorld(SWING_ANCHORS[slot]!, band));
      this._placeBadge(miner.node, slot);
    }
  }

  private get _minerY(): number {
    if (!this.isEmbedded) return this._board.height * (0.5 - MINER_Y_FROM_TOP);
    const { screen } = Game.running;
    const boardY = this._board.toWorld().y - screen.height / 2;
    const ground = placeMineBackdrop(screen, boardY + this._board.height / 2).ground - boardY;
    // A miner's origin is the axle of the winch, which is this high above the ground.
    return ground + 45;
  }

  private _placeMiner(miner: Node, side: number): void {
    const layer = this.room?.child('MinerLayer');
    if (layer && miner.parent !== layer) layer.addChild(miner);
    miner.active = this._board.activeInHierarchy;
    miner.scale = MINER_SCALE;
    const { x, y } = this._board.toWorld(side * MINER_X_RATIO * this._board.width, this._minerY);
    miner.setWorldPosition(x, y);
    const artScale = this.isEmbedded ? 0.6 : 1;
    miner.child('Visual')!.setScale(-side * artScale, artScale);
  }

  private _placeBadge(miner: Node, slot: number): void {
    const badge = miner.child('HarvestBadge')!;
    const stage = this.room?.child('MicStage');
    const seat = stage?.child(`Seat${slot + 2}`);
    badge.scale = (stage?.scale ?? 1) / MINER_SCALE;
    if (!seat) return;
    const { x, y } = seat.toWorld(0, -BADGE_BELOW_SEAT);
    badge.setWorldPosition(x, y);
  }

  private _setUpHook(miner: MinerUnit, slot: number, band: FieldBand): void {
    const { hook } = miner;
    const { height } = this._board;
    const toFloor = (this._hookPlace(miner).y + height / 2 - FLOOR_MARGIN) / MINER_SCALE;
    const maxLength = this.isEmbedded ? toFloor + 60 : 0.95 * height;
    hook.setRestLength(this.isEmbedded ? HOOK_REST_LENGTH : 56);
    hook.setMaxLength(maxLength);
    hook.setSpeedScale(Math.min(2, maxLength / (0.95 * height)));
    hook.setShootUnitScale(unitOf(band) / MINER_SCALE);
    hook.setSwingOffset((slot * DEFAULT_HOOK_SWING.periodMs) / 2);
    hook.setRemoteDriven(this.isRemote);
  }

  /** Moves a miner so that the rope begins at this point of world space. */
  private _hangOn({ node, hook }: MinerUnit, anchor: Point): void {
    const [miner, rope] = [node.toWorld(), hook.node.toWorld()];
    node.setWorldPosition(miner.x + anchor.x - rope.x, miner.y + anchor.y - rope.y);
  }

  private _hookPlace({ hook }: MinerUnit): Point {
    const { x, y } = hook.node.toWorld();
    return this._board.toLocal(x, y);
  }
}
