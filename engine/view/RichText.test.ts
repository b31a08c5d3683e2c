/*
 * Checks how RichText lays out its runs, orders them by script and tells of taps. The layout tests
 * read sizes and boxes back as soon as the runs are set, with no frame played in between. The tap
 * tests send touches through the game, to see which of several overlapping nodes hears them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import type { TextRun } from '#engine/text/TextRun';
import { Button } from './Button';
import { RichText } from './RichText';

let game: TestGame;
beforeEach(() => {
  game = new TestGame();
});
afterEach(() => game.dispose());

function richText(runs: readonly TextRun[], values: Partial<RichText> = {}): RichText {
  const node = game.root.addChild(new Node());
  return node.addComponent(RichText, { fontSize: 20, lineHeight: 30, align: 'left', runs, ...values });
}

test('runs flow through the lines and tell where they stand', () => {
  const gift: TextRun = { picture: null, width: 36, height: 36 };
  const text = richText([{ text: '小明送出' }, gift, { text: '一朵玫瑰', bold: true, size: 10 }], {
    maxWidth: 130,
  });
  text.node.setAnchor(0, 1);
  expect([text.node.width, text.node.height, text.text]).toEqual([130, 60, '小明送出一朵玫瑰']);
  // The skipped third box is the piece of the last run that fits into the 130 - 80 - 36 = 14 left
  // beside the picture; `below` is the rest of that run.
  const [words, picture, , below] = text.boxes;
  expect(words).toMatchObject({ x: 0, y: -30, width: 80, height: 30 });
  // Higher than its line, the picture is still centred on it.
  expect(picture).toMatchObject({ run: gift, x: 80, y: -33, width: 36, height: 36 });
  // A picture's node is placed by the middle of its box: 80 + 18 and -33 + 18.
  expect(picture?.picture).toMatchObject({ x: 98, y: -15, width: 36 });
  expect(below).toMatchObject({ x: 0, y: -60 });
  expect(text.block.width).toBeLessThan(130);
  text.runs = [];
  expect([text.node.children.length, text.node.height]).toEqual([0, 30]);
});

test('runs of an Arabic line follow each other from right to left, those of a Chinese one do not', () => {
  // Runs are found by identity, so the boxes must hand back the very objects that were put in.
  const order = (runs: readonly TextRun[]) => richText(runs).boxes.map(({ run }) => runs.indexOf(run));
  expect(order([{ text: 'أهلا ' }, { text: 'سارة', color: '#0095ff' }])).toEqual([1, 0]);
  // An Arabic name at the start doesn't turn a line round that goes on in Chinese.
  expect(order([{ text: 'سارة', color: '#0095ff' }, { text: '进入房间' }])).toEqual([0, 1]);
});

test('a tap on a named run is told, and does not press the button around the text', async () => {
  const cell = game.root.addChild(new Node('Cell'));
  cell.setSize(400, 100);
  cell.addComponent(Button);
  const text = richText([{ text: '@小明', tap: 'member-7' }, { text: ' 你好' }]);
  cell.addChild(text.node);
  const heard = vi.fn();
  cell.on('click', () => heard('cell'));
  text.node.on('text-tap', heard);
  // Lands on the named run, which takes the touch away from the button.
  await game.tap(text.node, text.node.box.x + 10, 0);
  await game.play(0.5);
  expect(cell.scale).toBe(1);
  // The right end belongs to the run without a `tap`, so this touch stays with the button.
  await game.tap(text.node, text.node.box.x + text.node.width - 10, 0);
  expect(heard.mock.calls).toEqual([['member-7'], ['cell']]);
});

test('the second half of a double tap on a named run is not for what the first has opened', async () => {
  const text = richText([{ text: '@小明', tap: 'member-7' }]);
  const heard: string[] = [];
  text.node.on('text-tap', () => {
    heard.push('text');
    const page = game.root.addChild(new Node('Page'));
    page.setSize(720, 1600);
    page.on('touch-end', () => heard.push('page'));
  });
  // The first tap opens a page over the very point that the second one hits, and neither the page
  // nor the text may hear that one.
  for (let i = 0; i < 2; i++) await game.tap(game.root, 0, 0);
  expect(heard).toEqual(['text']);
});
