import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { Component } from './Component';
import { Node } from './Node';

let game: TestGame;
beforeEach(() => {
  game = new TestGame();
});
afterEach(() => game.dispose());

const log: string[] = [];
class Child extends Component {
  override onLoad() {
    log.push('child loads');
  }
  override onEnable() {
    log.push('child on');
  }
  override onDisable() {
    log.push('child off');
  }
  override start() {
    log.push('child starts');
  }
  override onDestroy() {
    log.push('child ends');
  }
}
class Early extends Component {
  override get order() {
    return -10;
  }
  override onLoad() {
    log.push('early loads');
  }
  override onEnable() {
    log.push('early on');
  }
}

test('loads everything before it enables anything, and starts before the first frame', async () => {
  log.length = 0;
  const parent = new Node('Parent');
  const child = parent.addChild(new Node('Child'));
  child.addComponent(Child);
  child.addComponent(Early);
  expect(log).toEqual([]);
  game.root.addChild(parent);
  expect(log).toEqual(['early loads', 'child loads', 'early on', 'child on']);
  await game.play(0.1);
  parent.active = false;
  parent.active = true;
  parent.destroy();
  expect(log.slice(4)).toEqual([
    'child starts',
    'child off',
    'early on',
    'child on',
    'child off',
    'child ends',
  ]);
  expect(child.isValid).toBe(false);
});

test('a hidden component waits with its timers, a destroyed one leaves nothing behind', async () => {
  const node = game.root.addChild(new Node());
  const clock = node.addComponent(Component);
  const tick = vi.fn();
  const heard = vi.fn();
  clock.every(1, tick);
  clock.listen(game.screen, 'resize', heard);
  await game.play(2.5);
  node.active = false;
  await game.play(5);
  node.active = true;
  await game.play(1);
  expect(tick).toHaveBeenCalledTimes(3);
  const waiting = clock.wait(10);
  node.destroy();
  await waiting;
  await game.play(5);
  game.screen.resize(100, 200);
  expect(tick).toHaveBeenCalledTimes(3);
  expect(heard).not.toHaveBeenCalled();
});

test('an error in a hook or timer is told and the frame goes on', async () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  const node = game.root.addChild(new Node('Bad'));
  class Bad extends Component {
    frames = 0;
    override onLoad() {
      throw new Error('no');
    }
    override update() {
      this.frames++;
      if (this.frames === 1) throw new Error('no');
    }
  }
  const bad = node.addComponent(Bad);
  await game.play(0.1);
  expect(bad.frames).toBe(6);
  expect(told.mock.calls.map((call) => call[0])).toEqual([
    '[Engine] Bad.onLoad on "Bad" failed:',
    '[Engine] Bad.update on "Bad" failed:',
  ]);
  told.mockRestore();
});

test('places are told in the parent, in the world, and kept over a move', () => {
  const parent = game.root.addChild(new Node());
  parent.setPosition(100, 200);
  parent.angle = 90;
  parent.scale = 2;
  const child = parent.addChild(new Node());
  child.setSize(20, 10);
  child.x = 10;
  const at = child.toWorld();
  expect([at.x, at.y].map(Math.round)).toEqual([100, 220]);
  expect(child.hits(100, 239)).toBe(true);
  expect(child.hits(111, 220)).toBe(false);
  const other = game.root.addChild(new Node());
  other.scaleX = -1;
  child.setParent(other, true);
  const bounds = child.worldBounds();
  expect([bounds.x, bounds.y, bounds.width, bounds.height].map(Math.round)).toEqual([90, 200, 20, 40]);
});

test('tweens run in steps, side by side and again, and always settle', async () => {
  const node = game.root.addChild(new Node());
  const owner = node.addComponent(Component);
  const steps: number[] = [];
  const done = owner
    .tween(node)
    .to(0.5, { x: 100 }, 'quadOut')
    .call(() => steps.push(node.x))
    .parallel(owner.tween(node).to(1, { opacity: 0 }), owner.tween(node).to(0.5, { x: 0 }))
    .run();
  await game.play(0.25);
  expect(node.x).toBeCloseTo(75, 0);
  await game.play(1.3);
  await done;
  expect([steps, node.x, node.opacity]).toEqual([[100], 0, 0]);
  const endless = owner.tween(node).to(0.1, { y: 5 }).to(0.1, { y: 0 }).forever().run();
  await game.play(0.5);
  node.destroy();
  await endless;
});
