import { people, portrait } from '#art/faces';
import { type PictureRecipe, picture } from '#art/recipes';

export const pictures: Record<string, PictureRecipe> = {
  // The face of everybody in the demo room.
  'mining/room/chat/avatar_owner': picture(120, 120, () => portrait(people[0]!)),
};
