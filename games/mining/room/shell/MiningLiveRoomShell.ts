import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { MiningGameBoard } from '#games/mining/board/MiningGameBoard';
import type { PrepareMode } from '#games/mining/flow/prepare/PrepareButtonView';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import type { MineTier } from '#games/mining/match/MiningChallengePolicy';
import { dataCenter } from '#games/mining/models';
import type { GamePick } from '#games/mining/popups/gameSelect/gamePick';
import { MINING_LOCAL_MOCK } from '#games/mining/projectDef';
import { decodeLooks } from '#games/mining/resources/matchLooks';
import { mountMockTools } from '#games/mining/room/developer/mountMockTools';
import type { MicStageView } from '#games/mining/room/mic/MicStageView';
import type { SeatAction } from '#games/mining/room/mic/SeatAction';
import type { StackPhase } from '#games/mining/stack/StackTypes';
import type { RoomInfoBarView } from './infoBar/RoomInfoBarView';
import { InputActions } from './input/InputActions';
import { RoomBackdrop, roomBackdropSpec } from './RoomBackdrop';
import { RoomMirror } from './RoomMirror';
import { backdropScale, fitToBoard, layOutRoom, roomBands, shownParts } from './roomLayout';
import { buildRoomViews, loadRoomPrefabs, type RoomViews } from './roomViews';
import { runTopBarAction, type TopBarAction } from './topBar/topBarActions';

export type { TopBarAction };

/** Where the tower stands in the stacking stage's backdrop. */
const STACK_GROUND_Y = -425;

/**
 * Turns the scene into a live voice room around the game board. The match flow drives the room through it; until the
 * room is built, what it asks of a view does nothing.
 */
export class MiningLiveRoomShell extends Component {
  onSeatAction: ((micNum: number, action: SeatAction) => void) | null = null;
  onPrepare: (() => void) | null = null;
  onGameSelection: ((micNum: number, pick: GamePick) => void) | null = null;
  onGameSelectCancel: (() => void) | null = null;
  /** True when the action was handled and the shell shall do nothing more. */
  onTopBarAction: ((action: TopBarAction) => boolean) | null = null;

  private _scene: { canvas: Node; backdrop: RoomBackdrop; viewport: Node } | null = null;
  private _views: RoomViews | null = null;
  private _mirror: RoomMirror | null = null;
  private _ready: Promise<boolean> | null = null;
  private _matchRemaining: number | null = null;
  private _stackPlaceHandler: (() => void) | null = null;
  private _layoutKey = '';
  private _viewportKey = '';
  private _clockSeconds = 0;

  /** Before the match flow. */
  override get executionOrder(): number {
    return -30;
  }

  /** The node "GameViewport", which holds the board. */
  get gameHost(): Node | null {
    return this._scene?.viewport ?? null;
  }

  get micStage(): MicStageView | null {
    return this._views?.micStage ?? null;
  }

  get infoBar(): RoomInfoBarView | null {
    return this._views?.infoBar ?? null;
  }

  /** Builds the room, once. False when it could not be built; the board is in its viewport even then. */
  mount(canvas: Node): Promise<boolean> {
    this._ready ??= this._mount(canvas);
    return this._ready;
  }

  override update(seconds: number): void {
    this._layOut();
    if (!this._views) return;
    this._clockSeconds += seconds;
    const whole = Math.floor(this._clockSeconds);
    this._clockSeconds -= whole;
    if (whole > 0) dataCenter().mining.tickRemaining(whole);
  }

  override onDestroy(): void {
    for (const node of [this._views?.root, this._scene?.backdrop.node, this._scene?.viewport])
      node?.destroy();
    this._scene = null;
    this._views = null;
    this._mirror = null;
  }

  // --- before a match

  showPrepare(): void {
    const prepare = this._views?.prepare;
    if (!prepare) return;
    prepare.node.active = true;
    if (prepare.mode !== 'ready_done') prepare.setMode('ready');
  }

  hidePrepare(): void {
    if (this._views) this._views.prepare.node.active = false;
  }

  setPrepareState(mode: PrepareMode, hint?: string): void {
    this._views?.prepare.setMode(mode, hint);
  }

  /** The players' common pick; null when the popup was closed without one. */
  async openGameSelect(localMic = 2): Promise<GamePick | null> {
    this.hidePrepare();
    decodeLooks('choice');
    return this._views?.gameSelect.ensure().open(localMic) ?? null;
  }

  setGameSelection(micNum: number, pick: GamePick | null): void {
    this._views?.gameSelect.view?.setPlayerSelection(micNum, pick);
  }

  closeGameSelect(): void {
    this._views?.gameSelect.view?.cancel();
  }

  async playCountdown(seconds = 3): Promise<void> {
    this.hidePrepare();
    decodeLooks('stages');
    await this._views?.countdown.ensure().play(seconds);
  }

  stopCountdown(): void {
    this._views?.countdown.view?.stop();
  }

  // --- the stacking stage

  showStackHud(): void {
    if (!this._views) return;
    this._views.stackHud.node.active = true;
    void this._views.stackHud.ensureBuilt();
    this.setChatExpanded(false);
  }

  hideStackHud(): void {
    if (this._views) this._views.stackHud.node.active = false;
  }

  setStackScore(score: number): void {
    this._views?.stackHud.setScore(score);
  }

  setStackMineTiers(tiers: readonly MineTier[]): void {
    this._views?.stackHud.setMineTiers(tiers);
  }

  setStackTurn(micNum: number, state: StackPhase = 'moving', bothLocal = false): void {
    this._views?.stackHud.setActiveSeat(micNum, state, bothLocal);
  }

  setStackTurnTimer(seconds: number, urgent: boolean): void {
    this._views?.stackHud.setTurnTimer(seconds, urgent);
  }

  showStackTierToast(tier: MineTier): void {
    this._views?.stackHud.showMineTierToast(tier);
  }

  hideStackTierToast(): void {
    this._views?.stackHud.hideMineTierToast();
  }

  showStackScoreDelta(delta: number, world: Point | null): void {
    this._views?.stackHud.showScoreDelta(delta, world);
  }

  hideStackScoreDelta(): void {
    this._views?.stackHud.hideScoreDelta();
  }

  setStackPlaceHandler(handler: (() => void) | null): void {
    this._stackPlaceHandler = handler;
  }

  /** From the canvas's middle. */
  stackGroundY(): number {
    return this._scene ? STACK_GROUND_Y * backdropScale(this._scene.canvas) : 0;
  }

  // --- the room around the stages

  /** The running stage's seconds; with null the room's own time shows again. */
  setMatchRemaining(seconds: number | null): void {
    this._matchRemaining = seconds;
    this._mirror?.syncClock();
  }

  setStackBackdrop(isOn: boolean): void {
    if (isOn) this._scene?.backdrop.showStack();
    else this._scene?.backdrop.showRoom();
  }

  setMiningBackdrop(url: unknown): void {
    this._scene?.backdrop.showSite(url);
  }

  setChatExpanded(expanded: boolean, animate = true): void {
    this._views?.chatDrawer.setExpanded(expanded, animate);
    this._layOut();
  }

  private get _board(): MiningGameBoard | null {
    return this.gameHost?.child('GameBoard')?.getComponent(MiningGameBoard) ?? null;
  }

  private async _mount(canvas: Node): Promise<boolean> {
    const backdrop = canvas.child('RoomBackdrop') ?? canvas.addChild(build(roomBackdropSpec), 0);
    const viewport = canvas.addChild(new Node('GameViewport'), 1);
    this._scene = { canvas, viewport, backdrop: backdrop.ensure(RoomBackdrop) };
    canvas.child('GameBoard')?.setParent(viewport);
    this._board?.setEmbeddedViewport();
    this._layOut();

    const prefabs = await loadRoomPrefabs();
    if (!prefabs || !this.isValid || !canvas.isValid) return false;
    this._views = buildRoomViews(canvas, prefabs);
    this._connect(this._views);
    mountMockTools(this, this._views.micStage);
    this._mirror = new RoomMirror(this, this._views, () => this._matchRemaining);
    this._layOut();
    return true;
  }

  private _connect({ root, topBar, micStage, stackHud, prepare, ...views }: RoomViews): void {
    const inputActions = new InputActions(root, MINING_LOCAL_MOCK);
    topBar.setActionHandler((action) => runTopBarAction(action, this.onTopBarAction));
    micStage.onSeatAction = (micNum, action) => this.onSeatAction?.(micNum, action);
    stackHud.onSeatProfile = (micNum) => this.onSeatAction?.(micNum, 'profile');
    stackHud.onPlaceTap = () => this._stackPlaceHandler?.();
    prepare.onPrepare = () => this.onPrepare?.();
    views.countdown.onBuilt = () => this._layOutAnew();
    views.gameSelect.onBuilt = (popup) => {
      popup.onSelectionChange = (micNum, pick) => this.onGameSelection?.(micNum, pick);
      popup.onCancel = () => this.onGameSelectCancel?.();
      this._layOutAnew();
    };
    views.input.onAction = (kind) => inputActions.run(kind);
    views.doubleEntry.onOpen = MiningBridge.openDoubleEntry;
    views.chatDrawer.onChange = (expanded, animate) => views.chat.setExpanded(expanded, animate);
  }

  private _layOutAnew(): void {
    this._layoutKey = '';
    this._layOut();
  }

  /** Runs in each frame, but places things only when something that decides their places has changed. */
  private _layOut(): void {
    if (!this._scene) return;
    const { canvas, backdrop, viewport } = this._scene;
    const views = this._views;
    this._mirror?.syncVisibility();
    backdrop.setBehindChat(views?.chatDrawer.expanded === true && dataCenter().chat.messages.length > 0);
    const { keyboardInset } = dataCenter().layout;
    const safeBottom = LayoutMetrics.bottomSafeInset;
    const viewportKey = [canvas.width, canvas.height, safeBottom, views !== null].join();
    const key = [viewportKey, keyboardInset, views && shownParts(views)].join();
    if (key === this._layoutKey) return;
    this._layoutKey = key;
    const bands = roomBands(canvas.width, canvas.height, safeBottom);
    if (views) layOutRoom(views, bands, keyboardInset);
    if (viewportKey === this._viewportKey) return;
    this._viewportKey = viewportKey;
    backdrop.cover(canvas, bands.top, bands.bottom);
    fitToBoard(viewport, bands);
    this._board?.refreshViewport();
  }
}
