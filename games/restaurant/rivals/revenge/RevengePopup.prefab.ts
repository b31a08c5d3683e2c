/*
 * Lays out the revenge popup as a tree of plain data: a row that names the rival, above one card
 * for the bug and one for the bad review. The builders here make the parts the two cards share,
 * and the exported record files the finished tree under its prefab path. Node names are the
 * contract with the popup's code, which fills, shows and hides nodes by name. Texts that overlap
 * are alternatives, of which the code shows one at a time.
 */
import type { NodeSpec } from '#engine/view/build';
import { button, ink, popup, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { richWords, rivalInk, warningBar } from '#games/restaurant/rivals/look';
import { starRow } from '#games/restaurant/rivals/stars';
import { CARD, HOLLOW, kitchenPanel } from '#games/restaurant/ui/specs';
import { RevengePopup } from './RevengePopup';

const { revenge } = RestaurantUiPaths;
/**
 * The left edge of the cards' text. The plate is 148 wide about x -222 and so ends at -148, which
 * leaves a gap of 12.
 */
const LEFT = -136;

/**
 * An x is the middle of a text, not its edge: Before (-135 less 43) and After (58 less 236) both
 * begin at -178. Nick is blank here and is written on opening.
 */
const targetRow: NodeSpec = {
  name: 'TargetRow',
  y: 280,
  size: [616, 128],
  sprite: HOLLOW,
  children: [
    { name: 'Avatar', x: -240, size: [88, 88] },
    words('Before', [-135, 22, 86, 38], 27, { text: '对玩家', align: 'left' }),
    words('Nick', [102, 22, 380, 40], 30, { bold: true, color: '#0095FF', align: 'left' }),
    words('After', [58, -22, 472, 36], 25, { text: '进行报复，让TA体验一下心烦的感觉！', align: 'left' }),
  ],
};

/**
 * The plate goes ahead of the card's own children, as the picture sits on the same spot.
 */
const card = (name: string, y: number, children: NodeSpec[]): NodeSpec => ({
  name,
  y,
  size: [616, 288],
  sprite: CARD,
  children: [{ name: 'Plate', x: -222, y: 44, size: [148, 148], sprite: 'common/plate' }, ...children],
});

/**
 * Illust and IllustIdle lie on one another in the bug card, and showBugCard leaves just one of
 * them visible.
 */
const picture = (name: string, sprite: string): NodeSpec => ({ name, x: -222, y: 46, sprite });

/**
 * Half the width is added to turn a left edge into a middle. Clan, 250 wide, ends at 114, just
 * short of the stars, whose row of 165 about 206 begins at 123.5.
 */
const heading = (name: string, width: number) =>
  words(name, [LEFT + width / 2, 94, width, 44], 31, { bold: true, color: rivalInk.dark, align: 'left' });

/**
 * Shared, so that both cards have their button in the same place. Without the cast the size would
 * widen to number[] when spread.
 */
const DEED = { y: -84, size: [300, 80] as [number, number] };

/**
 * BtnRate has no label here because showRateCard writes one that depends on whether a review can
 * still be given.
 */
export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.revengePopup]: popup(
    RevengePopup,
    kitchenPanel(680, 840, '去报复', [
      targetRow,
      card('BugCard', 58, [
        picture('Illust', revenge.cookPot),
        picture('IllustIdle', revenge.potIdle),
        heading('Status', 420),
        richWords('Desc', LEFT, 24, 24, 424),
        words('Tip', [LEFT + 210, 30, 420, 36], 24, {
          text: '对方不在烹饪时，无法放虫哦',
          color: ink.soft,
          align: 'left',
        }),
        button('BtnBug', '放虫', { ...DEED, tone: 'red', icon: revenge.bugBottle }),
      ]),
      card('RateCard', -242, [
        picture('House', revenge.clanHouse),
        heading('Clan', 250),
        starRow(206, 95, 33),
        richWords('Desc', LEFT, 28, 24, 424),
        warningBar('TipBar', [LEFT + 212, 26, 428, 48], '你今天已对该家族使用过差评，明日再来吧', 20),
        button('BtnRate', '', { ...DEED, tone: 'violet', icon: revenge.coupon }),
      ]),
    ]),
  ),
};
