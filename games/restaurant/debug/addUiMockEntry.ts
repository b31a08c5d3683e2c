/*
 * Adds a small button to the shell and ties the mock panel to the live room. A tap opens the panel
 * with three callbacks, through which its entries reach the float, the red packet and the
 * own-family sheet.
 */
import { build, type NodeSpec } from '#engine/view/build';
import { words } from '#framework/ui/kit/specs';
import { onTap } from '#framework/ui/onTap';
import type { LiveRoom } from '#games/restaurant/shell/LiveRoom';
import { RedPacketMock } from './RedPacketMock';
import { openRestaurantUiMockPanel } from './RestaurantUiMockPanel.lazy';
import { mockFloatPhase, mockOwnFamilySheet } from './shellMocks';

const entrySpec: NodeSpec = {
  name: 'UiMockEntry',
  size: [88, 44],
  // Below the top bar and the rating's sign.
  pin: { left: 16, top: 192 },
  graphics: (pen) => pen.box(12).fill('#c4522a', 220),
  children: [words('Lab', [0, 0, 88, 44], 22, { text: 'Mock', color: '#ffffff', bold: true })],
};

/** Puts the button that opens the mock panel on top of the shell. */
export function addUiMockEntry(room: LiveRoom): void {
  const { owner, views } = room;
  // Made once and not per tap: the panel closes after a red packet action, so a `pause` or
  // `resume` from a later opening must find the same tick count.
  const redPacket = new RedPacketMock(owner, (sync) => views.redPacketEntry.applySync(sync));
  onTap(owner, owner.node.addChild(build(entrySpec)), () =>
    openRestaurantUiMockPanel({
      onFloatPhase: (phase) => mockFloatPhase(room, phase),
      onRedPacketMock: (action) => redPacket.mockRedPacket(action),
      onOwnFamilySheet: () => mockOwnFamilySheet(room),
    }),
  );
}
