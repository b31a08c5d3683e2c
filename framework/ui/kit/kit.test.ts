import { afterEach, beforeEach, expect, test } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { build, type NodeSpec } from '#engine/view/build';
import { startProgram } from '#framework/core/program';
import { componentIn } from '#framework/ui/componentIn';
import { write } from '#framework/ui/write';
import { column, row } from './Layout';
import { Marquee, marquee } from './Marquee';
import { ProgressBar, progressBar } from './ProgressBar';
import { Slider, slider } from './Slider';
import { Tabs, tabs } from './Tabs';

let game: TestGame;
beforeEach(() => {
  startProgram();
  game = new TestGame();
});
afterEach(() => game.dispose());

const show = (spec: NodeSpec) =>
  game.root.addChild(build({ name: 'Stage', x: 400, y: 800, children: [spec] }));

test.each([
  [1, 4, 50],
  [9, 4, 200],
  [-1, 4, 0],
  [3, 0, 0],
  [Number.NaN, 4, 0],
])('a bar of 200 that shows %d of %d is filled to %d', (done, total, width) => {
  const stage = show(progressBar('Bar', [0, 0, 200, 20]));
  componentIn(stage, 'Bar', ProgressBar).show(done, total);
  expect(stage.find('ProgressFill')?.width).toBe(width);
});

test('a slider follows the finger, stops at its end, and takes the step that its owner gives it', async () => {
  const stage = show(slider('Amount', 0, 0, 400));
  const amount = componentIn(stage, 'Amount', Slider);
  amount.onSlide = (share) => {
    amount.share = Math.round(share * 4) / 4;
  };
  const handleAfter = async (to: number) => {
    await game.drag({ x: 400, y: 800 }, { x: to, y: 800 });
    return stage.find('SliderHandle')?.x;
  };
  expect([await handleAfter(310), await handleAfter(800), await handleAfter(10)]).toEqual([-100, 200, -200]);
});

test('one tab is selected, and only a tap is told of', async () => {
  const stage = show(tabs('Kinds', { Seeds: '种子', Tools: '工具' }));
  const picked: string[] = [];
  const kinds = componentIn(stage, 'Kinds', Tabs).set({ onPick: (name) => picked.push(name) });
  const lit = () => kinds.node.children.map((tab) => tab.child('SelectedIcon')?.active);
  expect(lit()).toEqual([true, false]);
  await game.tap(stage.find('Tools'));
  expect(lit()).toEqual([false, true]);
  kinds.select('Seeds');
  expect([lit(), picked]).toEqual([[true, false], ['Tools']]);
});

test('a row closes up as its children change, and the column around it follows', () => {
  const box = (name: string, width: number, height: number): NodeSpec => ({ name, size: [width, height] });
  const price = row('Price', [box('Coin', 40, 40), { name: 'Amount', label: '1' }, box('Tag', 60, 100)], {
    gap: 10,
  });
  const stage = show(
    column('Card', [price, box('Note', 20, 30)], { gap: 6, align: 'start', anchor: [0, 1] }),
  );
  const bounds = (name: string) => stage.find(name)!.worldBounds();
  write(stage, 'Amount', '1234567');
  expect(bounds('Coin')).toEqual({ x: 400, y: 730, width: 40, height: 40 });
  expect(bounds('Tag').x).toBeCloseTo(460 + bounds('Amount').width);
  expect(bounds('Note')).toMatchObject({ x: 400, y: 664 });

  stage.find('Amount')!.active = false;
  expect(bounds('Tag').x).toBe(450);
  stage.find('Tag')!.destroy();
  expect(bounds('Card')).toEqual({ x: 400, y: 724, width: 40, height: 76 });
});

test('a marquee moves only a text that is too long', async () => {
  const news = componentIn(show(marquee('News', [0, 0, 200, 40], 30)), 'News', Marquee);
  const placeOf = async (text: string) => {
    news.show(text);
    await game.play(2);
    return news.node.x;
  };
  expect(await placeOf('很长'.repeat(20))).toBeLessThan(-100);
  expect(await placeOf('短')).toBe(-100);
});
