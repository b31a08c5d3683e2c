/*
 * Puts together the stage's HUD and passes game state on to its parts. The setters store what they
 * are told and forward it if the parts exist; building replays the stored values, so the order of
 * calls and of building doesn't matter. Seats aren't stored: they are read from the mic model at
 * building and again on each of its events. All that concerns the turn goes through one redraw,
 * which combines seats, phase, timer and layout.
 */
import { Component, type ComponentClass } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import { build, type NodeSpec } from '#engine/view/build';
import { MINING_CHALLENGE_TIERS, type MineTier } from '#games/mining/match/MiningChallengePolicy';
import { dataCenter } from '#games/mining/models';
import { MIC_EVENT } from '#games/mining/room/mic/MicModel';
import type { StackPhase } from '#games/mining/stack/StackTypes';
import { mineProgress, placePanel, scoreBar, scoreDelta, seatCard, tierToast } from './StackHudView.prefab';
import { StackMineProgressView } from './StackMineProgressView';
import { StackMineTierToastView } from './StackMineTierToastView';
import { StackPlacePanelView } from './StackPlacePanelView';
import { StackScoreBarView } from './StackScoreBarView';
import { StackScoreDeltaView } from './StackScoreDeltaView';
import { StackSeatCardView } from './StackSeatCardView';

/**
 * These are mic numbers, not indexes; the cards compare them with the number whose turn it is.
 */
export const STACK_SEAT_LEFT = 2;
export const STACK_SEAT_RIGHT = 3;

/** From the HUD's top to just below the bar of the mines. */
export const MINES_DEPTH = 932;
/** From the screen's lower edge to the middle of the drop panel. */
const PANEL_LIFT = 277;

interface Parts {
  cards: StackSeatCardView[];
  scoreBar: StackScoreBarView;
  progress: StackMineProgressView;
  panel: StackPlacePanelView;
  toast: StackMineTierToastView;
  delta: StackScoreDeltaView;
}

/**
 * All of the stacking stage but the tower. It keeps what it is told and builds its parts only when they are needed,
 * so that their pictures aren't fetched with the room.
 */
export class StackHudView extends Component {
  onPlaceTap: (() => void) | null = null;
  onSeatProfile: ((micNum: number) => void) | null = null;

  /**
   * Null until the first building, after which it isn't replaced. Methods that only update or hide
   * use `?.`, so that they don't build anything.
   */
  private _parts: Parts | null = null;
  private _score = 0;
  private _tiers = MINING_CHALLENGE_TIERS;
  /**
   * A `micNum` of 0 stands for nobody's turn.
   */
  private _turn = { micNum: 0, phase: 'moving' as StackPhase, bothLocal: false };
  /**
   * The countdown stays hidden while this is null.
   */
  private _timer: { seconds: number; urgent: boolean } | null = null;
  private _panelY = 0;

  async ensureBuilt(): Promise<void> {
    this._built();
  }

  /** Hangs the HUD from `topY` in a parent of this height. */
  applyLayout(_width: number, topY: number, scale: number, height = 1600): void {
    this.node.setSize(720, 1600);
    this.node.setAnchor(0.5, 1);
    this.node.setPosition(0, topY);
    this.node.scale = scale;
    // The parent's lower edge is at -height / 2, and the HUD's own zero is at `topY`. Dividing the
    // distance by the scale turns it into HUD units, so the lift grows with the HUD. For height
    // 1600, `topY` 560 and scale 1 this gives -1360 + 277 = -1083.
    this._panelY = (-height / 2 - topY) / scale + PANEL_LIFT;
    this._drawTurn();
  }

  setScore(score: number): void {
    this._score = score;
    this._parts?.scoreBar.setScore(score);
    this._parts?.progress.setScore(score);
  }

  setMineTiers(tiers: readonly MineTier[]): void {
    this._tiers = tiers;
    this._parts?.scoreBar.setTiers(tiers);
    this._parts?.progress.setTiers(tiers);
  }

  /** With `bothLocal`, this screen plays for both seats. */
  setActiveSeat(micNum: number, phase: StackPhase = 'moving', bothLocal = false): void {
    this._turn = { micNum, phase, bothLocal };
    this._drawTurn();
  }

  setTurnTimer(seconds: number, urgent: boolean): void {
    this._timer = { seconds, urgent };
    this._drawTurn();
  }

  /**
   * Builds the HUD if need be, as a banner can't be kept for later the way a score can.
   */
  showMineTierToast(tier: MineTier): void {
    this._built().toast.show(tier);
  }

  hideMineTierToast(): void {
    this._parts?.toast.hide();
  }

  /** Beside a point in world space, or else where the last one showed. */
  showScoreDelta(delta: number, worldPoint: Point | null = null): void {
    // The point is turned into the HUD's own coordinates and moved 160 right and 36 up, in HUD
    // units. Null stays null, which makes the view reuse its last place.
    const at = worldPoint && this.node.toLocal(worldPoint.x, worldPoint.y);
    this._built().delta.play(delta, at && { x: at.x + 160, y: at.y + 36 });
  }

  hideScoreDelta(): void {
    this._parts?.delta.hide();
  }

  /**
   * Builds all parts at once on the first call and returns the same ones afterwards.
   */
  private _built(): Parts {
    if (this._parts) return this._parts;
    const add = <T extends Component>(type: ComponentClass<T>, spec: NodeSpec, x: number, y: number) =>
      this.node.addChild(build({ ...spec, x, y })).addComponent(type);
    // Looks up the callback at the time of the tap, so it may be set or changed after building.
    const onProfile = (micNum: number) => this.onSeatProfile?.(micNum);
    const card = (micNum: number, x: number) => {
      const view = add(StackSeatCardView, { ...seatCard, name: `StackSeat${micNum}` }, x, -90);
      view.configure(micNum);
      return view.set({ onProfile });
    };
    const parts: Parts = {
      cards: [card(STACK_SEAT_LEFT, -168), card(STACK_SEAT_RIGHT, 168)],
      scoreBar: add(StackScoreBarView, scoreBar, 0, -218),
      progress: add(StackMineProgressView, mineProgress, -283, -661),
      panel: add(StackPlacePanelView, placePanel, 182, 0),
      toast: add(StackMineTierToastView, tierToast, 0, -330),
      delta: add(StackScoreDeltaView, scoreDelta, 160, -560),
    };
    parts.panel.set({ onActorProfile: onProfile, onPlace: () => this.onPlaceTap?.() });
    // Must come before the calls below: they reach the parts through `_parts` and would silently
    // do nothing while it is null.
    this._parts = parts;
    this.listen(dataCenter().mic, MIC_EVENT, this._syncSeats);
    this._syncSeats();
    this.setMineTiers(this._tiers);
    this.setScore(this._score);
    return parts;
  }

  /**
   * Redraws the turn as well, since the panel shows the actor's face and the own turn depends on
   * this player's seat.
   */
  private _syncSeats(): void {
    const { mic } = dataCenter();
    for (const card of this._parts?.cards ?? []) card.bind(mic.seatAt(card.micNum), mic.selfMicNum);
    this._drawTurn();
  }

  /**
   * Safe to call at any time and as often as needed: it draws from the stored state alone and does
   * nothing before building.
   */
  private _drawTurn(): void {
    if (!this._parts) return;
    const { cards, panel } = this._parts;
    const { micNum, phase, bothLocal } = this._turn;
    const { mic } = dataCenter();
    for (const card of cards) card.setActive(card.micNum === micNum);
    // The last block may fall where the panel is.
    panel.node.active = phase !== 'ended';
    panel.node.y = this._panelY;
    panel.bindActor(micNum, mic.seatAt(micNum));
    // The button works only while the block moves. In 'settling' it is grey even for the player
    // whose turn it is.
    panel.setSelfTurn(phase === 'moving' && (bothLocal || micNum === mic.selfMicNum));
    panel.setCountdownVisible(this._timer !== null);
    if (this._timer) panel.setCountdown(this._timer.seconds, this._timer.urgent);
  }
}
