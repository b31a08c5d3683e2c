import { BaseUI } from '#framework/ui/BaseUI';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { setShown } from '#framework/ui/setShown';
import { UILayer } from '#framework/ui/UILayer';
import { FISHING_EVENT, FISHING_GESTURE_EVENT, FISHING_HIT_EVENT } from '#games/fishing/core/FishingModel';
import type { FishingPhase } from '#games/fishing/core/FishingPhase';
import type { FishingGestureEvent } from '#games/fishing/core/FishingTypes';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { dataCenter } from '#games/fishing/models';
import { FishingHitMarquee } from '#games/fishing/screens/marquee/FishingHitMarquee';
import { CastControl } from './controls/CastControl';
import { ReelControl } from './controls/ReelControl';
import { FishingHpBar } from './FishingHpBar';
import { FishingRatingLegend } from './FishingRatingLegend';
import { FishingTimingBar } from './gauge/FishingTimingBar';
import { GradeTips } from './gauge/GradeTips';
import { actorOf, isFighting, isLanded, slotKindOf, statusMarkup, turnOf } from './hudRules';
import { StatusBar } from './StatusBar';
import { FishingReelPullTip } from './tips/FishingReelPullTip';
import { FishingTurnTip } from './tips/FishingTurnTip';

export interface FishingPlayOpenData {
  hp?: number;
  hpMax?: number;
}

/**
 * The screen of a running match, for players and spectators alike. It sends where the marker was stopped and shows
 * what the model then says; grades and damage are the server's.
 */
export class FishingPlayHUD extends BaseUI {
  override layer: UILayer = UILayer.Scene;
  override requirePrefab = true;
  override prefabPath: string = FishingUiPaths.prefabPlayHUD;

  private _hpBar!: FishingHpBar;
  private _bar!: FishingTimingBar;
  private _turnTip!: FishingTurnTip;
  private _cast!: CastControl;
  private _reel!: ReelControl;
  private _grades!: GradeTips;
  private _phase: FishingPhase | null = null;
  private _pullTipOn = false;
  private _avatarUrl: string | null = null;

  private get _model() {
    return dataCenter().fishing;
  }

  override onOpen(data?: FishingPlayOpenData): void {
    void super.onOpen(data);
    const { node, _model: model } = this;
    const show = () => this._show();
    this._hpBar = componentIn(node, 'HpBar', FishingHpBar);
    this._bar = componentIn(node, 'CastGauge', FishingTimingBar);
    this._turnTip = componentIn(node, 'FishingTurnTip', FishingTurnTip);
    this._cast = new CastControl(this, nodeIn(node, 'CastActionGroup')!, this._bar);
    this._reel = new ReelControl(this, nodeIn(node, 'ReelActionGroup')!, this._bar, show);
    this._grades = new GradeTips(this, this._bar, model, show);

    this.listenModel(model, FISHING_EVENT, this._refresh);
    this.listenModel(model, FISHING_GESTURE_EVENT, this._mirrorReeler);
    this.listenModel(model, FISHING_HIT_EVENT, FishingHitMarquee.show);
    this.every(1, this._showStatus.bind(this));
    this.atEnd(FishingHitMarquee.clear);

    this._hpBar.setValue(data?.hp ?? model.hp, data?.hpMax ?? model.hpMax, false);
    // The match may have gone on while the pictures loaded.
    this._hpBar.setValue(model.hp, model.hpMax);
    this._show();
  }

  override onClose(): void {
    void super.onClose();
    this._reel.reset();
    if (this._pullTipOn) FishingReelPullTip.hide();
  }

  private _refresh(): void {
    if (this.isClosing) return;
    const model = this._model;
    this._hpBar.setValue(model.hp, model.hpMax);
    this._show();
    this._grades.checkCast();
    // The others get the grade with the reeler's stop.
    if (model.canOperateReel) this._grades.checkReel();
  }

  private _show(): void {
    if (this.isClosing) return;
    if (this._phase !== this._model.phase) this._enterPhase();
    this._showStage();
    this._showSlot();
    this._showStatus();
    this._showPullTip();
  }

  private _enterPhase(): void {
    const model = this._model;
    const turn = turnOf(model);
    this._phase = model.phase;
    for (const part of [this._cast, this._reel, this._grades]) part.reset();
    componentIn(this.node, 'RatingLegend', FishingRatingLegend).setMode(turn ?? 'cast');
    this._turnTip.stop();
    if (!turn) return;
    this._bar.resetForRound();
    const { nickname, avatar } = actorOf(model);
    void this._turnTip.play(turn, nickname, avatar).then(() => this._show());
  }

  private _showStage(): void {
    const { node, _model: model, _bar: bar } = this;
    const turn = turnOf(model);
    const hasGauge = !isLanded(model) && (turn !== null || this._grades.isShowing);
    setShown(node, 'HpPanel', isFighting(model));
    setShown(node, 'RatingLegend', hasGauge && !model.isHost && !this._turnTip.playing);
    bar.node.active = hasGauge;
    bar.setGauge((turn === 'reel' ? model.reelGauge : model.castGauge).url);
    bar.setCursorSpeed(turn === 'reel' ? model.reelCursorSpeed : model.castCursorSpeed);
    const swings = hasGauge && turn !== null && !this._cast.isSubmitted && !this._reel.isFrozen;
    if (!swings) bar.stopSwing();
    else if (!bar.swinging) bar.startSwing();
  }

  private _showSlot(): void {
    const { node, _model: model } = this;
    const kind = slotKindOf(model);
    setShown(node, 'BottomActionSlot', kind !== 'none');
    setShown(node, 'CastActionGroup', turnOf(model) === 'cast');
    setShown(node, 'ReelActionGroup', this._hasReelButton());
    setShown(node, 'BottomActionSlot/ReelActionGroup/Label', kind === 'reel');
    setShown(node, 'SpectatorGroup', kind === 'spectate');
    if (kind !== 'reel') this._reel.dropHold();
    if (!model.canOperateReel) this._reel.showPushed(model.reelPressing);
    const { avatar } = actorOf(model);
    if (kind !== 'spectate' || avatar === this._avatarUrl) return;
    this._avatarUrl = avatar;
    void componentIn(node, 'BottomActionSlot/SpectatorGroup/Avatar', RoundAvatar).show(avatar);
  }

  private _showStatus(): void {
    componentIn(this.node, 'StatusBar', StatusBar).show(
      this._turnTip.playing ? '' : statusMarkup(this._model),
    );
  }

  private _showPullTip(): void {
    const isWanted = slotKindOf(this._model) === 'reel' && !this._reel.hasPulled;
    if (isWanted === this._pullTipOn) return;
    this._pullTipOn = isWanted;
    if (isWanted) FishingReelPullTip.show();
    else FishingReelPullTip.hide();
  }

  private _hasReelButton(): boolean {
    return turnOf(this._model) === 'reel' && !isLanded(this._model);
  }

  /** The others' marker swings on its own, and jumps to each stop that the reeler makes. */
  private _mirrorReeler({ kind, local, barPosBp }: FishingGestureEvent): void {
    if (local || kind === 'cast_start') return;
    if (kind === 'reel_press') {
      if (!this._model.canOperateReel) this._reel.showPushed(true);
      return;
    }
    if (barPosBp) this._bar.setPosition(barPosBp / 10_000);
    this._reel.freeze();
    this._grades.checkReel();
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    FishingPlayHUD: FishingPlayHUD;
  }
}
