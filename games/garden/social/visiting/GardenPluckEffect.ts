import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { settledOrLate } from '#engine/scene/settledOrLate';
import { build, type NodeSpec } from '#engine/view/build';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { Toast } from '#framework/ui/Toast';
import { dataCenter } from '#games/garden/models';
import { plotNodeName } from '#games/garden/scene/plots/GardenPlantAreaCtrl';
import type { GardenPluckedItem, GardenPluckResult } from './GardenStealTypes';

/** Shows over a friend's plots what the visitor took. */
export class GardenPluckEffect {
  static show({ pluckedItems }: GardenPluckResult, plantAreaRoot: Node | null): void {
    if (pluckedItems.length === 0) Toast.show('无可采摘花朵');
    for (const item of pluckedItems) void rise(item, plantAreaRoot);
  }
}

async function rise({ index, amount }: GardenPluckedItem, area: Node | null): Promise<void> {
  const plot =
    area?.child(`PlantOverlayRoot/${plotNodeName(index, 'Plant')}`) ?? area?.child(plotNodeName(index));
  if (!plot?.parent) return;
  const spec: NodeSpec = {
    name: 'GardenPluckFlyItem',
    x: plot.x,
    y: plot.y + 72,
    active: false,
    children: [
      // Sets the flower off from the plant that it rises out of.
      { name: 'Pill', x: -4, size: [140, 72], sprite: 'common/pill' },
      { name: 'FlowerIcon', x: -34 },
      {
        name: 'AmountLabel',
        x: 30,
        label: {
          text: `+${amount}`,
          fontSize: 30,
          bold: true,
          color: '#fff6c6',
          outline: { color: '#5b3a29', width: 4 },
        },
      },
    ],
  };
  const item = plot.parent.addChild(build(spec));
  const { plots = [] } = dataCenter().gardenSceneMode.activeHomeData ?? {};
  const own = plots.find((other) => other.index === index)?.flowerMatureUrl;
  const icon = item.child('FlowerIcon');
  const meanwhile = 'daduzaru/platarea/garden_plot_flower_rose';
  await settledOrLate(setPicture(icon, own, { inside: [64, 64], meanwhile }));
  if (!item.isValid) return;
  item.active = true;
  const flight = item.addComponent(Component);
  void flight.tween(item).delay(0.36).to(0.36, { opacity: 0 }).run();
  await flight
    .tween(item)
    .to(0.72, { y: item.y + 96 }, 'quadOut')
    .run();
  item.destroy();
}
