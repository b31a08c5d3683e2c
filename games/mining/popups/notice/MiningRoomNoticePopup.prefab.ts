/*
 * Lays out one dialog that serves every kind of notice. The ticket, the single button and the row
 * of two buttons are all in the tree, and the popup shows those that the kind needs. It finds the
 * nodes by name, so a name changed here must change there too.
 */
import type { NodeSpec } from '#engine/view/build';
import { button, everywhere, popup, words } from '#framework/ui/kit/specs';
import { closeButton } from '#framework/ui/kit/theme';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { mine, WINDOW } from '#games/mining/ui/specs';
import { MiningRoomNoticePopup } from './MiningRoomNoticePopup';

const ticket: NodeSpec = {
  name: 'Ticket',
  y: -38,
  size: [400, 68],
  sprite: 'common/pill',
  children: [
    { name: 'TicketIcon', x: -152, y: 2, sprite: MiningUiPaths.notice.ticketIcon },
    words('TicketLabel', [32, 2, 290, 40], 28, { text: '本局入场券X1已返还', bold: true, color: '#d9700f' }),
  ],
};

/**
 * The popup sets the height, texts and y positions on opening, so the zeros and empty labels are
 * only starting values. The crest is pinned to the top edge and so follows the height.
 */
const panel: NodeSpec = {
  name: 'Panel',
  size: [620, 492],
  blocksTouch: true,
  children: [
    { name: 'PanelBg', pin: everywhere, sprite: WINDOW },
    { name: 'Crest', pin: { top: -92 }, sprite: 'mining/ui/room/dialog/notice_crest' },
    words('Title', [0, 0, 520, 64], 40, { bold: true, color: mine.timber }),
    words('Body', [0, 0, 540, 104], 30),
    ticket,
    button('PrimaryBtn', '', { size: [340, 92], fontSize: 30 }),
    {
      name: 'ConfirmRow',
      children: [
        button('CancelBtn', '', { x: -136, tone: 'blue', size: [256, 92], fontSize: 32 }),
        button('ExitBtn', '', { x: 136, tone: 'red', size: [256, 92], fontSize: 32 }),
      ],
    },
    closeButton('Close', 0, 0),
  ],
};

export const prefabs = {
  [MiningUiPaths.prefabNotice]: popup(MiningRoomNoticePopup, {
    name: 'Content',
    size: [620, 620],
    children: [panel],
  }),
} satisfies Record<string, NodeSpec>;
