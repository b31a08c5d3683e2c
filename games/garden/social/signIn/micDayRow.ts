/*
 * Builds the row for one day of the mic reward: date, progress bar with two milestones, status
 * and, for today, a bubble with the earnings and a hint. buildMicDayRow gathers the specs from
 * dayParts and todayParts, builds the node, and only then writes texts and fill, because those
 * steps look up nodes that must exist. The bar, the milestones and the bubble take their
 * horizontal places from BAR, so they move together when it changes.
 */
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { clamp } from '#framework/core/helpers/numbers';
import { toCount } from '#framework/core/helpers/record';
import { colorRun } from '#framework/core/helpers/richText';
import { componentIn } from '#framework/ui/componentIn';
import { Layout, row } from '#framework/ui/kit/Layout';
import { ProgressBar, progressBar } from '#framework/ui/kit/ProgressBar';
import { ink, words } from '#framework/ui/kit/specs';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { tag } from '#games/garden/social/tag';
import { t } from '#games/garden/ui/words';
import {
  formatMicRewardFenToYuan,
  MIC_REWARD_FULL_MINS,
  MIC_REWARD_MILESTONE_MINS,
  type MicRewardDaily,
  type MicRewardDayKind,
} from './SignMicTypes';

export const PINK = '#ff488a';
const GREY = '#999999';

/** In yuan, the same at each milestone. */
const BONUS = '0.5';
const WIDTH = 600;
const BAR = { left: -176, width: 290, y: 14 };

/**
 * Text and colour for each kind. Only the claimed text has a place for the amount; the others are
 * given it too but don't show it.
 */
const STATUS: Record<MicRewardDayKind, [key: string, color: string]> = {
  past_claimed: ['daduzaru_mic_reward_claimed', PINK],
  past_missed: ['daduzaru_mic_reward_missed_plain', GREY],
  today: ['daduzaru_mic_reward_in_progress', '#68b733'],
  future: ['daduzaru_mic_reward_pending', GREY],
};

export const inPink = (value: string | number): string => colorRun(String(value), PINK);

/** Fills a bar. One that has begun is never shorter than it is high, so that its round ends keep their form. */
export function showProgress(within: Node, share: number): ProgressBar {
  const bar = componentIn(within, 'Progress', ProgressBar);
  // At 1 of 30 minutes the share is 0.033, but a bar 290 wide and 14 high gets 14 / 290 = 0.048. A
  // share of 0 stays empty.
  bar.share = share > 0 ? Math.max(share, bar.node.height / bar.node.width) : 0;
  return bar;
}

/** Makes the row of one day of the mic reward. Today's is higher: it also tells what is earned and what comes next. */
export function buildMicDayRow(name: string, day: MicRewardDaily, kind: MicRewardDayKind): Node {
  const isToday = kind === 'today';
  const children = [...dayParts(day, kind), ...(isToday ? todayParts(day) : [])];
  const node = build({ name, size: [WIDTH, isToday ? 216 : 104], sprite: 'common/card', children });
  write(node, 'Date/Label', day.date);
  // The share is read back from the bar, with its least length applied, so the bubble lines up
  // with the fill that is drawn.
  const { share } = showProgress(node, day.liveMins / MIC_REWARD_FULL_MINS);
  if (!isToday) return node;
  write(node, 'TodayTag/Label', t('daduzaru_mic_reward_today'));
  writeMarkup(node, 'TodayHintLabel', hint(toCount(day.liveMins)));
  // The bubble begins where the fill ends, but stays above the bar.
  const bubble = node.child('EarnedBubble');
  // Arranged now, as the clamp below needs the width that fits the text.
  bubble?.getComponent(Layout)?.arrange();
  // The anchor makes x the left edge. With a share of 0.5 it lies at -176 + 145 = -31, and a
  // bubble 100 wide goes no further right than 114 - 100 = 14.
  if (bubble) bubble.x = BAR.left + clamp(share * BAR.width, 0, BAR.width - bubble.width);
  return node;
}

function dayParts({ liveMins, claimedReward }: MicRewardDaily, kind: MicRewardDayKind): NodeSpec[] {
  const [key, color] = STATUS[kind];
  const isEarning = kind === 'today' || kind === 'past_claimed';
  const milestones = MIC_REWARD_MILESTONE_MINS.flatMap((minutes): NodeSpec[] => {
    // 15 of 30 minutes puts a packet at -31, the middle of the bar, and 30 puts one at its right
    // end, 114.
    const x = BAR.left + (BAR.width * minutes) / MIC_REWARD_FULL_MINS;
    const check: NodeSpec = {
      name: 'Check',
      x: 12,
      y: -6,
      size: [30, 30],
      sprite: 'common/tick',
      active: liveMins >= minutes,
    };
    return [
      {
        name: `Milestone${minutes}`,
        x,
        y: BAR.y + 2,
        size: [44, 44],
        sprite: 'common/red_packet',
        children: [check],
      },
      words(`Milestone${minutes}Label`, [x - 16, -24, 138, 28], 20, {
        text: t('daduzaru_mic_reward_milestone', { 0: minutes, 1: BONUS }),
      }),
    ];
  });
  return [
    tag('Date', [-238, 2, 100, 44], isEarning ? 'pink' : 'gold'),
    progressBar('Progress', [BAR.left + BAR.width / 2, BAR.y, BAR.width, 14], { tone: 'pink' }),
    ...milestones,
    { name: 'StatusBg', x: 228, y: 2, size: [124, 50], sprite: 'common/pill' },
    words('StatusLabel', [228, 4, 106, 34], 23, {
      text: t(key, { 0: formatMicRewardFenToYuan(claimedReward) }),
      bold: true,
      color,
    }),
  ];
}

/**
 * The bubble is left out while nothing is earned, so buildMicDayRow has to allow for its absence.
 */
function todayParts({ claimedReward }: MicRewardDaily): NodeSpec[] {
  const text = t('daduzaru_mic_reward_earned', { 0: formatMicRewardFenToYuan(claimedReward) });
  const bubble = row(
    'EarnedBubble',
    [{ name: 'Label', label: { text, fontSize: 22, bold: true, outline: { color: '#c93f78', width: 2 } } }],
    {
      y: 64,
      anchor: [0, 0.5],
      padding: [15, 4],
      sprite: 'common/tag_pink',
    },
  );
  return [
    tag('TodayTag', [-238, 62, 100, 40], 'green'),
    ...(claimedReward > 0 ? [bubble] : []),
    { name: 'TodayHintBg', y: -68, size: [572, 50], sprite: 'common/field' },
    { name: 'TodayHintLabel', y: -68, richText: { fontSize: 23, bold: true, color: ink.text } },
  ];
}

function hint(minutes: number): string {
  // Strictly less, so a milestone just reached is passed over: 12 minutes lack 3 to the first, 15
  // lack 15 to the second, and from 30 on none is found.
  const next = MIC_REWARD_MILESTONE_MINS.find((milestone) => minutes < milestone);
  return next
    ? t('daduzaru_mic_reward_hint_more', { 0: inPink(minutes), 1: inPink(next - minutes), 2: inPink(BONUS) })
    : t('daduzaru_mic_reward_hint_done', { 0: inPink(minutes) });
}
