/*
 * Shows who is to drop the block and takes the tap that drops it. The HUD binds the actor and says
 * whether it is this player's turn; these two decide the button's look, the line below it and
 * which taps count. While the turn is the player's own, `update` makes the glow and the hand
 * pulse.
 */
import { Component } from '#engine/scene/Component';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { showFace } from '#framework/ui/pictures/showFace';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { MicSpeakingView } from '#games/mining/room/mic/decor/MicSpeakingView';
import { type MicSeatInfo, MicState } from '#games/mining/room/mic/MicModel';

const paths = MiningUiPaths.stack;

/** Whose turn it is and for how long, and the button that drops the block. It pulses in the player's own turn. */
export class StackPlacePanelView extends Component {
  onPlace: (() => void) | null = null;
  onActorProfile: ((micNum: number) => void) | null = null;

  private _activeMic = 0;
  /**
   * False for an empty seat, whose tap must not open a profile.
   */
  private _hasActor = false;
  private _isSelfTurn = false;
  private _pulseSeconds = 0;

  get isSelfTurn(): boolean {
    return this._isSelfTurn;
  }

  override onLoad(): void {
    // Both handlers check the state at the time of the tap, so they are attached once and never
    // removed when the turn changes.
    onTap(this, nodeIn(this.node, 'Actor'), () => this._hasActor && this.onActorProfile?.(this._activeMic));
    onTap(this, nodeIn(this.node, 'PlaceButton'), () => this._isSelfTurn && this.onPlace?.());
    this._drawTurn();
  }

  bindActor(micNum: number, seat: MicSeatInfo | null): void {
    // A seat that isn't occupied counts as empty, whatever else its data holds.
    const actor = seat?.state === MicState.Occupied ? seat : null;
    const avatar = nodeIn(this.node, 'AvatarImage')!;
    this._activeMic = micNum;
    this._hasActor = actor !== null;
    write(this.node, 'ActorLabel', `${micNum}号麦放置`);
    // An occupied seat falls back to a fixed character when the nickname is missing or blank, an
    // empty one to its number.
    showFace(avatar, actor?.avatar, actor ? actor.nickname?.trim() || '矿' : String(micNum));
    MicSpeakingView.attach(avatar.parent!, avatar, actor);
    this._drawSubText();
  }

  setSelfTurn(isSelfTurn: boolean): void {
    // The HUD calls this on every redraw, also for each timer change. Without the early return the
    // pulse would start again from zero each time.
    if (isSelfTurn === this._isSelfTurn) return;
    this._isSelfTurn = isSelfTurn;
    this._drawTurn();
  }

  setCountdown(seconds: number, urgent: boolean): void {
    // Rounds up, so 0.3 seconds left still reads 1, and 0 appears only when the time is up.
    componentIn(this.node, 'Number', Label).set({
      text: String(Math.max(0, Math.ceil(seconds))),
      color: urgent ? '#ff488a' : '#00ffb2',
    });
  }

  setCountdownVisible(isVisible: boolean): void {
    setShown(this.node, 'Countdown', isVisible);
  }

  override update(seconds: number): void {
    if (!this._isSelfTurn) return;
    this._pulseSeconds += seconds;
    // Swings between 0 and 1, starting at 0.5. The glow's scale thus runs from 1 to 1.08 and its
    // opacity from 60 to 170.
    const pulse = 0.5 * Math.sin(2.6 * this._pulseSeconds) + 0.5;
    const glow = nodeIn(this.node, 'PlaceButton/Glow')!;
    glow.scale = 1 + 0.08 * pulse;
    glow.opacity = Math.round(60 + 110 * pulse);
    nodeIn(this.node, 'PlaceButton/Hand')!.y = 4 * Math.sin(3.6 * this._pulseSeconds);
  }

  private _drawTurn(): void {
    const isOwn = this._isSelfTurn;
    const hand = nodeIn(this.node, 'Hand')!;
    void setPicture(nodeIn(this.node, 'BtnBg'), isOwn ? paths.placeHandBg : paths.placeHandBgGray);
    void setPicture(hand, isOwn ? paths.placeHand : paths.placeHandGray);
    componentIn(this.node, 'PlaceText', Label).outline = { color: isOwn ? '#b8690c' : '#5d6478', width: 5 };
    setShown(this.node, 'Glow', isOwn);
    // Outside the own turn `update` no longer moves the hand, which would otherwise stay wherever
    // the pulse left it.
    hand.y = 0;
    this._pulseSeconds = 0;
    this._drawSubText();
  }

  /**
   * Called from both `bindActor` and `_drawTurn`, because the text depends on the seat number as
   * well as on whose turn it is.
   */
  private _drawSubText(): void {
    const waiting = this._activeMic > 0 ? `轮到${this._activeMic}号麦放置` : '等候队友放置';
    write(this.node, 'SubText', this._isSelfTurn ? '超时自动放置' : waiting);
  }
}
