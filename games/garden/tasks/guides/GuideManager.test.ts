import { beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { textsIn } from '#engine/testing/shown';
import { TestGame } from '#engine/testing/TestGame';
import { build } from '#engine/view/build';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { UILayer } from '#framework/ui/UILayer';
import { GuideManager } from './GuideManager';
import type { GuideStep } from './GuideStep';
import type { GuideTargetKey } from './GuideTargetKey';
import { GuideTargetRegistry } from './GuideTargetRegistry';
import { prefabs } from './overlay/GuideOverlayUI.prefab';

const KEY = 'daduzaru.land.top';
const OPTION = 'popup.growthDirection.option.1';
const ABSENT = 'map.signPavilion';

/** Places on the screen: the target is 200 × 100 around (300, 500), and the skin's hand lies 200 to its right. */
const AT = {
  target: [300, 500],
  corner: [400, 550],
  hand: [500, 500],
  option: [300, 900],
  beside: [20, 20],
} as const;

let game: TestGame;
let target: Node;
let heard: string[];

function addButton(key: GuideTargetKey, [x, y]: readonly [number, number]): Node {
  const node = game.root.addChild(build({ name: key, size: [200, 100], button: true }), 0);
  node.setWorldPosition(x, y);
  node.on('click', () => heard.push('click'));
  GuideTargetRegistry.register(key, node);
  return node;
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  GFM.reset();
  const skin = { name: 'Skin', children: [{ name: 'Gesture', x: 200, size: [80, 80] as const }] };
  game = new TestGame({ assets: { prefabs: { ...prefabs, skin } } });
  game.root.addChild(new Node('App')).addComponent(App);
  heard = [];
  target = addButton(KEY, AT.target);
  addButton(OPTION, AT.option);
  return () => game.dispose();
});

const step = (more: Partial<GuideStep> = {}): GuideStep => ({
  id: 'step',
  targetKey: KEY,
  skinPrefabPath: 'skin',
  onTargetClick: () => heard.push('hit'),
  onAnyClick: () => heard.push('any'),
  ...more,
});

const overlays = () => App.instance.uiManager.getLayerRoot(UILayer.Guide).children;

async function show(...steps: GuideStep[]): Promise<void> {
  void GuideManager.start('guide', steps);
  await game.play(0.1);
}

async function touch(place: keyof typeof AT): Promise<void> {
  const [x, y] = AT[place];
  game.input.press(0, x, y);
  game.input.release(0, x, y);
  await game.play(0.1);
}

const shaped = (shape: 'none' | 'diamond' | 'fullScreen') => ({ style: { highlight: { shape } } });

test.each<[Partial<GuideStep>, (keyof typeof AT)[], string[], 'ends' | 'stays']>([
  [{}, ['beside', 'option'], [], 'stays'],
  [{}, ['corner'], ['hit'], 'ends'],
  [{}, ['hand'], ['hit'], 'ends'],
  [shaped('none'), ['target'], ['hit'], 'ends'],
  [shaped('diamond'), ['corner'], [], 'stays'],
  [shaped('fullScreen'), ['target'], [], 'stays'],
  [{ clickOnlyHighlight: true }, ['hand'], [], 'stays'],
  [{ clickOnlyHighlight: true, extraSkinClickNodeNames: ['Gesture'] }, ['hand'], ['hit'], 'ends'],
  [{ clickAnywhere: true }, ['beside'], ['hit'], 'ends'],
  [{ advanceOn: 'anyClick' }, ['target'], ['any'], 'ends'],
  [{ advanceOn: 'manual' }, ['target', 'hand'], [], 'stays'],
  [{ advanceOn: 'manual', clickAnywhere: true }, ['beside', 'target'], ['hit'], 'stays'],
  [{ advanceOn: 'manual', dismissOnMiss: true }, ['target', 'beside'], ['any'], 'ends'],
  [{ passThroughTargetKeys: [OPTION] }, ['option', 'hand', 'option'], ['click', 'click'], 'stays'],
  [{ passThroughTargetKeys: [OPTION], advanceOn: 'anyClick' }, ['option'], ['click', 'any'], 'ends'],
])('a step with %j, touched at %j, reports %j and %s', async (more, touches, reports, outcome) => {
  await show(step(more));
  for (const place of touches) await touch(place);
  expect(heard).toEqual(reports);
  expect([GuideManager.isRunning(), overlays().length]).toEqual(outcome === 'ends' ? [false, 0] : [true, 1]);
});

test('a touch is judged by where the target is now', async () => {
  await show(step());
  target.setWorldPosition(...AT.option);
  await touch('target');
  expect(heard).toEqual([]);
  await touch('option');
  expect(heard).toEqual(['hit']);
});

test('a step whose target never comes or dies is skipped, and a failing callback strands nobody', async () => {
  const doomed = step({ targetKey: OPTION, onShow: (node) => node.destroy() });
  const failing = step({ onTargetClick: () => Promise.reject(new Error('broken')) });
  await show(step({ targetKey: ABSENT }), doomed, failing);
  await game.play(4.8);
  expect(overlays()).toHaveLength(0);
  await game.play(0.3);
  expect(overlays()).toHaveLength(1);
  await touch('target');
  expect(GuideManager.isRunning()).toBe(false);
});

test('the next step waits for the fade, and comes once however often it is asked for', async () => {
  const noting = (id: string) =>
    step({
      overlayFadeSec: 0.3,
      onShow: () => heard.push(`show ${id}`),
      onAfterHide: () => heard.push(`hide ${id}`),
    });
  await show(noting('a'), noting('b'), noting('c'));
  await game.play(0.3);
  void GuideManager.next();
  void GuideManager.next();
  await game.play(0.2);
  expect(heard).toEqual(['show a']);
  await game.play(0.5);
  expect(heard).toEqual(['show a', 'hide a', 'show b']);
  expect(overlays().map(({ opacity }) => opacity)).toEqual([255]);
});

test('a guide that was replaced while it waited goes no further, and who waited for its end hears of it', async () => {
  await show(step({ targetKey: ABSENT, onShow: () => heard.push('overtaken') }));
  GuideManager.onceIdle(() => heard.push(`idle, running: ${GuideManager.isRunning()}`));
  await show(step());
  addButton(ABSENT, AT.beside);
  await game.play(10);
  expect(heard).toEqual(['idle, running: true']);
  expect(overlays()).toHaveLength(1);
});

test('without its skin a step shows a plain bubble and a tap sign, both inside the screen', async () => {
  target.setWorldPosition(710, 1590);
  await show(
    step({ skinPrefabPath: 'lost', style: { bubble: { text: '你好' }, decorations: [{ type: 'image' }] } }),
  );
  expect(textsIn(overlays()[0]!)).toEqual(['点击', '你好']);
  expect(overlays()[0]!.child('GuideBubble')!.worldBounds()).toEqual({
    x: 452,
    y: 1534,
    width: 260,
    height: 58,
  });
});
