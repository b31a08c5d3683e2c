/*
 * Shows one offer at a time and builds its nodes anew when another comes. A render first compares
 * keys, then clears the old nodes, builds the new ones, fits the words by their measured widths
 * and loads the avatars into the finished slots. The key is shared with the visibility switch,
 * which therefore can't show the entry while there is no offer.
 */
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { withOssImageFill } from '#framework/core/helpers/webAddress';
import { words } from '#framework/ui/kit/specs';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import type { DoubleEntryInfo } from '#games/mining/host/MiningDoubleEntry';

export const DOUBLE_ENTRY_SIZE = [480, 72] as const;
/**
 * Half the height of 72, counted downwards from the top left anchor.
 */
const LINE_Y = -36;
/** Where the words begin and must end, and the gap before the unit. */
const WORDS = { left: 76, right: 280, gap: 8.264 };
/**
 * Fills the inside of the slot's ring: twice the radius of 25.667, less the stroke of 1.466.
 */
const CLIP = [49.866, 49.866] as const;

/** Offers to double the coins of past matches: the largest amount, and the partners. It hangs from its top left. */
export class MiningDoubleEntryView extends Component {
  /**
   * Read at the tap and not at the render, so it can be set or replaced after the entry is built.
   */
  onOpen: (() => void) | null = null;

  /**
   * Names the offer that is built; empty while there is none.
   */
  private _key = '';

  /** The same matches again leave it as it is. */
  render(info: DoubleEntryInfo | null): void {
    // Room, kind and batch decide alone. Amount and members aren't compared.
    const key = info ? JSON.stringify([info.roomId, info.kind, info.batchKey]) : '';
    if (key === this._key) return;
    this._key = key;
    this.node.destroyChildren();
    if (!info) {
      this.node.active = false;
      return;
    }
    const entry = this.node.addChild(build(entrySpec(info)));
    placeWords(entry);
    // Children without a portrait, such as the icon, the words and the slot with the total, drop
    // out here. The index therefore counts portraits only and matches the order of `members`.
    entry.children
      .flatMap((slot) => slot.child('AvatarClip/Image') ?? [])
      .forEach((image, index) => {
        const address = withOssImageFill(info.members[index]?.avatarUrl ?? '', 'w_96', 'h_96');
        void setPicture(image, address, { cover: CLIP });
      });
    onTap(this, entry, () => this.onOpen?.());
  }

  setVisible(visible: boolean): void {
    this.node.active = visible && this._key !== '';
  }
}

/** A long amount shrinks, so that the unit stays clear of the avatars. */
function placeWords(entry: Node): void {
  const [plus, amount, unit] = ['Plus', 'Amount', 'Unit'].map((name) => entry.child(name));
  if (!plus || !amount || !unit) return;
  amount.x = plus.x + plus.width + 2;
  // With the amount at 98 and a unit 48 wide, 280 - 98 - 8.264 - 48 leaves 125.736. An amount 150
  // wide is scaled to about 0.84, and the unit then runs from 232 to 280. The lower bounds of 1
  // keep the scale above zero and the division defined.
  const room = Math.max(1, WORDS.right - amount.x - WORDS.gap - unit.width);
  amount.scale = Math.min(1, room / Math.max(1, amount.width));
  unit.x = amount.x + amount.width * amount.scale + WORDS.gap;
}

function entrySpec({ kind, amount, total, members }: DoubleEntryInfo): NodeSpec {
  const line = { x: WORDS.left, y: LINE_Y, anchor: [0, 0.5] } as const;
  const golden = { lineHeight: 48, bold: true, italic: true, color: '#ffdd29' };
  const portrait: NodeSpec = {
    name: 'AvatarClip',
    size: CLIP,
    mask: { shape: 'ellipse' },
    children: [{ name: 'Image', sprite: { frame: null } }],
  };
  const count = words('Count', [0, 0, 44, 48], 24, { text: String(total), color: '#ffffffb3' });
  return {
    name: 'DoubleEntry',
    size: DOUBLE_ENTRY_SIZE,
    anchor: [0, 1],
    button: 1,
    // The outline is 3 wide and centred on its path, so a path set in by 1.5 fills the 480 by 72
    // exactly.
    graphics: (pen) =>
      pen
        .rect(1.5, -70.5, 477, 69, 22.5)
        .fill({ across: ['#2c1d09', '#0f0a04', '#1d0f02'] }, 102)
        .stroke('#9b9b9b', 3, 102),
    children: [
      {
        name: 'CoinIcon',
        x: 45.2,
        y: LINE_Y,
        size: [52, 52],
        sprite: `mining/room/chat/chat_reward_${kind}`,
      },
      { name: 'Plus', ...line, label: { text: '+', fontSize: 33.6, ...golden } },
      { name: 'Amount', ...line, label: { text: amount, fontSize: 38.4, ...golden } },
      { name: 'Unit', ...line, label: { text: '矿分', fontSize: 24, lineHeight: 48 } },
      ...members.map((_, index) => slotSpec(2 - index, portrait)),
      slotSpec(3, count),
    ],
  };
}

/**
 * Slots stand 38.4 apart and are 52.8 wide, so neighbours overlap by 14.4. Members go leftwards
 * from slot 2, and slot 3 holds the total. There is room for three members: slot 0 begins at 318.4
 * - 26.4 = 292, just clear of the words, which end at 280.
 */
const slotSpec = (slot: number, content: NodeSpec): NodeSpec => ({
  name: 'RewardAvatar',
  x: 318.4 + 38.4 * slot,
  y: LINE_Y,
  size: [52.8, 52.8],
  graphics: (pen) =>
    pen.circle(0, 0, 26.4).fill('#333333').circle(0, 0, 25.667).stroke('#ffffff', 1.466, 102),
  children: [content],
});
