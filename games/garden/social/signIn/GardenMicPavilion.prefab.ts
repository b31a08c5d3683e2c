import type { NodeSpec } from '#engine/view/build';
import { MIC_PAVILION_SHIFT } from '#games/garden/scene/map/places.art';
import { GardenMicPavilionCtrl } from './GardenMicPavilionCtrl';

/** The bubbles' tips point at the roof. */
const redPacketTip: NodeSpec = {
  name: 'MicRedPacketTip',
  x: MIC_PAVILION_SHIFT - 24,
  y: 150,
  size: [216, 78],
  children: [
    { name: 'Bubble', size: [216, 78], scale: [-1, 1], sprite: 'common/bubble' },
    {
      name: 'RedPacketSpine',
      x: -76,
      y: 10,
      skeleton: {
        path: 'spine/daduzaru/effects/mic_red_packet/red_packet',
        animation: 'redPacket',
        loop: true,
      },
    },
    { name: 'TipLabel', x: 24, y: 8, richText: { fontSize: 27, bold: true } },
  ],
};

const fishingTip: NodeSpec = {
  name: 'MicFishingTip',
  x: MIC_PAVILION_SHIFT + 14,
  y: 150,
  size: [120, 88],
  sprite: 'common/bubble',
  children: [{ name: 'Ticket', y: 7, size: [84, 58], sprite: 'daduzaru/signin/fishing_ticket' }],
};

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/map/GardenMicPavilion': {
    name: 'GardenMicPavilion',
    size: [210, 230],
    anchor: [0.5 - MIC_PAVILION_SHIFT / 210, 0.5],
    button: 0.96,
    with: [GardenMicPavilionCtrl],
    children: [
      { name: 'BuildingImage', x: MIC_PAVILION_SHIFT, sprite: 'daduzaru/map/mic_pavilion' },
      redPacketTip,
      fishingTip,
    ],
  },
};
