import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import type { MineTier } from '#games/mining/match/MiningChallengePolicy';
import type { MicStageView } from '#games/mining/room/mic/MicStageView';
import type { SeatAction } from '#games/mining/room/mic/SeatAction';
import type { StackPhase } from '#games/mining/stack/StackTypes';

export type TopBarAction = 'familyInfo' | 'online' | 'share' | 'more' | 'changeRoom';
type GamePick = 'stack' | 'mining';
type PrepareMode = 'ready' | 'ready_done' | 'wait_hint';

/** Turns the scene into a live voice room around the game board. The match flow drives the room through it. */
export class MiningLiveRoomShell extends Component {
  onSeatAction: ((micNum: number, action: SeatAction) => void) | null = null;
  onPrepare: (() => void) | null = null;
  onGameSelection: ((micNum: number, pick: GamePick) => void) | null = null;
  onGameSelectCancel: (() => void) | null = null;
  /** True when the action was handled and the shell shall do nothing more. */
  onTopBarAction: ((action: TopBarAction) => boolean) | null = null;

  readonly gameHost: Node | null = null;
  readonly micStage: MicStageView | null = null;

  /** Builds the room, once. False when it could not be built. */
  async mount(_canvas: Node): Promise<boolean> {
    return true;
  }

  showPrepare(): void {}
  hidePrepare(): void {}
  setPrepareState(_mode: PrepareMode, _hint?: string): void {}
  async openGameSelect(_localMic = 2): Promise<GamePick | null> {
    return null;
  }
  setGameSelection(_micNum: number, _pick: GamePick | null): void {}
  closeGameSelect(): void {}
  async playCountdown(_seconds = 3): Promise<void> {}
  stopCountdown(): void {}
  showStackHud(): void {}
  hideStackHud(): void {}
  setStackScore(_score: number): void {}
  setStackMineTiers(_tiers: readonly MineTier[]): void {}
  setStackTurn(_micNum: number, _state: StackPhase = 'moving', _bothLocal = false): void {}
  setStackTurnTimer(_seconds: number, _urgent: boolean): void {}
  showStackTierToast(_tier: MineTier): void {}
  hideStackTierToast(): void {}
  showStackScoreDelta(_delta: number, _world: Point | null): void {}
  hideStackScoreDelta(): void {}
  setStackPlaceHandler(_handler: (() => void) | null): void {}
  stackGroundY(): number {
    return 0;
  }
  setMatchRemaining(_seconds: number | null): void {}
  setStackBackdrop(_on: boolean): void {}
  setMiningBackdrop(_url: string): void {}
  setChatExpanded(_expanded: boolean, _animate = true): void {}
}
