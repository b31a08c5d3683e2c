import { expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { Label, type labelValues } from './Label';

const LONG = '欢迎来到我的花园，今天的玫瑰开得特别好。';

function label(values: Partial<typeof labelValues>, size: [number, number] = [0, 0]): Label {
  const node = new Node();
  node.setSize(...size);
  return node.addComponent(Label, { fontSize: 20, lineHeight: 26, ...values });
}

function shown({ block }: Label): string {
  return block.pieces.map(({ text }) => text).join('|');
}

test('a label without a box gives its node the size of its lines, at once', () => {
  const text = label({ text: '一二三' });
  const { node } = text;
  expect([node.width, node.height]).toEqual([60, 26]);
  text.text = '一二三四\n五';
  expect([node.width, node.height]).toEqual([80, 52]);
  text.fontSize = 40;
  expect(node.width).toBe(160);
});

test('a box is kept when it is said after the text', () => {
  const { node } = label({ text: LONG, overflow: 'clamp' }, [100, 30]);
  expect([node.width, node.height]).toEqual([100, 30]);
});

test('what does not fit a clamped box is left out and an ellipsis says so', () => {
  const text = label({ text: LONG, overflow: 'clamp' }, [100, 60]);
  expect(shown(text)).toBe('欢迎来到…');
  text.wrap = true;
  expect(shown(text)).toBe('欢迎来到我|的花园，…');
  text.node.width = 1000;
  expect(shown(text)).toBe(LONG);
});

test('a shrinking text fits its box and grows back with it', () => {
  const text = label({ text: LONG, overflow: 'shrink' }, [100, 60]);
  expect(text.block.width).toBeLessThanOrEqual(100);
  expect(text.block.lineCount).toBe(1);
  const single = text.block.pieces[0]?.fontSize ?? 0;
  text.wrap = true;
  expect(text.block.pieces[0]?.fontSize).toBeGreaterThan(single);
  expect(text.block.height).toBeLessThanOrEqual(66);
  text.node.setSize(1000, 60);
  expect(text.block.pieces[0]?.fontSize).toBe(20);
});

test('a growing box takes the height of its lines, also when its width changes', () => {
  const { node } = label({ text: LONG, overflow: 'grow' }, [100, 30]);
  expect([node.width, node.height]).toEqual([100, 4 * 26]);
  node.width = 200;
  expect(node.height).toBe(2 * 26);
});

test('the text stands in its box as it is aligned', () => {
  const text = label({ text: '一二', overflow: 'clamp', align: 'right', valign: 'top' }, [100, 60]);
  expect(text.corner).toEqual({ x: 10, y: 30 });
  text.set({ align: 'left', valign: 'bottom' });
  expect(text.corner).toEqual({ x: -50, y: -4 });
});

test('a text of ever so many lines is laid out', () => {
  expect(label({ text: '\n'.repeat(200_000) }).block.lineCount).toBe(200_001);
});
