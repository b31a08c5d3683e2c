import { vi } from 'vitest';
import { type AssetLoader, noFiles } from '#engine/assets/AssetLoader';
import type { Manifest } from '#engine/assets/Manifest';
import { Node } from '#engine/scene/Node';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { Label } from '#engine/view/Label';
import { ListView } from '#engine/view/ListView';
import type { GameProfile } from '#framework/core/GameProfile';
import { UIManager } from '#framework/ui/UIManager';
import { createMockGardenHomeData } from '#games/garden/data/GardenMockData';
import { type GardenFixture, startGarden } from '#games/garden/data/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { GardenLandDragController } from '#games/garden/scene/plots/GardenLandDragController';

export interface PopupGarden extends GardenFixture {
  open: UIManager['open'];
  /** What the labels that can be seen read, by name; below a node, or on the whole screen. */
  labels(within?: Node | null): Record<string, string>;
  /** The node that the list of this name shows an index with. */
  cell(list: string, index: number): Node | null;
  /** Taps the first node of this name that can be seen, below a node or on the whole screen. */
  tap(name: string, within?: Node | null): Promise<void>;
  /** Rests a finger on a card and lifts it. Gives the payloads of the drags that this began. */
  hold(card: Node | null): Promise<object[]>;
}

/** The one picture that gives a button its size. */
const manifest: Manifest = {
  sheets: [{ file: 'sheet', width: 84, height: 88 }],
  pictures: { 'common/close': { width: 84, height: 88, sheet: 0, x: 0, y: 0, w: 84, h: 88 } },
  skeletons: {},
  sounds: {},
  data: {},
};

/** Has that picture's sheet and nothing else. */
const loader: AssetLoader = {
  ...noFiles,
  image: (address) => (address === 'sheet' ? nodeLoader : noFiles).image(address),
};

/** An answer that takes a while. */
export const slowly = (answer: object) => () =>
  new Promise<object>((resolve) => setTimeout(() => resolve(answer), 300));

/** A garden in which popups open on made-up answers. What they open themselves is only noted in `opened`. */
export function popupGarden(answers: GardenFixture['answers'], prefabs: GameProfile['prefabs']): PopupGarden {
  const garden = startGarden(answers, {}, { prefabs, manifest, loader });
  const { game } = garden;
  dataCenter().garden.updateFromServer(createMockGardenHomeData());
  const manager = new UIManager(game.root.addChild(new Node('Popups')));
  const seen = (within: Node | null = game.root) =>
    [...(within?.walk() ?? [])].filter((node) => node.activeInHierarchy);
  return {
    ...garden,
    async open(popup, ...data) {
      const opened = await manager.open(popup, ...data);
      await game.play(0.6);
      return opened;
    },
    labels: (within) =>
      Object.fromEntries(
        seen(within).flatMap((node) => {
          const text = node.getComponent(Label)?.text;
          return text ? [[node.name, text]] : [];
        }),
      ),
    cell: (list, index) => game.root.find(list)?.getComponent(ListView)?.cellAt(index) ?? null,
    tap: async (name, within) => {
      await game.tap(seen(within).find((node) => node.name === name) ?? null);
      await game.play(0.1);
    },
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
