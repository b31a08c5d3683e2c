import { Component } from '#engine/scene/Component';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import type { MentorEntry } from '#games/mining/host/MiningRoomEntries';

const MARGIN = 8;

/** The chip that offers to take an apprentice ("shoutu") or a master ("baishi"). */
export class MiningMentorEntryView extends Component {
  onClick: (() => void) | null = null;

  override onLoad(): void {
    onTap(this, this.node, () => this.onClick?.());
  }

  /** Null hides it. */
  render(kind: MentorEntry['kind'] | null): void {
    this.node.active = kind !== null;
    if (!kind) return;
    write(this.node, 'Text', kind === 'baishi' ? '拜TA为带玩师傅' : '收TA为徒');
    setShown(this.node, 'ShoutuBackground', kind === 'shoutu');
    setShown(this.node, 'BaishiBackground', kind === 'baishi');
  }

  /** For a chip on a seat: into the upper left corner of the card, as wide as the seat's tag allows. */
  alignToSeatTop(): void {
    const { node } = this;
    const [card, tag] = [node.parent?.child('Card'), node.parent?.child('Tag')];
    if (!card) return;
    const left = card.x - card.width / 2 + MARGIN;
    const right = (tag ? tag.x - tag.width / 2 : card.x + card.width / 2) - MARGIN;
    node.width = Math.min(node.width, Math.max(0, right - left));
    for (const part of node.children) part.width = Math.max(0, node.width - (part.name === 'Text' ? 40 : 0));
    node.setPosition(left + node.width / 2, card.y + (card.height - node.height) / 2);
  }
}
