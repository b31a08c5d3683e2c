/*
 * Holds the look of each newbie step as plain data: the hole in the dimmed screen, the bubble, the
 * hand and the decorations. Where a bubble has both `text` and `textKey`, bubbleText takes `text`.
 */
import type { GuideHighlightStyle, GuideStepStyle } from '#games/garden/tasks/guides/GuideStep';
import { GUIDE_DIM, HAND_SWING } from '#games/garden/tasks/guides/guideStyles';
import type { GuideV2StepId } from './DaDuzaruNewbieGuideV2Types';

/** The map may have to be drawn and scrolled first. */
export const STEP_TIMEOUT_MS = 8000;

/**
 * Takes the padding as side, top and bottom, with one number for left and right: [68, 96, 44]
 * leaves 68 on either side, 96 above and 44 below. The second tuple is the soft edge's width and
 * its number of steps.
 */
const hole = (
  shape: GuideHighlightStyle['shape'],
  [side, top, bottom]: readonly [number, number, number],
  [width, steps]: readonly [number, number],
): GuideHighlightStyle => ({
  shape,
  padding: { left: side, right: side, top, bottom },
  softEdge: { width, steps },
  dimColor: GUIDE_DIM,
});

/** Shown only where a skin can't be had. */
const decorations: GuideStepStyle['decorations'] = [
  { type: 'gesture', anchor: 'bottomRight', offset: { x: 16, y: -16 }, size: [80, 80] },
];

/**
 * The Record type makes the compiler demand an entry for every step id. Withdraw188Hint reuses the
 * look of withdraw_entry with a bubble of its own, so changes to that entry show there too.
 */
export const STEP_STYLES: Record<GuideV2StepId, GuideStepStyle> = {
  plant_seed: {
    highlight: hole('diamond', [28, 18, 18], [28, 18]),
    bubble: { textKey: 'daduzaru_guide_v2_plant_seed_tip', text: '种花花～' },
  },
  harvest_flower: {
    highlight: hole('circle', [68, 96, 44], [34, 20]),
    bubble: { textKey: 'daduzaru_guide_v2_harvest_tip', text: '收花花' },
    gesture: { animation: HAND_SWING },
    decorations,
  },
  fountain_build: { highlight: { shape: 'fullScreen', dimColor: GUIDE_DIM } },
  withdraw_entry: {
    highlight: { ...hole('roundedRect', [10, 8, 8], [18, 14]), cornerRadius: 20 },
    bubble: { textKey: 'daduzaru_guide_v2_withdraw_tip', text: '快去<color=#FF488A>提现</color>吧～' },
    gesture: {
      autoAlignToTarget: true,
      anchor: 'bottomRight',
      offset: { x: 20, y: -24 },
      animation: HAND_SWING,
    },
    decorations,
  },
};
