import { expect, test, vi } from 'vitest';
import { findShown } from '#engine/testing/shown';
import { Label } from '#engine/view/Label';
import { Sprite } from '#engine/view/Sprite';
import { componentIn } from '#framework/ui/componentIn';
import { startScreens } from '#games/mining/ui/screenFixture';
import { PrepareButtonView } from './PrepareButtonView';
import { prefabs } from './PrepareButtonView.prefab';

test.each([
  ['ready', { texts: ['准备'], grey: false, breathes: true, presses: 1 }],
  ['ready_done', { texts: ['已准备', '等待玩家准备中'], grey: true, breathes: false, presses: 1 }],
  ['wait_hint', { texts: ['等待玩家准备中'], grey: false, breathes: false, presses: 0 }],
] as const)('in the mode "%s"', async (mode, expected) => {
  const { game, add } = await startScreens(prefabs);
  const node = add('prefab/mining/room/shell/PrepareButton');
  const onPrepare = vi.fn();
  const view = node.ensure(PrepareButtonView).set({ onPrepare });
  await game.play(0.4);
  view.setMode(mode);
  await game.tap(node);
  await game.play(0.1);
  const art = componentIn(node, 'Bg', Sprite);
  expect({
    texts: ['Label', 'HintLabel'].flatMap((name) => findShown(node, name)?.getComponent(Label)?.text ?? []),
    grey: art.grey,
    breathes: art.node.scale !== 1,
    presses: onPrepare.mock.calls.length,
  }).toEqual(expected);
});
