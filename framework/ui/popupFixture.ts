import { type AssetLoader, noFiles } from '#engine/assets/AssetLoader';
import type { AssetsOptions } from '#engine/assets/Assets';
import type { Manifest } from '#engine/assets/Manifest';
import { Node } from '#engine/scene/Node';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { shownIn } from '#engine/testing/shown';
import type { TestGame } from '#engine/testing/TestGame';
import { Label } from '#engine/view/Label';
import { ListView } from '#engine/view/ListView';
import type { GameProfile } from '#framework/core/GameProfile';
import { UIManager } from './UIManager';

export interface PopupFixture {
  open: UIManager['open'];
  /** What the labels that can be seen read, by name; below a node, or on the whole screen. */
  labels(within?: Node | null): Record<string, string>;
  /** The node that the list of this name shows an index with. */
  cell(list: string, index: number): Node | null;
  /** Taps the first node of this name that can be seen, below a node or on the whole screen. */
  tap(name: string, within?: Node | null): Promise<void>;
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

/** The least that popups need, for `startFixture`. */
export const popupAssets = (prefabs: GameProfile['prefabs']): AssetsOptions => ({
  prefabs,
  manifest,
  loader,
});

/** For tests: opens and uses popups in a game of `startFixture`. What they open themselves is only noted there. */
export function popupsIn(
  game: TestGame,
  manager: Pick<UIManager, 'open'> = new UIManager(game.root.addChild(new Node('Popups'))),
): PopupFixture {
  const seen = (within: Node | null = game.root) => (within ? shownIn(within) : []);
  return {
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
  };
}
