import { mix, tone } from '#art/colours';
import { recoloured } from '#art/paint';
import type { PictureRecipe } from '#art/recipes';
import { rodPicture } from '#games/fishing/pond/models/rod.art';
import { shipPicture } from '#games/fishing/pond/models/ship.art';
import { land, shorePicture, sky } from '#games/fishing/pond/models/shore.art';
import { waterPicture } from '#games/fishing/pond/models/water.art';

/** A second theme and a second rod, as a real server would keep them: other pictures for the pond's own models. */

const atDusk = (share: number) => (colour: string) => mix(colour, '#6a3c96', share);

export const pictures: Record<string, PictureRecipe> = {
  'fishing/dusk_shore': shorePicture(
    () =>
      sky(['#4a48a8', '#8a68c8', '#f08cb0', '#ffb878', '#ffe09a'], ['#ffe0d0', '#ffb0c0'], 392) +
      recoloured(land(), atDusk(0.36)),
  ),
  'fishing/dusk_water': waterPicture(['#ffd0a0', '#f4a0b8', '#b890e0', '#9c80dc', '#8c74d4']),
  'fishing/dusk_boat': shipPicture(tone.teal, atDusk(0.18)),
  'fishing/star_rod': rodPicture(['#e0fbff', '#8fb4ff', '#8a6cf0'], tone.night, tone.gold, tone.violet),
};
