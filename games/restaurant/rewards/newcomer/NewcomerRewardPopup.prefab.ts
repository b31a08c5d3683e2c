/*
 * Lays out the newcomer gift as a tree of nodes, with the fish in a grid of nine cells between the
 * greeting and the claim button. The popup class finds its nodes by name, so Line2, Grid, Icon,
 * Qty and BtnClaim can't be renamed here alone. Columns and row pitch come from that class because
 * it also moves the grid by them.
 */
import type { NodeSpec } from '#engine/view/build';
import { button, popup, words } from '#framework/ui/kit/specs';
import { closeButton } from '#framework/ui/kit/theme';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { titleSign, WINDOW } from '#games/restaurant/ui/specs';
import { COLUMNS, NewcomerRewardPopup, ROW_PITCH } from './NewcomerRewardPopup';

const art = RestaurantUiPaths.hallRewards;
const color = '#8d3a08';

/**
 * Places cells row by row from the top left, around the grid's middle. Cell 5 is in column 2 of
 * row 1, so x is 178 * 2 - 178 = 178 and y is 160 * (1 - 1) = 0. Both pitches leave gaps of 16,
 * which makes the grid 518 by 464.
 */
const cell = (i: number): NodeSpec => ({
  name: `Cell_${i}`,
  x: 178 * (i % COLUMNS) - 178,
  y: ROW_PITCH * (1 - Math.floor(i / COLUMNS)),
  size: [162, 144],
  children: [
    { name: 'Bg', sprite: art.newcomerCell },
    { name: 'Icon', y: 14, size: [120, 100] },
    words('Qty', [0, -50, 120, 32], 28, { bold: true, color }),
  ],
});

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.newcomerRewardPopup]: popup(NewcomerRewardPopup, {
    name: 'Content',
    size: [700, 1040],
    blocksTouch: true,
    children: [
      { name: 'HeaderDeco', y: 500, sprite: art.newcomerHeader },
      { name: 'PanelBg', y: -51, size: [660, 860], sprite: WINDOW },
      titleSign('新人礼包', { y: 386, scale: 0.9 }),
      { name: 'DecoLineL', x: -204, y: 280, sprite: art.newcomerDecoLine },
      { name: 'DecoLineR', x: 204, y: 280, scale: [-1, 1], sprite: art.newcomerDecoLine },
      words('Line1', [0, 280, 280, 40], 32, { text: '欢迎加入家族', bold: true, color }),
      words('Line2', [0, 239, 400, 30], 24, { color }),
      { name: 'Grid', y: -24, size: [518, 464], children: Array.from({ length: 9 }, (_, i) => cell(i)) },
      words('Tip', [0, -286, 420, 30], 24, { text: '奖励已存入个人鱼库', color }),
      button('BtnClaim', '去领订单', { y: -372, tone: 'gold', size: [416, 100] }),
      closeButton('BtnClose', 312, 361),
    ],
  }),
};
