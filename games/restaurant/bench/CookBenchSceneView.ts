import { Component } from '#engine/scene/Component';
import { clamp } from '#framework/core/helpers/numbers';
import { toText } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { onTap } from '#framework/ui/onTap';
import { Toast } from '#framework/ui/Toast';
import type { CookBenchOverlayHost, CookBenchOverlayKind } from '#games/restaurant/cook/CookBenchOverlayHost';
import { RestaurantSfx } from '#games/restaurant/sound/RestaurantSfx';
import { benchNode } from './benchNode';
import {
  COOK_BENCH_H,
  COOK_BENCH_W,
  CookBenchAssetPaths,
  type CookKind,
  cookKindFromType,
  type MeatKind,
} from './CookBenchAssets';
import { cookFxLog } from './CookFxGuard';
import { COOK_BUG_SLOT_COUNT, CookBenchBugFx } from './fx/CookBenchBugFx';
import type { CookTipKind } from './fx/CookBenchEventTipFx';
import type { CookFireMode } from './fx/CookBenchFireFx';
import { BenchOverlays, ONLY_THE_COOK } from './overlays/BenchOverlays';
import { BenchStove } from './stove/BenchStove';
import { BenchToolEffects } from './stove/BenchToolEffects';
import { WaiterActorView } from './waiter/WaiterActorView';
import { WaiterChatBubbleView } from './waiter/WaiterChatBubbleView';

const NOT_NOW: Record<CookTipKind, string> = { flip: '当前无法翻面', oil: '当前无法加油' };

interface Parts {
  stove: BenchStove;
  tools: BenchToolEffects;
  worms: CookBenchBugFx;
  overlays: BenchOverlays;
}

/** The animated kitchen in the cook's station. All that it knows of the order, the station tells it. */
export class CookBenchSceneView extends Component {
  private _madeParts: Parts | null = null;
  private _bugFxEventId: string | null = null;
  private _bugFxProgress = 0;

  get cookKind(): CookKind {
    return this._parts.stove.kind;
  }

  get potMeatKind(): MeatKind | null {
    return this._parts.stove.dish.meat;
  }

  get activeOverlayKind(): CookBenchOverlayKind | null {
    return this._parts.overlays.shown;
  }

  override onLoad(): void {
    onTap(this, benchNode(this, 'Plates'), () => this.openOverlay('plate'));
    onTap(this, benchNode(this, 'Seasoning'), () => this.openOverlay('season'));
    onTap(this, benchNode(this, 'RareFish'), () => this.openOverlay('rareFish'));
    onTap(this, benchNode(this, 'Spatula'), () => this._usePersonalTool('flip'));
    onTap(this, benchNode(this, 'Oil'), () => this._usePersonalTool('oil'));

    const waiter = componentIn(this.node, 'Waiter', WaiterActorView);
    const bubble = componentIn(this.node, 'ChatBubble', WaiterChatBubbleView);
    bubble.setFollowTarget(waiter.node);
    bubble.onSpeakingChange = (isSpeaking) => waiter.setSpeaking(isSpeaking);
    waiter.onPositionChange = (x, y) => bubble.syncFollow(x, y);
    void waiter.startActing();
  }

  override update(seconds: number): void {
    this._parts.stove.tick(seconds);
  }

  /** Skeletons, tweens and timers end with their nodes; only the sounds would go on. */
  override onDestroy(): void {
    RestaurantSfx.instance.stopAll();
  }

  /** Settles when the first fire burns. */
  async ensureReady(preferredCookType?: number | null): Promise<void> {
    cookFxLog('bench ensureReady start', preferredCookType ?? 0);
    this.applySize(COOK_BENCH_W, COOK_BENCH_H);
    if (preferredCookType) this.applyCookType(preferredCookType);
    this.hideOverlays();
    await this._parts.stove.syncFire();
    cookFxLog('bench ensureReady end');
  }

  applySize(width: number, height: number): void {
    this.node.setSize(width, height);
  }

  applyCookType(type: number | CookKind): void {
    this._parts.stove.setKind(typeof type === 'string' ? type : cookKindFromType(type));
  }

  /** Settles when the stove shows it. */
  setCookLoopActive(isActive: boolean): Promise<void> {
    return this._parts.stove.setLoopActive(isActive);
  }

  /** The raw fish goes onto the plates and the cooked one into the pot, which is emptied without one. */
  applyFishMeatIcons(raw?: string | null, cooked?: string | null, meat?: MeatKind | null): Promise<void> {
    return this._parts.stove.dish.show(toText(raw), toText(cooked), meat ?? null);
  }

  /** Shows the game's own picture of a cut in the pot. */
  async setPotDish(meat: MeatKind | null, isShown = true): Promise<void> {
    if (meat && isShown)
      await this.applyFishMeatIcons(null, CookBenchAssetPaths.dish(meat, this.cookKind), meat);
    else this.clearPotDish();
  }

  /** The same for the raw cut on one of the four plates. */
  setPlateSlotMeat(index: number, meat: MeatKind): Promise<void> {
    return this._parts.stove.dish.showOnPlate(index, CookBenchAssetPaths.meat(meat));
  }

  setPotMeatKind(meat: MeatKind | null): void {
    this._parts.stove.dish.meat = meat;
  }

  clearPotDish(): void {
    this._parts.stove.dish.clear();
  }

  setBurntVisible(isVisible: boolean): void {
    this._parts.stove.setBurntVisible(isVisible);
  }

  setEventTipFx(kind: CookTipKind | null): void {
    this._parts.tools.setTip(kind);
  }

  setEventFireFx(mode: CookFireMode | null): void {
    this._parts.stove.setEventFire(mode);
  }

  /** Settles when the flip is over. */
  playFlipCompleteFx(): Promise<void> {
    return this._parts.tools.flip();
  }

  /** Settles when the oil is in. */
  playOilCompleteFx(): Promise<void> {
    return this._parts.tools.oil();
  }

  /** Without a count, one more is caught. */
  playBugCatchFx(caught?: number, needed: number = COOK_BUG_SLOT_COUNT): void {
    if (!this.isValid) return;
    RestaurantSfx.instance.playBugCatchOnce();
    const all = Math.max(1, Math.trunc(needed));
    if (caught !== undefined && Number.isFinite(caught)) this._showWorms(caught, all);
    else {
      this._bugFxProgress = Math.min(all, this._bugFxProgress + 1);
      this._parts.worms.playCatchOne();
    }
  }

  setBugInvasionFx(isOn: boolean, eventId?: string | number | null, caught?: number): void {
    const id = isOn ? toText(eventId) : null;
    if (id !== this._bugFxEventId) this._bugFxProgress = 0;
    this._bugFxEventId = id;
    if (isOn) this._showWorms(caught ?? this._bugFxProgress, COOK_BUG_SLOT_COUNT);
    else void this._parts.worms.clearAll();
  }

  /** Leaves the loop, the dish and an open overlay as they are; a still pot gets its small fire back. */
  stopAllEventFx(): void {
    if (!this.isValid) return;
    const { tools, worms, stove } = this._parts;
    tools.stop();
    worms.stop();
    [this._bugFxEventId, this._bugFxProgress] = [null, 0];
    RestaurantSfx.instance.stopAll();
    stove.setEventFire(null);
  }

  setOverlayHost(host: CookBenchOverlayHost): void {
    this._parts.overlays.host = host;
  }

  /** A viewer who isn't the cook sees the same bench, and is refused only on tapping. */
  setHostToolsEnabled(isEnabled: boolean): void {
    this._parts.overlays.areToolsEnabled = isEnabled;
    if (!isEnabled) this.hideOverlays();
  }

  openOverlay(kind: CookBenchOverlayKind): Promise<void> {
    return this._parts.overlays.open(kind);
  }

  /** Without the checks of `openOverlay`, and as it was last filled. */
  showOverlay(kind: CookBenchOverlayKind | null): void {
    this._parts.overlays.show(kind);
  }

  hideOverlays(): void {
    this.showOverlay(null);
  }

  /** Made at the first use: the station may drive a bench that isn't in the tree yet. */
  private get _parts(): Parts {
    if (this._madeParts) return this._madeParts;
    const stove = new BenchStove(this);
    const tools = new BenchToolEffects(this, stove);
    const worms = new CookBenchBugFx(benchNode(this, 'BugWormHost'));
    this._madeParts = { stove, tools, worms, overlays: new BenchOverlays(this, tools) };
    return this._madeParts;
  }

  private _usePersonalTool(kind: CookTipKind): void {
    const { areToolsEnabled, host } = this._parts.overlays;
    if (!areToolsEnabled) Toast.show(ONLY_THE_COOK);
    else if (!host?.onPersonalToolTap(kind)) Toast.show(NOT_NOW[kind]);
  }

  private _showWorms(caught: number, needed: number): void {
    this._bugFxProgress = clamp(Math.trunc(caught), 0, needed);
    void this._parts.worms.syncRemaining(needed - this._bugFxProgress);
  }
}
