import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { build } from './build';
import { EditBox, type editBoxValues } from './EditBox';
import { Label } from './Label';

let game: TestGame;
let heard: string[];
beforeEach(() => {
  game = new TestGame();
  heard = [];
});
afterEach(() => game.dispose());

function editBox(editBox: Partial<typeof editBoxValues>): { node: Node; box: EditBox; reads: () => string } {
  const node = game.root.addChild(build({ name: 'Input', size: [300, 60], editBox }));
  for (const event of ['text-changed', 'text-return', 'text-ended'] as const)
    node.on(event, (text) => heard.push(`${event} ${text}`));
  const label = node.find('Text')?.getComponent(Label);
  return { node, box: node.getComponent(EditBox) as EditBox, reads: () => label?.text ?? '' };
}

test('a tap lets the player type, the return key and a tap elsewhere end it', async () => {
  const { node, box, reads } = editBox({ placeholder: '搜索鱼名', maxLength: 4 });
  expect(reads()).toBe('搜索鱼名');
  await game.tap(node);
  expect(box.isFocused).toBe(true);
  box.type('鲈鱼\n鲤鱼');
  expect([box.text, reads()]).toEqual(['鲈鱼 鲤', '鲈鱼 鲤']);
  box.pressReturn();
  await game.tap(node);
  await game.drag({ x: 600, y: 600 }, { x: 600, y: 600 });
  expect(box.isFocused).toBe(false);
  expect(heard).toEqual([
    'text-changed 鲈鱼 鲤',
    'text-return 鲈鱼 鲤',
    'text-ended 鲈鱼 鲤',
    'text-ended 鲈鱼 鲤',
  ]);
});

test('whatever opens over the field ends the typing, unless it lets touches through', async () => {
  const { node, box } = editBox({});
  await game.tap(node);
  game.root.addChild(build({ name: 'Toast', size: [600, 600] }));
  await game.play(1);
  expect(box.isFocused).toBe(true);
  game.root.addChild(build({ name: 'Popup', size: [600, 600], blocksTouch: true }));
  await game.play(1);
  expect([box.isFocused, heard]).toEqual([false, ['text-ended ']]);
});

test('a text set by the game is no news, and a hidden field takes no typing', () => {
  const { node, box, reads } = editBox({ text: '12' });
  box.text = '34';
  expect([reads(), heard]).toEqual(['34', []]);
  box.focus();
  node.active = false;
  box.type('5');
  expect([box.text, heard]).toEqual(['34', ['text-ended 34']]);
});
