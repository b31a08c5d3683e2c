import { component, type NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { CircleProgressBar } from '#framework/ui/kit/CircleProgressBar';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import {
  FishingLayout,
  fishingCastGaugeTop,
  fishingHpPanelTop,
} from '#games/fishing/core/resources/FishingLayout';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { overWater, sea } from '#games/fishing/ui/specs';
import { CAPTION_SIZE } from './controls/CastControl';
import { HoldRing } from './controls/HoldRing';
import { FishingHpBar, HP_BAR_HEIGHT, HP_BAR_WIDTH } from './FishingHpBar';
import { FishingPlayHUD } from './FishingPlayHUD';
import { FishingRatingLegend } from './FishingRatingLegend';
import { GAUGE_ARC, GAUGE_WIDTH } from './gauge/FishingGaugeConfig';
import { FishingTimingBar } from './gauge/FishingTimingBar';
import { STATUS_HEIGHT, StatusBar } from './StatusBar';
import { turnTip } from './tips/tips.prefab';

const { hpPanelWidth, legendBottom, bottomActionBottom } = FishingLayout;
const BAR = [HP_BAR_WIDTH, HP_BAR_HEIGHT] as const;
const BUTTON = [176, 176] as const;
const LEGEND_ITEM = [146, 34] as const;
const LEGEND_PITCH = 38;
/** As on the gauge, from the best grade to the worst. */
const GRADE_COLOURS = ['#ff9a3c', '#ffe14d', '#7fd34e', '#f0523f'];

const hpPanel: NodeSpec = {
  name: 'HpPanel',
  size: [hpPanelWidth, 60],
  sprite: FishingUiPaths.hudHpPanelBg,
  pin: { top: fishingHpPanelTop() },
  children: [
    { name: 'Title', x: -238, y: 1, label: overWater('鱼儿生命值', 25) },
    {
      name: 'HpBar',
      x: 72,
      with: [FishingHpBar],
      children: [
        { name: 'Track', size: BAR, sprite: 'fishing/ui/hud/hp_track' },
        { name: 'Fill', x: -HP_BAR_WIDTH / 2, anchor: [0, 0.5], size: BAR, sprite: 'fishing/ui/hud/hp_fill' },
        { name: 'Value', richText: { fontSize: 24, bold: true, outline: { color: '#12335f', width: 3 } } },
      ],
    },
  ],
};

const gauge: NodeSpec = {
  name: 'CastGauge',
  // So high that the arc runs below the fish's ripples, between the marquee's last two rows.
  size: [GAUGE_WIDTH, 348],
  pin: { top: fishingCastGaugeTop() },
  with: [FishingTimingBar],
  children: [
    { name: 'Gauge', sprite: FishingUiPaths.gaugeFallback },
    {
      name: 'Pivot',
      y: GAUGE_WIDTH * GAUGE_ARC.pivotOffsetY,
      children: [
        {
          name: 'Marker',
          y: GAUGE_WIDTH * GAUGE_ARC.radius,
          size: [GAUGE_WIDTH * GAUGE_ARC.markerWidth, GAUGE_WIDTH * GAUGE_ARC.markerHeight],
          sprite: FishingUiPaths.gaugeMarker,
        },
      ],
    },
    {
      name: 'RatingTip',
      size: [168, 103],
      active: false,
      sprite: FishingUiPaths.gaugeTipPerfect,
      children: [
        { name: 'Grade', y: 2, label: overWater('', 40, { outline: { color: '#7a3a1a', width: 4 } }) },
      ],
    },
  ],
};

const legend: NodeSpec = {
  name: 'RatingLegend',
  // Its left edge lines up with the hit point panel's. On the right it would hide the rod's reel.
  x: (LEGEND_ITEM[0] - hpPanelWidth) / 2,
  size: [LEGEND_ITEM[0], 4 * LEGEND_PITCH],
  pin: { bottom: legendBottom },
  with: [FishingRatingLegend],
  children: GRADE_COLOURS.map((color, i) => ({
    name: `Item${i}`,
    y: (1.5 - i) * LEGEND_PITCH,
    children: [
      { name: 'Bg', size: LEGEND_ITEM, sprite: 'fishing/ui/hud/legend_bg' },
      { name: 'Dot', x: -54, sprite: { frame: FishingUiPaths.hudDotWhite, color } },
      { name: 'Label', x: 11, label: { fontSize: 24, bold: true } },
    ],
  })),
};

const bottomSlot: NodeSpec = {
  name: 'BottomActionSlot',
  size: [600, 224],
  pin: { bottom: bottomActionBottom },
  children: [
    {
      name: 'CastActionGroup',
      children: [
        { name: 'Btn', size: BUTTON, sprite: 'fishing/ui/hud/cast_button', button: true },
        {
          name: 'Label',
          y: -46,
          label: { text: '抛竿', fontSize: CAPTION_SIZE, outline: { color: '#a04808', width: 3 } },
        },
      ],
    },
    {
      name: 'ReelActionGroup',
      children: [
        { name: 'Btn', size: BUTTON, skeleton: { path: FishingUiPaths.spineButtonBlue, animation: 'idle' } },
        {
          name: 'HoldRing',
          y: 3,
          size: [188, 188],
          active: false,
          with: [component(CircleProgressBar, { ringWidth: 13, trackColor: sea.deep }), HoldRing],
        },
        { name: 'Label', y: -25, label: overWater('长按抬手松杆', 21) },
      ],
    },
    {
      // On the button, the face of whoever presses it.
      name: 'SpectatorGroup',
      children: [
        {
          name: 'Avatar',
          y: 18,
          size: [86, 86],
          with: [component(RoundAvatar, { face: FishingUiPaths.marqueeAvatarDefault })],
        },
      ],
    },
    {
      name: 'StatusBar',
      y: -122,
      size: [220, STATUS_HEIGHT],
      graphics: (pen) => pen.box(STATUS_HEIGHT / 2).fill('#000000', 51),
      with: [StatusBar],
      children: [
        {
          name: 'StatusText',
          richText: { fontSize: 24, lineHeight: 32, bold: true, outline: { color: sea.deep, width: 3 } },
        },
      ],
    },
    turnTip,
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  [FishingUiPaths.prefabPlayHUD]: {
    name: 'FishingPlayHUD',
    with: [FillScreen, FishingPlayHUD],
    children: [hpPanel, gauge, legend, bottomSlot],
  },
};
