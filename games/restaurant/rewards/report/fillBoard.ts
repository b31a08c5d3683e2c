/*
 * Writes a caption, a total and the ranked rows into one board of the report. Texts go in first
 * and are then shrunk to their space, because their width depends on what was written. The
 * returned promise waits for the rows' faces, while medals load on their own.
 */
import type { Node } from '#engine/scene/Node';
import { withOssImageFill } from '#framework/core/helpers/webAddress';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { write } from '#framework/ui/write';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import type { HallReportTopRow } from '#games/restaurant/rewards/HallRewardsData';

const art = RestaurantUiPaths.hallRewards;
const MEDALS = [art.rank1, art.rank2, art.rank3];
/**
 * This leaves 8 on either side of the summary's picture, which is 268 wide.
 */
const SUMMARY_WIDTH = 252;
const REWARD_WIDTH = 130;

/** Fills one of the report's two boards, as far as it has rows. Resolves when their faces are there. */
export async function fillBoard(
  board: Node,
  caption: string,
  total: number,
  entries: readonly HallReportTopRow[],
): Promise<void> {
  const summary = nodeIn(board, 'Summary')!;
  write(summary, 'Caption', caption);
  write(summary, 'Number', total);
  shrinkTo(summary, SUMMARY_WIDTH);
  const rows = nodeIn(board, 'ListHost/Content')!.children;
  await Promise.all(rows.map((row, i) => fillRow(row, entries[i], i + 1)));
}

async function fillRow(row: Node, entry: HallReportTopRow | undefined, position: number): Promise<void> {
  row.active = entry !== undefined;
  if (!entry) return;
  const { rank = position, nickname, reward_amount, avatar } = entry;
  // Rank 5 finds no medal and is written as a number; ranks 1 to 3 get a medal and an empty text.
  // The place in the list stands in only where the entry has no rank.
  const medal = MEDALS[rank - 1];
  void setPicture(nodeIn(row, 'Medal'), medal, { meanwhile: null });
  write(row, 'Rank', medal ? '' : rank);
  write(row, 'Name', nickname || '成员');
  write(row, 'Amount', reward_amount);
  shrinkTo(nodeIn(row, 'Reward')!, REWARD_WIDTH);
  // A row without an avatar keeps the placeholder from the prefab and adds nothing to the wait.
  if (avatar) await setPicture(nodeIn(row, 'Face'), withOssImageFill(avatar, 'w_72', 'h_72'));
}

function shrinkTo(node: Node, width: number): void {
  // Text 280 wide in a space of 252 is scaled to 0.9, while shorter text keeps its full size.
  node.scale = Math.min(1, width / node.width);
}
