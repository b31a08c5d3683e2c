import { Component } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { dataCenter } from '#games/mining/models';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { isMatchPlaying, MiningPhase } from '#games/mining/session/model/MiningPhase';
import { runsTheRoom } from './hostChip/roomOwner';

const { arrowLeft, arrowRight } = MiningUiPaths.chat;

/**
 * The chat's toggle, which decides when the chat is open. It gets out of the way when the own member takes a seat or
 * a stage begins. For those who run the room it is pinned open.
 */
export class ChatDrawer extends Component {
  expanded = true;
  pinned = false;
  onChange: ((expanded: boolean, animate: boolean) => void) | null = null;

  private _wasOnMic = false;
  private _phase: MiningPhase | null = null;

  /** Whoever runs the room keeps the latest lines only while a match is on, or the chat would cover it. */
  get isLow(): boolean {
    return this.pinned && isMatchPlaying(dataCenter().mining.phase);
  }

  override onLoad(): void {
    onTap(this, this.node, () => this.setExpanded(!this.expanded));
  }

  setExpanded(expanded: boolean, animate = true): void {
    this.pinned = runsTheRoom();
    this.expanded = expanded || this.pinned;
    this.node.active = !this.pinned;
    void setPicture(this.node, this.expanded ? arrowLeft : arrowRight);
    this.onChange?.(this.expanded, animate && !this.pinned);
  }

  /** Follows the models. Only their changes count, so the member's own choice lasts until the next. */
  sync(): void {
    const { onMic } = dataCenter().mic;
    const { phase } = dataCenter().mining;
    const hasMoved = onMic !== this._wasOnMic;
    const isNewStage =
      phase !== this._phase && (phase === MiningPhase.Stacking || phase === MiningPhase.Digging);
    this._wasOnMic = onMic;
    this._phase = phase;
    if (runsTheRoom() !== this.pinned) this.setExpanded(!onMic, false);
    else if (hasMoved) this.setExpanded(!onMic);
    if (isNewStage) this.setExpanded(false);
  }
}

export const chatDrawerSpec: NodeSpec = {
  name: 'PublicScreenToggle',
  size: [96, 72],
  sprite: arrowLeft,
  with: [ChatDrawer],
};
