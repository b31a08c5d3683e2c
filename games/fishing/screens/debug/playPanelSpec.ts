/*
 * Describes the play panel as plain data, drawn with filled boxes. `FishingPlayPanel` finds its
 * buttons, bar and labels by the names given here, so a name can only change in both places. The
 * heights of the lines are fixed, and only the outer size follows the screen.
 */
import type { Screen } from '#engine/scene/Screen';
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { words } from '#framework/ui/kit/specs';
import { isWebPreview } from '#games/fishing/projectDef';

const plainButton = (name: string, text: string, width: number, height = 52): NodeSpec => ({
  name,
  size: [width, height],
  button: true,
  graphics: (pen) => pen.box(10).fill('#2c7dbd'),
  children: [words('Label', [0, 0, width - 12, height], 22, { text, color: '#ffffff' })],
});

/** The play panel for a screen of this size. It needs no pictures. */
export function playPanelSpec(screen: Screen): NodeSpec {
  // Leaves 20 free at either side and stops growing at 680: a screen 640 wide gives 600. The four
  // actions need 4 × 140 + 3 × 12 = 596, so they just fit there.
  const [width, height] = [Math.min(680, screen.width - 40), Math.min(460, screen.height - 120)];
  // Each line of text gets 30 in height; `Status` asks for two because its text holds a line
  // break.
  const line = (name: string, y: number, text = '', lines = 1) =>
    words(name, [0, y, width - 40, 30 * lines], 22, { text, color: '#ffffff' });
  // Outside the web preview `ShowDemo` is switched off rather than left out, so the panel can
  // still find it when it wires the taps.
  const tools = [
    plainButton('ForceSettle', '强制结算', 100, 40),
    plainButton('ShowSettle', '结算弹窗', 100, 40),
    { ...plainButton('ShowDemo', '钓获名', 84, 40), active: isWebPreview() },
  ];
  const actions = [
    plainButton('ReadyBoth', '双方准备', 140),
    plainButton('Ready3', '准备(3麦)', 140),
    plainButton('Ready2', '准备(2麦)', 140),
    plainButton('Cast', '抛竿', 140),
  ];
  return {
    name: 'Panel',
    y: -0.22 * screen.height,
    size: [width, height],
    blocksTouch: true,
    graphics: (pen) => pen.box(20).fill('#0b2447', 230),
    children: [
      words('Title', [-165, 195, 310, 40], 28, { color: '#ffffff', align: 'left', bold: true }),
      row('Tools', tools, { gap: 8, anchor: [1, 0.5], y: 195, pin: { right: 16 } }),
      line('Status', 135, '', 2),
      line('Hp', 82),
      {
        name: 'Bar',
        y: 36,
        size: [width - 80, 24],
        graphics: (pen) => pen.box(12).fill('#5a6482'),
        children: [{ name: 'Cursor', size: [12, 40], graphics: (pen) => pen.box(4).fill('#ffffff') }],
      },
      line('Zones', -4, '红 | 绿 | 黄 | 橙 | 黄 | 绿 | 红'),
      line('CursorText', -40),
      row('Actions', actions, { gap: 12, y: -100 }),
      { ...plainButton('Hold', '按住拉杆(松手结算)', 320, 64), y: -176 },
    ],
  };
}
