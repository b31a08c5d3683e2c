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
  override get executionOrder() {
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

test.each([
  { what: 'a turned node into a mirrored parent', own: 1, outer: -2, scaleX: 0.5 },
  { what: 'a mirrored node into a plain parent', own: -1, outer: 2, scaleX: -0.5 },
  { what: 'a mirrored node into a mirrored parent', own: -1, outer: -2, scaleX: -0.5 },
])('moving $what changes nothing on the screen, nor the way it faces', ({ own, outer, scaleX }) => {
  const node = game.root.addChild(Object.assign(new Node(), { x: 50, y: 70, angle: 30, scaleX: own }));
  const parent = game.root.addChild(Object.assign(new Node(), { x: 9, angle: 10, scaleX: outer, scaleY: 2 }));
  const before = node.toWorld(10, 20);
  node.setParent(parent, true);
  expect(node.toWorld(10, 20)).toEqual({ x: expect.closeTo(before.x), y: expect.closeTo(before.y) });
  expect(node.scaleX).toBeCloseTo(scaleX);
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

test('a component that wakes in the middle of a frame starts before it updates', async () => {
  const heard: string[] = [];
  class Late extends Component {
    override start = () => heard.push('start');
    override update = () => void heard.push('update');
  }
  class Opener extends Component {
    override start = () => this.node.addComponent(Late);
  }
  game.root.addChild(new Node()).addComponent(Opener);
  await game.play(2 / 60);
  expect(heard).toEqual(['start', 'update', 'update']);
});

test('what is started through a component that has ended never runs, and nobody waits for it', async () => {
  const owner = game.root.addChild(new Node()).addComponent(Component);
  owner.node.destroy();
  const heard = vi.fn();
  const place = { x: 0 };
  owner.listen(game.screen, 'resize', heard);
  const moving = owner.tween(place).to(1, { x: 100 }).forever().run();
  await owner.wait(5);
  await game.play(0.5);
  await moving;
  game.screen.resize(100, 200);
  expect([place.x, heard.mock.calls.length]).toEqual([0, 0]);
});

test('nodes that destroy each other while they end are each destroyed once', () => {
  const parent = game.root.addChild(new Node('Parent'));
  const nodes = ['A', 'B', 'C'].map((name) => parent.addChild(new Node(name)));
  const ended: string[] = [];
  for (const node of [parent, ...nodes]) node.on('destroyed', () => ended.push(node.name));
  nodes[0]!.on('destroyed', () => {
    nodes[1]!.destroy();
    parent.destroy();
  });
  parent.destroy();
  expect(ended).toEqual(['A', 'B', 'C', 'Parent']);
});

test('a tween ends exactly on its values, and one inside another plays all its rounds each time', async () => {
  const owner = game.root.addChild(new Node()).addComponent(Component);
  const { node } = owner;
  const blinked = vi.fn();
  const blink = owner.tween(node).delay(0.1).call(blinked).repeat(3);
  owner.tween(node).parallel(blink).repeat(2).run();
  owner.tween(node).to(0.3, { opacity: 0 }, 'sineIn').run();
  // Takes no time, and must not hold up the frame for ever.
  owner.tween(node).parallel().forever().run();
  await game.play(1);
  expect([blinked.mock.calls.length, node.opacity]).toEqual([6, 0]);
});

test('an endless tween ends with its target, while one that has an end still gets there', async () => {
  const owner = game.root.addChild(new Node()).addComponent(Component);
  const target = game.root.addChild(new Node());
  const [ended, arrived] = [vi.fn(), vi.fn()];
  void owner.tween(target).to(0.1, { x: 5 }).forever().run().then(ended);
  void owner.tween(target).to(0.5, { y: 5 }).call(arrived).run();
  await game.play(0.2);
  expect(ended).not.toHaveBeenCalled();
  target.destroy();
  await game.play(0.5);
  expect([ended.mock.calls.length, arrived.mock.calls.length]).toEqual([1, 1]);
});
