/*
 * Lays out the strip at the top of the garden: the level with its progress bar at the left, two
 * balances at the right. Both balances come from one helper, which gives each a pill, a picture
 * and a number that counts up or down. GardenTopHudCtrl finds these nodes by name and path, so a
 * renamed node must be renamed there too, or the controller will silently pass it over.
 */
import { component, type NodeSpec } from '#engine/view/build';
import { yuan } from '#framework/core/helpers/format';
import { CountingLabel } from '#framework/ui/CountingLabel';
import { progressBar } from '#framework/ui/kit/ProgressBar';
import { ink, onTone } from '#framework/ui/kit/specs';
import { GardenTopHudCtrl } from './GardenTopHudCtrl';

interface Balance {
  /**
   * The stem of the node names: RedPacket yields RedPacketInfo, RedPacketIcon and RedPacketLabel.
   */
  name: string;
  /**
   * Of the whole part. The picture takes the first 76 units and the number what lies between 84
   * from the left and 20 from the right, so a width of 216 leaves it 112.
   */
  width: number;
  /** From the right edge of the screen. */
  right: number;
  icon: string;
  /**
   * Turns the value into the words shown, both for the 0 at the start and for each step while
   * CountingLabel counts.
   */
  write: (value: number) => string;
}

/** A number on a pill, with a picture at its left. */
const balance = ({ name, width, right, icon, write }: Balance, ...more: NodeSpec[]): NodeSpec => ({
  name: `${name}Info`,
  size: [width, 104],
  pin: { right, top: 30 },
  button: 0.96,
  children: [
    { name: 'Pill', x: 8, size: [width - 16, 68], sprite: 'common/pill' },
    { name: `${name}Icon`, x: 38 - width / 2, y: 2, size: [76, 76], sprite: icon },
    {
      name: `${name}Label`,
      x: 32,
      y: 2,
      size: [width - 104, 48],
      label: { text: write(0), fontSize: 32, color: ink.text, bold: true, overflow: 'shrink' },
      with: [component(CountingLabel, { write })],
    },
    ...more,
  ],
});

/**
 * Its label is empty because the controller writes the translated words when it loads.
 */
const withdrawBadge: NodeSpec = {
  name: 'WithdrawBadge',
  x: 40,
  y: -41,
  size: [102, 42],
  sprite: 'common/tag_red',
  children: [
    { name: 'Label', y: 1, size: [90, 38], label: { ...onTone('', 'red', 26), overflow: 'shrink' } },
  ],
};

/**
 * Ends 338 from the left; on a strip 828 wide the flower coins begin at 356, so there is little
 * room to widen either.
 */
const levelInfo: NodeSpec = {
  name: 'LevelInfo',
  size: [324, 124],
  pin: { left: 14, top: 20 },
  button: 0.96,
  children: [
    { name: 'LevelBg', x: 40, size: [240, 68], sprite: 'common/pill' },
    progressBar('ProgressTrack', [46, 1, 164, 22], { fillName: 'LevelFill' }),
    { name: 'LevelIcon', x: 138, y: 2, size: [60, 60], sprite: 'daduzaru/hud/garden_top_exp_icon' },
    { name: 'LevelBadge', x: -100, size: [122, 122], sprite: 'daduzaru/hud/garden_top_level' },
    {
      name: 'LevelLabel',
      x: -100,
      size: [84, 50],
      label: { ...onTone('Lv.1', 'pink', 34), overflow: 'shrink' },
    },
  ],
};

/**
 * The satisfies check keeps the exact key in the type, so looking up a misspelt prefab name fails
 * to compile.
 */
export const prefabs = {
  'prefab/daduzaru/hud/GardenTopHud': {
    name: 'GardenTopHud',
    size: [828, 160],
    pin: { left: 0, right: 0, top: 0, safe: true },
    with: [GardenTopHudCtrl],
    children: [
      levelInfo,
      balance({
        name: 'FlowerCoin',
        width: 236,
        right: 236,
        icon: 'daduzaru/hud/garden_top_flower_coin',
        write: String,
      }),
      balance(
        {
          name: 'RedPacket',
          width: 216,
          right: 12,
          icon: 'daduzaru/hud/garden_top_red_packet',
          // The value arrives in cents, so 1050 reads 10.5元.
          write: (cents) => `${yuan(cents)}元`,
        },
        withdrawBadge,
      ),
    ],
  },
} satisfies Record<string, NodeSpec>;
