/*
 * Draws one seat of the two: its number, the occupant's face and name, and a pill for the turn.
 * `configure` fixes which seat it is, `bind` brings the occupant and `setActive` the turn. The
 * first two redraw the whole card, the last only the pill, and the card reports taps only while
 * somebody sits there.
 */
import { Component } from '#engine/scene/Component';
import { Graphics } from '#engine/view/Graphics';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { showFace } from '#framework/ui/pictures/showFace';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { MicNameDecorView } from '#games/mining/room/mic/decor/MicNameDecorView';
import { MicSpeakingView } from '#games/mining/room/mic/decor/MicSpeakingView';
import { type MicSeatInfo, MicState } from '#games/mining/room/mic/MicModel';

/** One player's face and name, and whether it is their turn. */
export class StackSeatCardView extends Component {
  micNum = 2;
  onProfile: ((micNum: number) => void) | null = null;

  /** Null while nobody sits there. */
  private _occupant: MicSeatInfo | null = null;
  /**
   * The -1 matches no seat, so before the first `bind` no card takes itself for the player's own.
   */
  private _localMic = -1;
  private _isActive = false;
  private _nameDecor: MicNameDecorView | null = null;

  override onLoad(): void {
    // Reads the occupant at the time of the tap, so an empty card does nothing.
    onTap(this, this.node, () => this._occupant && this.onProfile?.(this.micNum));
  }

  configure(micNum: number): void {
    this.micNum = micNum;
    void setPicture(
      nodeIn(this.node, 'TagBg'),
      micNum === 3 ? MiningUiPaths.mic.tag3 : MiningUiPaths.mic.tag2,
    );
    write(this.node, 'TagLabel', `${micNum}号麦`);
    this._draw();
  }

  bind(seat: MicSeatInfo | null, localMic: number): void {
    // Only an occupied seat has an occupant; in any other state the card looks empty.
    this._occupant = seat?.state === MicState.Occupied ? seat : null;
    this._localMic = localMic;
    this._draw();
  }

  setActive(isActive: boolean): void {
    if (isActive === this._isActive) return;
    this._isActive = isActive;
    this._drawPill();
  }

  /**
   * Handles an occupied and an empty seat alike, so that a card can go from one to the other
   * without leftovers of the former occupant.
   */
  private _draw(): void {
    const { node, _occupant: occupant } = this;
    const nickname = occupant?.nickname?.trim();
    const avatar = nodeIn(node, 'Avatar')!;
    // `||` rather than `??`, so that a nickname of nothing but spaces also gets the fallback.
    write(node, 'Name', occupant ? nickname || '矿工' : `${this.micNum}号麦`);
    // Made on the first drawing and then reused for every later occupant.
    this._nameDecor ??= this._makeNameDecor();
    this._nameDecor.bind(occupant);
    // The plain label shows the seat number of an empty card only; for an occupant the decorated
    // name takes its place.
    setShown(node, 'Name', !occupant);
    avatar.active = occupant !== null;
    if (occupant) showFace(avatar, occupant.avatar, nickname || '矿');
    MicSpeakingView.attach(node, avatar, occupant);
    this._drawPill();
  }

  private _makeNameDecor(): MicNameDecorView {
    // Takes its limits from the Name label, so a change of that label's size in the prefab carries
    // over.
    const { width, height } = nodeIn(this.node, 'Name')!;
    const decor = new MicNameDecorView(this.node, { maxWidth: width, lineHeight: height });
    // The decoration isn't a component of this node, so it is disposed of when the card ends.
    this.atEnd(() => decor.dispose());
    return decor;
  }

  private _drawPill(): void {
    // An empty seat reads as waiting even when the turn is on it.
    const isTheirTurn = this._isActive && this._occupant !== null;
    const turn = this._localMic === this.micNum ? '轮到你' : '放置中';
    const pen = componentIn(this.node, 'PillBg', Graphics);
    // Clears the last drawing first, or the translucent fills would pile up. Half the height as
    // radius gives round ends: 22 for a pill 44 high.
    pen.clear().box(pen.node.height / 2);
    if (isTheirTurn) pen.fill('#ffce54', 235);
    else pen.fill('#ffffff', 40);
    componentIn(this.node, 'StateLabel', Label).set({
      text: isTheirTurn ? turn : '等待中',
      color: isTheirTurn ? '#422908' : '#ffffffeb',
    });
  }
}
