/*
 * Shows two marks around a seat's avatar while its member speaks. The seat calls attach on each of
 * its renders, which places the marks, stores the member's key and syncs; mic events and enabling
 * sync again. The movies are shared by all seats through two sources, so a view acquires them once
 * when it turns visible and releases them once when it turns hidden, and lateUpdate draws the
 * current frame into its own sprites.
 */
import { Component } from '#engine/scene/Component';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/view/Sprite';
import { eachProgram } from '#framework/core/program';
import { dataCenter } from '#games/mining/models';
import {
  MIC_EVENT,
  MIC_SPEAK_EVENT,
  type MicSeatInfo,
  MicState,
  memberKeyOf,
} from '#games/mining/room/mic/MicModel';
import { SpeakingSource } from './SpeakingSource';

let waves: SpeakingSource;
let microphones: SpeakingSource;
eachProgram(() => {
  waves = new SpeakingSource('mining/room/mic-speaking/wave', 192);
  microphones = new SpeakingSource('mining/room/mic-speaking/microphone', 64);
});

/** The speaking indicator of a seat: waves behind the avatar and a microphone at its corner. */
export class MicSpeakingView extends Component {
  private _marks: { sprite: Sprite; source: SpeakingSource }[] = [];
  private _memberKey = '';
  private _isShown = false;

  /** Watches the member on this seat; the avatar is a node somewhere below the seat's. */
  static attach(seatNode: Node, avatar: Node, seat: MicSeatInfo | null | undefined): void {
    const view = seatNode.ensure(MicSpeakingView);
    // The marks must exist before the sync: a view that turned visible without them would acquire
    // nothing and later release what it had never acquired.
    view._placeAround(avatar);
    view._memberKey = seat?.state === MicState.Occupied ? memberKeyOf(seat) : '';
    view._sync();
  }

  override onLoad(): void {
    this.listen(dataCenter().mic, MIC_EVENT, this._sync);
    this.listen(dataCenter().mic, MIC_SPEAK_EVENT, this._sync);
  }

  override onEnable(): void {
    this._sync();
  }

  override lateUpdate(): void {
    if (this._isShown) for (const { sprite, source } of this._marks) source.drawInto(sprite);
  }

  override onDisable(): void {
    this._setShown(false);
  }

  private _placeAround(avatar: Node): void {
    const parent = avatar.parent ?? this.node;
    if (this._marks.length === 0) {
      const mark = (name: string, source: SpeakingSource, index?: number) => {
        const node = parent.addChild(new Node(name), index);
        node.active = false;
        return { sprite: node.addComponent(Sprite), source };
      };
      // The wave takes the avatar's own sibling index, so that it lands behind it; the microphone
      // goes to the end.
      this._marks = [
        mark('SpeakingWave', waves, avatar.siblingIndex),
        mark('SpeakingMicrophone', microphones),
      ];
    }
    const [wave, microphone] = this._marks.map(({ sprite }) => sprite.node);
    // For an avatar of 136 the wave is 210.8 wide and the microphone 46.24, at 53.04 to the right
    // and below the centre.
    const side = Math.min(avatar.width, avatar.height);
    wave?.setPosition(avatar.x, avatar.y);
    wave?.setSize(1.55 * side, 1.55 * side);
    microphone?.setPosition(avatar.x + 0.39 * side, avatar.y - 0.39 * side);
    microphone?.setSize(0.34 * side, 0.34 * side);
  }

  private _sync(): void {
    const isSpeaking = dataCenter().mic.seatOf(this._memberKey)?.speaking === true;
    // A hidden seat counts as silent, so that it doesn't keep the shared movies running; onEnable
    // syncs again.
    this._setShown(isSpeaking && this.node.activeInHierarchy);
  }

  private _setShown(isShown: boolean): void {
    // Keeps acquire and release in pairs. Without it, each further event during one speech would
    // add a user and the movie would never stop.
    if (isShown === this._isShown) return;
    this._isShown = isShown;
    for (const { sprite, source } of this._marks) {
      // A sprite may be gone by now, but its source must be released all the same.
      if (sprite.isValid) sprite.node.active = isShown;
      if (isShown) source.acquire();
      else source.release();
    }
  }
}
