import type { Node } from '#engine/scene/Node';
import { Skeleton } from '#engine/view/Skeleton';
import { yuan } from '#framework/core/helpers/format';
import type { GardenLevelUpInfo } from '#games/garden/data/records/GardenLevelUpInfo';
import { dataCenter } from '#games/garden/models';
import type { GardenTopHudCtrl } from '#games/garden/scene/hud/GardenTopHudCtrl';
import { type FlyingReward, flyReward } from './flyingReward';

interface FlyOptions {
  expGained: number;
  levelUp?: GardenLevelUpInfo | null;
  /** When the request was sent (monotonic clock), for `GardenModel.mayHoldExp`. */
  sentAt: number;
  /** Where the flight starts. */
  sourceNode: Node | null;
  /** The node in which the icons fly; the source's parent where none is given. */
  flyParent?: Node | null;
  levelTarget: Node | null;
  topHud: GardenTopHudCtrl | null;
}

export interface HarvestRewardFlyOptions extends FlyOptions {
  rewards: readonly { type: string; flower_id?: number; count?: number }[];
  plantNode: Node | null;
  warehouseTarget: Node | null;
}

export interface BuildRewardFlyOptions extends FlyOptions {
  /** Money from a red packet. */
  amountCents: number;
  redPacketTarget: Node | null;
}

/** Longer than any flight, and true also while no frames are drawn. */
const LONGEST_MS = 2400;

/** How high a plant's blossoms are above its foot. */
const BLOOM = 100;

/** Shows what was gained flying to where it is counted; it is counted when it lands. */
export class GardenHarvestRewardEffect {
  static play(options: HarvestRewardFlyOptions): void {
    const { rewards, expGained, sourceNode, plantNode, warehouseTarget, flyParent } = options;
    const layer = flyParent ?? sourceNode?.parent ?? plantNode?.parent;
    if (!sourceNode?.isValid || !layer) return;
    const flowers = rewards.reduce((sum, { type, count = 0 }) => sum + (type === 'flower' ? count : 0), 0);
    if (flowers > 0)
      void flyReward(
        {
          name: 'HarvestFlowerReward',
          icon: pickedFlower(plantNode),
          text: `+${flowers}`,
          color: '#fff7d2',
          offset: [0, BLOOM],
          // Beside the stalks, clear of the experience that starts at the blossoms.
          textAt: [30, 40 - BLOOM],
        },
        plantNode ?? sourceNode,
        warehouseTarget,
        layer,
      );
    if (expGained > 0) void flyExperience(options, sourceNode, layer, { offset: [0, 86] });
  }

  static playBuildRewards(options: BuildRewardFlyOptions): void {
    void GardenHarvestRewardEffect.playBuildRewardsAsync(options);
  }

  static playRedPacketReward(
    options: Omit<BuildRewardFlyOptions, 'expGained' | 'sentAt' | 'levelTarget'>,
  ): void {
    GardenHarvestRewardEffect.playBuildRewards({ ...options, expGained: 0, sentAt: 0, levelTarget: null });
  }

  /** Settles when everything has landed. */
  static async playBuildRewardsAsync(options: BuildRewardFlyOptions): Promise<void> {
    const { expGained, amountCents, sourceNode, flyParent } = options;
    const layer = flyParent ?? sourceNode?.parent;
    if (!sourceNode?.isValid || !layer?.isValid) return;
    await Promise.all([
      expGained > 0 && flyExperience(options, sourceNode, layer, { scale: 2, offset: [0, 172] }),
      amountCents > 0 && flyRedPacket(options, sourceNode, layer),
    ]);
  }
}

async function flyExperience(
  options: FlyOptions,
  source: Node,
  layer: Node,
  start: Pick<FlyingReward, 'scale' | 'offset'>,
): Promise<void> {
  const { expGained, levelUp, sentAt, levelTarget, topHud } = options;
  const { garden } = dataCenter();
  const reward = {
    name: 'HarvestExpReward',
    icon: { size: [44, 44], sprite: 'daduzaru/hud/garden_top_exp_icon' },
    text: `+${expGained}`,
    color: '#78dcff',
    ...start,
  } as const;
  await atMost(LONGEST_MS, flyReward(reward, source, levelTarget, layer));
  if (garden.mayHoldExp(sentAt, levelUp)) return;
  topHud?.applyExpGained(expGained, levelUp);
  garden.applyExpGained(expGained, levelUp);
}

async function flyRedPacket(
  { amountCents, redPacketTarget, topHud }: BuildRewardFlyOptions,
  source: Node,
  layer: Node,
): Promise<void> {
  const reward = {
    name: 'BuildRedPacketReward',
    icon: { size: [44, 44], sprite: 'daduzaru/hud/garden_top_red_packet' },
    text: `+${yuan(amountCents)}元`,
    color: '#ff5a46',
    outline: '#ffffff',
    scale: 2,
    // Above the experience, where both can be read.
    offset: [0, 296],
  } as const;
  topHud?.prepareRedPacketRewardFly(amountCents);
  await atMost(LONGEST_MS, flyReward(reward, source, redPacketTarget, layer));
  topHud?.applyRedPacketGained(amountCents);
}

/** The plant itself as it is picked, or a rose when it isn't there yet. */
function pickedFlower(plant: Node | null) {
  const figure = plant?.getComponent(Skeleton);
  if (!plant || !figure?.skeleton) return { sprite: 'daduzaru/platarea/garden_plot_flower_rose' };
  const { path, skin, animations } = figure;
  const animation = figure.hasAnimation('level_4') ? 'level_4' : animations[0];
  return { x: 0, y: -BLOOM, scale: plant.scale, skeleton: { path, skin, animation, loop: false } };
}

/** Settles with the work, but no later than this. */
function atMost(milliseconds: number, work: Promise<void>): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, milliseconds);
    void work.then(() => {
      clearTimeout(timer);
      resolve();
    });
  });
}
