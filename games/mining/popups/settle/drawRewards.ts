/*
 * Draws the lower part of the settlement: the total, the silver and one of two buttons. The
 * relation picks the bar, the silver decides its height, and everything below moves by the height
 * gained. Since the popup may draw again with the server's figures, each pass sets visibility,
 * sizes and positions anew and doesn't build on the last one.
 */
import type { Node } from '#engine/scene/Node';
import { toCount } from '#framework/core/helpers/record';
import { nodeIn } from '#framework/ui/nodeIn';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import type { MiningSettleData } from '#games/mining/match/MiningSettleTypes';
import {
  formatSettleNum,
  formatSettlePlain,
  hasMiningRelation,
  MINING_RELATION_TEXT,
} from '#games/mining/match/miningSettleTexts';
import { layoutAmountPairs } from './amountPairs';

const BAR_TOP = -239.5;
const HEIGHT_WITH_SILVER = 142;
/** Where a row's words begin, after a small icon and after a large one. */
const [AFTER_SMALL, AFTER_LARGE] = [-216.36, -177];
const DOUBLE_WIDTH = 316;

/** The totals and the button below them. The panel grows downwards to make room for silver. */
export function drawRewards(popup: Node, data: MiningSettleData): void {
  const part = (name: string) => nodeIn(popup, name)!;
  const isRelated = hasMiningRelation(data.relation);
  const silver = toCount(data.roundSilver);
  // A missing showDoubleBtn counts as yes; just an explicit false withdraws the offer. The confirm
  // button takes the place whenever the offer is not made, so exactly one of the two shows.
  const offersDouble = !isRelated && !data.spectator && data.showDoubleBtn !== false;
  setShown(popup, 'Relation', isRelated);
  write(popup, 'RelationText', MINING_RELATION_TEXT[data.relation] ?? '');
  setShown(popup, 'BarNone', !isRelated);
  setShown(popup, 'BarFriend', isRelated);
  setShown(popup, 'DoubleBtn', offersDouble);
  setShown(popup, 'ConfirmBtn', !offersDouble);

  const bar = part(isRelated ? 'BarFriend' : 'BarNone');
  const plainHeight = isRelated ? 126 : 84;
  bar.height = silver > 0 ? HEIGHT_WITH_SILVER : plainHeight;
  // The top edge stays at -239.5 and the bar grows downwards: its centre is at -281.5 for a height
  // of 84 and at -310.5 for 142.
  bar.y = BAR_TOP - bar.height / 2;
  if (isRelated) drawRelationTotal(bar, data, silver > 0);
  else drawTotal(bar, data, silver > 0);
  setShown(bar, 'SilverRow', silver > 0);
  layoutAmountPairs(bar, [['SilverTitle', 'SilverValue', formatSettleNum(silver)]], {
    x: AFTER_SMALL,
    y: 0,
    inColumn: true,
  });
  drawDoubled(part('DoubleSum'), data.doubleBaseCoin ?? data.roundCoin);

  // Measured against the bar's own height without silver: 142 - 84 = 58 without a relation, 142 -
  // 126 = 16 with one.
  const shift = bar.height - plainHeight;
  part('DoubleBtn').y = -415 - shift;
  part('ConfirmBtn').y = (isRelated ? -437 : -415) - shift;
  part('Tip').y = (isRelated ? -519 : -495) - shift;
  part('CloseBtn').y = -606 - shift;
  part('PanelBg').height = 1272 + shift;
  // Half the growth keeps the panel's top in place: 69 + 1272 / 2 = 705, and with a shift of 58,
  // 40 + 1330 / 2 = 705.
  part('PanelBg').y = 69 - shift / 2;
}

function drawTotal(bar: Node, { roundCoin }: MiningSettleData, hasSilver: boolean): void {
  const y = hasSilver ? 29 : 0;
  nodeIn(bar, 'BarIcon')!.y = y;
  layoutAmountPairs(bar, [['BarLabel', 'BarValue', formatSettlePlain(roundCoin)]], { x: AFTER_SMALL, y });
}

/** Base, bonus and total take two rows, or one sum when silver needs the other. */
function drawRelationTotal(bar: Node, data: MiningSettleData, hasSilver: boolean): void {
  const base = toCount(data.baseCoin ?? data.roundCoin);
  // Without a bonus of its own it is what the base leaves of the total, 300 - 200 = 100. If the
  // base is missing too, the total stands in for it and the bonus is 0.
  const bonus = toCount(data.relationBonus ?? data.roundCoin - base);
  const total = formatSettlePlain(data.roundCoin);
  const icon = nodeIn(bar, 'BarIcon')!;
  setShown(bar, 'Shares', !hasSilver);
  if (hasSilver) {
    // Both branches set the icon's size and place, because silver can first arrive with a later
    // drawing.
    icon.setSize(52, 52);
    icon.setPosition(-251, 29);
    const row = { x: AFTER_SMALL, y: 29, fontSize: 26, inColumn: true };
    layoutAmountPairs(bar, [['RelTotalLabel', 'RelTotalValue', `${base}+${bonus}=${total}`]], row);
    return;
  }
  icon.setSize(84, 84);
  icon.setPosition(-235, 0);
  const shares = [
    ['RelBaseLabel', 'RelBaseValue', String(base)],
    ['RelBonusLabel', 'RelBonusValue', `+${bonus}`],
  ] as const;
  layoutAmountPairs(bar, shares, { x: AFTER_LARGE, y: 27.36 });
  layoutAmountPairs(bar, [['RelTotalLabel', 'RelTotalValue', total]], { x: AFTER_LARGE, y: -27.36 });
}

function drawDoubled(sum: Node, coins: number): void {
  write(sum, 'DoubleSubNum', formatSettlePlain(2 * coins));
  write(sum, 'DoubleSubRaw', `（${formatSettlePlain(coins)}x2）`);
  // Measured after both texts are written, as their widths depend on them. A sum 400 wide is
  // scaled to 316 / 400 = 0.79; a narrower one than 316 is never enlarged.
  const width = sum.children.reduce((total, label) => total + label.width, 0);
  sum.scale = Math.min(1, DOUBLE_WIDTH / width);
}
