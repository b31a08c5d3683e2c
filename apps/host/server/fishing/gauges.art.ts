import type { PictureRecipe } from '#art/recipes';
import { gaugePicture } from '#games/fishing/screens/hud/gauge/gauge.art';

/** The timing bars that the server names, each framed in the colour of its button. */
export const pictures: Record<string, PictureRecipe> = {
  'fishing/gauge_cast': gaugePicture('#9a4a10'),
  'fishing/gauge_reel': gaugePicture('#1d62b0'),
};
