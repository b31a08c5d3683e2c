import type { AssetsOptions } from '#engine/assets/Assets';
import type { GameProfile } from '#framework/core/GameProfile';
import { type GameFixture, startFixture } from '#framework/core/gameFixture';
import { dataCenter, models } from '#games/garden/models';
import { ButlerDataMapper } from '#games/garden/social/butler/ButlerDataMapper';

export { ok } from '#framework/core/gameFixture';
export type GardenFixture = GameFixture;

/** `startFixture` with the garden's models and size. */
export function startGarden(
  answers: GardenFixture['answers'] = {},
  profile: Partial<GameProfile> = {},
  assets: AssetsOptions = {},
): GardenFixture {
  const fixture = startFixture(
    answers,
    { designSize: [828, 1840], strictAnswers: true, models, ...profile },
    assets,
  );
  // While he is locked, every planting and harvest would ask for news of him.
  dataCenter().butler.updateFromServer(ButlerDataMapper.toInfo({ unlocked: true }));
  return fixture;
}
