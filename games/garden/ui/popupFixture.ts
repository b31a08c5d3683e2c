import { vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import type { GameProfile } from '#framework/core/GameProfile';
import { type PopupFixture, popupAssets, popupsIn } from '#framework/ui/popupFixture';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { type GardenFixture, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { GardenLandDragController } from '#games/garden/scene/plots/GardenLandDragController';

export { slowly } from '#framework/core/gameFixture';

export interface PopupGarden extends GardenFixture, PopupFixture {
  /** Rests a finger on a card and lifts it. Gives the payloads of the drags that this began. */
  hold(card: Node | null): Promise<object[]>;
}

/** A garden in which popups open on made-up answers. What they open themselves is only noted in `opened`. */
export function popupGarden(answers: GardenFixture['answers'], prefabs: GameProfile['prefabs']): PopupGarden {
  const garden = startGarden(answers, {}, popupAssets(prefabs));
  const { game } = garden;
  dataCenter().garden.updateFromServer(createMockGardenHomeData());
  return {
    ...garden,
    ...popupsIn(game),
    async hold(card) {
      const drags = game.root.addChild(new Node()).addComponent(GardenLandDragController);
      const begin = vi.spyOn(drags, 'begin');
      const { x, y } = card!.toWorld();
      game.input.press(0, x, y);
      await game.play(0.25);
      game.input.release(0, x, y);
      await game.play(0.5);
      return begin.mock.calls.map(([, payload]) => payload);
    },
  };
}
