/*
 * Describes the newbie guide's screens as node trees that hold layout and styling, while the
 * components listed under `with` bring the behaviour. Small specs and makers are put together into
 * the progress bar and the build card, and the exported record offers each finished tree under its
 * prefab path. Track width, step nodes and default icons come from the progress bar's own
 * component, so layout and script share the same numbers.
 */
import { component, type NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { button, words } from '#framework/ui/kit/specs';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import { NEWBIE_RED_PACKET_PROGRESS_BAR_PREFAB } from '#games/garden/tasks/guides/newbie/DaDuzaruNewbieGuideV2Types';
import { gesture } from '#games/garden/tasks/guides/skins/specs';
import { meadow, nameBoard } from '#games/garden/ui/specs';
import { NewbieGuideV2FlowerSelectPanel } from './NewbieGuideV2FlowerSelectPanel';
import { NewbieGuideV2FountainBuildCard } from './NewbieGuideV2FountainBuildCard';
import { NewbieGuideV2SessionMask } from './NewbieGuideV2SessionMask';
import {
  DEFAULT_STEPS,
  LIT_COLOR,
  NewbieRedPacketProgressBar,
  STEP_NODES,
  TRACK_WIDTH,
} from './NewbieRedPacketProgressBar';

const everywhere = { left: 0, right: 0, top: 0, bottom: 0 };

const outsideBlocker: NodeSpec = {
  name: 'GuideOutsideClickBlocker',
  pin: everywhere,
  blocksTouch: true,
  button: 1,
};

/**
 * One sprite serves both sides: `side` sets the place and the sign of the horizontal scale, so -1
 * gives x = -205 and a mirrored picture, and 1 gives x = 205 unmirrored.
 */
const sprig = (side: 1 | -1): NodeSpec => ({
  name: 'Sprig',
  x: side * 205,
  scale: [side, 1],
  sprite: 'daduzaru/guide_v2/sprig',
});

/**
 * Places three steps evenly along the track, measured from its middle: index 0 lands at
 * -TRACK_WIDTH / 2, index 1 at 0 and index 2 at TRACK_WIDTH / 2. A fourth would lie beyond the
 * track's end. DEFAULT_STEPS needs an entry for each of STEP_NODES, or reading the icon path
 * throws.
 */
const progressStep = (name: string, index: number): NodeSpec => ({
  name,
  x: (TRACK_WIDTH / 2) * (index - 1),
  children: [
    { name: 'Icon', sprite: DEFAULT_STEPS[index]!.iconGreyPath },
    { name: 'DoneBadge', x: 38, y: -30, size: [46, 46], sprite: 'daduzaru/guide_v2/done' },
    words('NameLabel', [0, -74, 150, 36], 28, { bold: true }),
  ],
});

/**
 * TrackFill starts with no width at the track's left end and is anchored at its own left edge, so
 * widening it makes it grow to the right only.
 */
const progressBar: NodeSpec = {
  name: 'NewbieRedPacketProgressBar',
  size: [640, 280],
  sprite: 'common/window',
  blocksTouch: true,
  with: [NewbieRedPacketProgressBar],
  children: [
    {
      name: 'TitleRow',
      y: 86,
      children: [
        sprig(-1),
        sprig(1),
        { name: 'TitleLabel', label: { fontSize: 36, bold: true, color: LIT_COLOR } },
        {
          name: 'TitleHighlight',
          x: 80,
          label: { text: '1.88红包', fontSize: 36, bold: true, color: '#ff488a' },
        },
      ],
    },
    {
      name: 'Track',
      y: -2,
      children: [
        { name: 'TrackBg', size: [TRACK_WIDTH, 24], sprite: 'common/bar' },
        {
          name: 'TrackFill',
          x: -TRACK_WIDTH / 2,
          anchor: [0, 0.5],
          size: [0, 16],
          sprite: 'common/bar_pink',
        },
      ],
    },
    { name: 'StepsRoot', y: -2, children: STEP_NODES.map(progressStep) },
    { name: 'RedPacketIcon', x: 304, y: 126, sprite: 'daduzaru/guide_v2/red_packets' },
  ],
};

/**
 * `name` follows the spread of the name board, so that NameRow wins over a name the board brings
 * along. The gesture starts inactive and stays hidden until something activates it.
 */
const buildCard: NodeSpec = {
  name: 'Content',
  // Below the progress bar.
  y: -120,
  size: [660, 900],
  sprite: 'common/window',
  children: [
    { name: 'TitleRichText', y: 372, richText: { fontSize: 42, lineHeight: 50, bold: true } },
    meadow(170, 580, 310),
    { name: 'Rays', y: 180, size: [300, 300], sprite: 'common/rays' },
    { name: 'BuildingIcon', y: 182, size: [330, 270] },
    { name: 'Prize', x: 205, y: 240, sprite: 'daduzaru/guide_v2/red_packets' },
    { ...nameBoard('NameLabel', [0, 18, 260, 60], 32), name: 'NameRow' },
    {
      name: 'ResourcePanel',
      y: -148,
      size: [580, 240],
      sprite: 'common/hollow',
      children: [
        words('ResourceTitle', [0, 90, 500, 36], 28, { bold: true }),
        { name: 'ResourceList', y: -22 },
      ],
    },
    button('ConfirmButton', '', {
      tone: 'red',
      y: -345,
      size: [400, 108],
      icon: 'common/red_packet',
      with: [component(GuideTarget, { targetKey: 'popup.buildDialog.confirmButton' })],
    }),
    { ...gesture(186, -378), active: false },
  ],
};

/**
 * The keys have to match the paths by which these prefabs are asked for. The progress bar is the
 * one entry without FillScreen and keeps its own size of 640 by 280.
 */
export const prefabs: Record<string, NodeSpec> = {
  'prefab/NewbieGuideV2SessionMask': {
    name: 'NewbieGuideV2SessionMask',
    blocksTouch: true,
    with: [FillScreen, NewbieGuideV2SessionMask],
    children: [{ name: 'SessionDim', pin: everywhere, graphics: (pen) => pen.box().fill('#000000', 155) }],
  },
  'prefab/NewbieGuideV2FlowerSelectPanel': {
    name: 'NewbieGuideV2FlowerSelectPanel',
    with: [FillScreen, NewbieGuideV2FlowerSelectPanel],
    children: [outsideBlocker],
  },
  'prefab/daduzaru/guide_v2/skin/03_FountainBuildGuideSkin': {
    name: 'NewbieGuideV2FountainBuildCard',
    with: [FillScreen, NewbieGuideV2FountainBuildCard],
    children: [outsideBlocker, buildCard],
  },
  [NEWBIE_RED_PACKET_PROGRESS_BAR_PREFAB]: progressBar,
};
