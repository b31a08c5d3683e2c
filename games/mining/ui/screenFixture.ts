import { onTestFinished, vi } from 'vitest';
import { testArt } from '#art/build/testArt';
import { Node } from '#engine/scene/Node';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { build, type NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { Sprite } from '#engine/view/Sprite';
import { App } from '#framework/core/App';
import { startFixture } from '#framework/core/gameFixture';
import { popupsIn } from '#framework/ui/popupFixture';
import { dataCenter, models } from '#games/mining/models';

const manifest = await testArt('mining');

/** For a test: the match's screens with their real pictures, on models that it fills. No room is joined. */
export async function startScreens(prefabs: Record<string, NodeSpec> = {}) {
  const assets = { manifest, prefabs, base: '.cache/art/mining/', loader: nodeLoader };
  const fixture = startFixture({}, { designSize: [720, 1600], models, awaitOnOpen: true }, assets);
  const { game } = fixture;
  onTestFinished(() => game.dispose());
  vi.mocked(App.instance.uiManager.open).mockRestore();
  await App.instance.dataCenter.init({});
  const room = game.root.addChild(new Node('Room'), 0);
  room.addComponent(FillScreen);
  const { labels, tap } = popupsIn(game);
  return {
    ...fixture,
    mining: dataCenter().mining,
    mic: dataCenter().mic,
    room,
    labels,
    tap,
    add: (path: string) => room.addChild(build(prefabs[path]!)),
    /** The resource path of the picture on the first node of this name; undefined if it has none. */
    pictureOn(name: string, within: Node = game.root) {
      const frame = within.find(name)?.getComponent(Sprite)?.frame;
      return Object.keys(manifest.pictures).find((path) => frame && game.assets.frame(path) === frame);
    },
    /** Fills these seats with members named after them, and empties the others. */
    seat(occupied: number[], own = -1) {
      const { mic } = dataCenter();
      mic.selfMicNum = own;
      mic.applySeats(
        [1, 2, 3, 4].map((micNum) =>
          occupied.includes(micNum)
            ? { micNum, state: 'occupied', memberId: `m${micNum}`, nickname: `${'甲乙丙丁'[micNum - 1]}同学` }
            : { micNum, state: 'empty' },
        ),
      );
    },
  };
}

export type Screens = Awaited<ReturnType<typeof startScreens>>;
