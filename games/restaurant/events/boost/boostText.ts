import { colorRun } from '#framework/core/helpers/richText';

export interface BoostEntryData {
  /** "cp", "friend", "partner" or another word. */
  relation: string;
  nick: string;
  /** Went on the mic, not off. */
  joined: boolean;
  /** What that does to the order's time; negative is faster. */
  deltaSec: number;
  avatarUrl?: string;
  frameUrl?: string;
  /** The server's own words, in place of ours. */
  barText?: string;
}

/** Markup of pieces that are plain and stressed by turns. */
const byTurns = (pieces: string[]) =>
  pieces.map((text, i) => text && colorRun(text, i % 2 ? '#FFDD29' : '#FFFFFF')).join('');

export function boostText({ nick, joined, deltaSec, barText }: BoostEntryData): string {
  if (barText) return byTurns(barText.split(/(@\S+|[+-]?\d+)/));
  const move = joined ? ' 上麦' : ' 下麦';
  if (deltaSec === 0) return byTurns(['', `@${nick}`, move]);
  return byTurns(['', `@${nick}`, `${move}，本订单烹饪耗时`, `${deltaSec > 0 ? '+' : ''}${deltaSec}`, '秒']);
}
