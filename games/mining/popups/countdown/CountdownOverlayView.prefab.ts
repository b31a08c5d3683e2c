/*
 * Describes the node tree of the countdown, which starts hidden. The circle with the skeleton and
 * the plain number stand in the same place, at y 73, because the view shows one or the other. The
 * view finds Spine, CountdownCircle and FallbackNumber by name, so a new name has to be changed
 * there too.
 */
import type { NodeSpec } from '#engine/view/build';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { golden } from '#games/mining/ui/specs';
import { CountdownOverlayView } from './CountdownOverlayView';

const subtitle = {
  text: '— 准备好挖出大宝石吧！—',
  fontSize: 28,
  bold: true,
  outline: { color: '#542e0cc8', width: 2 },
};

export const prefabs = {
  'prefab/mining/room/shell/CountdownOverlay': {
    name: 'CountdownOverlay',
    size: [400, 360],
    active: false,
    with: [CountdownOverlayView],
    children: [
      {
        name: 'CountdownCircle',
        y: 73,
        children: [{ name: 'Spine', size: [300, 300], scale: 214 / 300, skeleton: {} }],
      },
      { name: 'FallbackNumber', y: 73, active: false, label: golden('', 108, { lineHeight: 130 }) },
      {
        name: 'Title',
        y: -88,
        sprite: MiningUiPaths.action.countdownTitle,
        children: [{ name: 'TitleLabel', y: 3, label: golden('即将开始', 46) }],
      },
      { name: 'Subtitle', y: -162, children: [{ name: 'SubtitleLabel', label: subtitle }] },
    ],
  },
} satisfies Record<string, NodeSpec>;
