/*
 * Builds the seat popup: two counters on top, the grid of kinds in the middle, the footers below
 * and two titles, one plain and one for invitations. All footers and both titles are built at once
 * in the same place, and CookSeatPopup shows the ones that apply. It finds nodes by name or path,
 * so the names here are part of its contract. Footer names and actions come from SEAT_FOOTERS,
 * which the popup reads as well.
 */
import { component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { button, popup, type ToneName, words } from '#framework/ui/kit/specs';
import { closeButton } from '#framework/ui/kit/theme';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { cookSeatCell } from '#games/restaurant/cook/seatCell/CookSeatCell.prefab';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { CARD, GLASS, kindIcon, SLATE, titleSign, WINDOW } from '#games/restaurant/ui/specs';
import { CookSeatGridView } from './CookSeatGridView';
import { CookSeatCellMetrics as M } from './CookSeatItem';
import { CookSeatPopup } from './CookSeatPopup';
import { SEAT_FOOTERS, type SeatAction } from './seatFooters';

/**
 * Typed as a Record over SeatAction, so an action added there won't compile until it has a text
 * and a tone here.
 */
const ACTIONS: Record<SeatAction, [text: string, tone: ToneName]> = {
  cookOnMic: ['上麦烹饪', 'green'],
  switchCook: ['切换为烹饪麦', 'green'],
  hangOnMic: ['上麦闲聊', 'violet'],
  takeOrder: ['去接单', 'gold'],
  leaveMic: ['下麦', 'red'],
};

/**
 * The name says which place the button has in its footer, not what it does: the popup attaches the
 * action by that name.
 */
function actionButton(name: string, action: SeatAction, x: number, width: number): NodeSpec {
  const [text, tone] = ACTIONS[action];
  return button(name, text, { x, tone, size: [width, 88] });
}

/**
 * Two buttons of 276 at -150 and 150 span -288 to -12 and 12 to 288, which leaves a gap of 24. A
 * footer without a secondary action gets one centred button of 414.
 */
const footers = Object.values(SEAT_FOOTERS).map(
  ({ name, primary, secondary }): NodeSpec => ({
    name,
    y: -348,
    children: secondary
      ? [actionButton('BtnSecondary', secondary, -150, 276), actionButton('BtnPrimary', primary, 150, 276)]
      : [actionButton('BtnPrimary', primary, 0, 414)],
  }),
);

/**
 * Both counters, like the cells, have a child called Num, so the popup must write to it by its
 * full path, such as Content/StatGame/Num.
 */
const stat = (name: string, x: number, title: string, icon: string): NodeSpec => ({
  name,
  x,
  y: 283,
  size: [282, 56],
  sprite: GLASS,
  children: [
    { name: 'Icon', x: -107, size: [42, 42], sprite: icon },
    words('Title', [-8, 0, 150, 30], 22, { text: title, color: '#ffffff' }),
    words('Num', [96, 0, 56, 40], 32, { bold: true, color: '#ffdd29' }),
  ],
});

/**
 * Takes the place of TitleNormal when the popup opens for an invitation; the popup fills in
 * Avatar, Nick and Subtitle.
 */
const inviteTitle: NodeSpec = {
  name: 'TitleInvite',
  y: 372,
  size: [400, 104],
  sprite: CARD,
  children: [
    { name: 'Avatar', x: -146, y: 2, size: [60, 60], with: [RoundAvatar] },
    words('Nick', [38, 19, 280, 32], 26, { bold: true, align: 'left', color: '#4d1c03' }),
    words('Subtitle', [38, -14, 280, 28], 22, { align: 'left', color: '#4d1c03' }),
  ],
};

/**
 * The size fits three columns and two rows exactly: 3 × 146 + 2 × 52 = 542 wide and 2 × 258 + 12 =
 * 528 high. With more than six entries the rest lie beyond the mask and are reached by scrolling.
 */
const grid: NodeSpec = {
  name: 'SeatGrid',
  y: -21,
  size: [M.gridWidth, M.gridHeight],
  mask: {},
  with: [
    component(ScrollView, { inertia: false }),
    component(ListView, { cell: [M.width, M.height], gap: [M.gapX, M.gapY], columns: M.cols }),
    component(CookSeatGridView, { cell: cookSeatCell }),
  ],
  children: [{ name: 'Content' }],
};

/**
 * The root is named Content, and the popup's longer paths begin with it.
 */
export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.cookSeatPopup]: popup(CookSeatPopup, {
    name: 'Content',
    size: [656, 826],
    blocksTouch: true,
    children: [
      { name: 'Bg', y: -34, size: [656, 792], sprite: WINDOW },
      { name: 'Slate', y: -24, size: [590, 548], sprite: SLATE },
      stat('StatGame', -149, '游戏麦位剩余', kindIcon('pan')),
      stat('StatHang', 149, '挂麦位剩余', kindIcon('hang')),
      grid,
      { name: 'FooterModes', children: footers },
      titleSign('选择麦位', { name: 'TitleNormal', y: 384, scale: 0.9 }),
      inviteTitle,
      closeButton('BtnClose', 310, 348),
    ],
  }),
};
