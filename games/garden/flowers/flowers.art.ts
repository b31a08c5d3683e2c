import { tone } from '#art/colours';
import { type FlowerName, flowers } from '#art/flowers';
import { bouquet, seedBag, seedFragment, speedCard } from '#art/goods';
import { bud } from '#art/plants';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at } from '#art/shapes';

const icon = (draw: () => Shapes, size = 108) => picture(size, size, () => at(0, 0, draw(), size / 108));

/** The names of flowers in resource paths. */
const names: Record<string, FlowerName> = {
  tulip: 'tulip',
  red_rose: 'redRose',
  pink_rose: 'pinkRose',
  white_lily: 'whiteLily',
  calendula: 'calendula',
  lavender: 'lavender',
  lily_of_the_valley: 'lilyOfTheValley',
  sunflower: 'sunflower',
  iris: 'iris',
  daisy: 'daisy',
  violet: 'violet',
};

/** A flower as it is chosen, and as it lies in store. */
const family = (resource: string, flower: FlowerName): Record<string, PictureRecipe> => ({
  [`daduzaru/flowers/${resource}`]: icon(flowers[flower]),
  [`daduzaru/warehouse/garden_warehouse_flower_${resource}`]: icon(() => bouquet(flower)),
});

/** The warehouse and the shop show the same goods, each under a name of its own. */
const goods = {
  fragment_basic: [() => seedFragment(tone.leaf, 1), 'seed_basic'],
  fragment_middle: [() => seedFragment(tone.blue, 2), 'seed_middle'],
  fragment_advanced: [() => seedFragment(tone.violet, 3), 'seed_advanced'],
  prop_speed_5min: [() => speedCard(1), 'speed_5min'],
  prop_speed_15min: [() => speedCard(2), 'speed_15min'],
  prop_speed_instant: [() => speedCard('instant'), 'speed_instant'],
} satisfies Record<string, [draw: () => Shapes, shopName: string]>;

export const pictures: Record<string, PictureRecipe> = {
  ...Object.assign({}, ...Object.entries(names).map(([resource, flower]) => family(resource, flower))),
  ...Object.fromEntries(
    Object.entries(goods).flatMap(([name, [draw, shopName]]) => [
      [`daduzaru/warehouse/garden_warehouse_${name}`, icon(draw)],
      [`daduzaru/flowercoinshop/garden_coin_shop_${shopName}`, icon(draw)],
    ]),
  ),
  'daduzaru/flowers/tulip_bag': icon(() => seedBag('tulip')),
  'daduzaru/platarea/garden_plot_flower_rose': icon(flowers.redRose),
  // Stands in for any flower, so it must not look like one of them: a bud that is still closed.
  'daduzaru/platarea/garden_plant_flower_yellow': icon(() => at(0, 38, bud('sunflower'), 1.9)),
};
