import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { Pixels, SpriteFrame } from '#engine/assets/SpriteFrame';
import { delaySkeletons } from '#engine/testing/delaySkeletons';
import { Label } from '#engine/view/Label';
import { Sprite } from '#engine/view/Sprite';
import { RestaurantSfx } from '#games/restaurant/sound/RestaurantSfx';
import { type BenchFixture, startBench } from './benchFixture';
import {
  COOK_KIND_TO_POT_NODE,
  COOK_MEAT_KINDS,
  CookBenchAssetPaths,
  type CookKind,
} from './CookBenchAssets';
import { cookFxConsole } from './CookFxGuard';
import { WAITER_CHAT_LINES } from './waiter/waiterLines';

const KINDS = Object.keys(COOK_KIND_TO_POT_NODE) as CookKind[];

let at: BenchFixture;
beforeEach(async () => {
  at = await startBench();
});
afterEach(() => at.game.dispose());

const play = (seconds: number) => at.game.play(seconds);
const stillPot = () => KINDS.filter((kind) => at.seen(COOK_KIND_TO_POT_NODE[kind]));
const worms = () => at.seen('BugWormHost')?.children.map(({ name }) => name);

/** The last word of the path of the picture that a slot shows. */
const pictureIn = (figure: string, slot: string) =>
  String(Reflect.get(at.figure(figure)?.skeleton?.findSlot(slot)?.pose.attachment ?? {}, 'path'))
    .split('/')
    .at(-1);

describe('the stove', () => {
  test.each(KINDS)(
    '%s: its loop takes the still pot’s place, holds the dish and cooks each cut',
    async (kind) => {
      const { bench, seen, figure } = at;
      bench.applyCookType(kind);
      await bench.setPotDish('red');
      const dish = seen('PotDish')!;
      const resting = { x: dish.x, y: dish.y };
      expect([stillPot(), figure('FireSpine')?.path]).toEqual([[kind], CookBenchAssetPaths.fireSmall]);

      for (const meat of COOK_MEAT_KINDS) {
        bench.setPotMeatKind(meat);
        await bench.setCookLoopActive(true);
        expect(pictureIn('Loop', 'food_cooked1')).toBe(`cooked_${meat}`);
      }
      await play(0.2);
      expect([stillPot(), seen('Fire'), figure('Loop')?.path]).toEqual([
        [],
        null,
        CookBenchAssetPaths.cookLoop(kind),
      ]);
      expect(figure('Loop')?.state?.tracks[0]?.trackTime).toBeGreaterThan(0.1);
      // Code and art have each their own table of the pots' places.
      expect(Math.hypot(dish.x - resting.x, dish.y - resting.y)).toBeLessThan(8);

      void bench.playFlipCompleteFx();
      await play(0.6);
      const food = figure('FlipOpSpine')?.skeleton?.findSlot('food')?.pose.attachment;
      expect(Reflect.get(food ?? {}, 'sequence').regions[0].width).toBe(dish.ensure(Sprite).frame?.rect.w);
      expect(food?.name).toBe(
        { fry: 'food2', pan: 'food1', boil: 'food4', steam: 'food5', roast: 'food3' }[kind],
      );
    },
  );

  test('of loops that load side by side, the one asked for last plays; asking again doesn’t cancel it', async () => {
    await at.bench.setCookLoopActive(true);
    delaySkeletons(at.game.assets, (path) => (path.includes('boil') ? 2 : 1));
    for (const kind of ['boil', 'roast', 'roast'] as const) at.bench.applyCookType(kind);
    await play(3);
    expect(at.figure('Loop')?.path).toBe(CookBenchAssetPaths.cookLoop('roast'));

    for (const kind of ['steam', 'roast'] as const) at.bench.applyCookType(kind);
    await play(3);
    expect(at.figure('Loop')?.path).toBe(CookBenchAssetPaths.cookLoop('roast'));
  });

  test('told its own kind again, a loop takes the cut that has become known since', async () => {
    await at.bench.setCookLoopActive(true);
    at.bench.setPotMeatKind('red');
    at.bench.applyCookType('pan');
    expect(pictureIn('Loop', 'food_cooked1')).toBe('cooked_red');
  });

  test('a loop switched off and a pot changed during a flip are drawn at its end', async () => {
    await at.bench.setCookLoopActive(true);
    void at.bench.playFlipCompleteFx();
    await play(0.2);
    void at.bench.setCookLoopActive(false);
    at.bench.applyCookType(3);
    await play(0.2);
    expect(at.seen('Loop')).not.toBeNull();
    await play(1.5);
    expect([at.seen('Loop'), stillPot()]).toEqual([null, ['boil']]);
  });

  test('without its skeletons the pot stands still, and the effects end all the same', async () => {
    delaySkeletons(at.game.assets, () => null);
    await at.bench.setCookLoopActive(true);
    const ended = vi.fn();
    void at.bench
      .playFlipCompleteFx()
      .then(() => at.bench.playOilCompleteFx())
      .then(ended);
    await play(0.5);
    expect([stillPot(), ended.mock.calls.length]).toEqual([['pan'], 1]);
  });

  test.each([
    { isEnforced: true, steps: [50, 50, 30, 50], gives: 'Loop' },
    { isEnforced: true, steps: [50, 50, 30, 50, 50], gives: 'PotBoil' },
    { isEnforced: true, steps: [89], gives: 'Loop' },
    { isEnforced: true, steps: [90], gives: 'PotBoil' },
    { isEnforced: false, steps: [500], gives: 'Loop' },
  ])('steps of $steps ms leave $gives, enforced: $isEnforced', async ({ isEnforced, steps, gives }) => {
    cookFxConsole.enforce(isEnforced);
    at.bench.applyCookType('boil');
    await at.bench.setCookLoopActive(true);
    const left = [...steps];
    vi.spyOn(at.figure('Loop')!, 'advance').mockImplementation(() =>
      vi.setSystemTime(Date.now() + (left.shift() ?? 0)),
    );
    await play(1);
    // A blocked loop doesn't come back either.
    await at.bench.setCookLoopActive(true);
    expect(['Loop', 'PotBoil'].filter(at.seen)).toEqual([gives]);
  });

  test('the dish shows the picture asked for last, and stays away once the pot is cleared', async () => {
    vi.spyOn(at.game.assets, 'loadImage').mockImplementation(async (address) => {
      await new Promise((resolve) => setTimeout(resolve, address.includes('slow') ? 900 : 300));
      return new SpriteFrame(address, new Pixels(8, 8));
    });
    for (const name of ['slow', 'quick'])
      void at.bench.applyFishMeatIcons(null, `https://cdn.test/${name}.png`);
    await play(1);
    expect(at.seen('PotDish')?.getComponent(Sprite)?.frame?.name).toContain('quick');

    void at.bench.applyFishMeatIcons('https://cdn.test/meat_red.png', 'https://cdn.test/next.png');
    void at.bench.playFlipCompleteFx();
    expect(at.bench.potMeatKind).toBe('red');
    at.bench.clearPotDish();
    await play(2);
    expect([at.seen('PotDish'), at.bench.potMeatKind, at.seen('Slot3')?.name]).toEqual([null, null, 'Slot3']);
  });
});

test.each([0.1, 0.6])(
  'a flip that is stopped after %s s goes no further, and only the small fire is heard',
  async (seconds) => {
    const sounds = RestaurantSfx.instance;
    void at.bench.playFlipCompleteFx();
    await play(seconds);
    const [flips, fires] = [vi.spyOn(sounds, 'playFlipOnce'), vi.spyOn(sounds, 'playFire')];
    at.bench.stopAllEventFx();
    await play(0.5);
    expect([at.seen('FlipTipSpine'), at.seen('FlipOpSpine'), flips.mock.calls, fires.mock.lastCall]).toEqual([
      null,
      null,
      [],
      ['small'],
    ]);
  },
);

test('the tip of the next event outlives the stroke of the last, and only one tool pulses', async () => {
  const { bench, seen } = at;
  void bench.playFlipCompleteFx();
  await play(0.3);
  bench.setEventTipFx('flip');
  await play(2);
  const spatula = seen('Spatula')!;
  expect([spatula.scale > 1, spatula.child('FlipTipSpine') !== null, spatula.ensure(Sprite).enabled]).toEqual(
    [true, true, false],
  );
  expect(at.figure('FlipTipSpine')?.partIn('you')).toBeNull();

  bench.setEventTipFx('oil');
  await play(0.2);
  expect([
    spatula.scale,
    seen('FlipTipSpine'),
    spatula.ensure(Sprite).enabled,
    seen('Oil')!.scale > 1,
  ]).toEqual([1, null, true, true]);
});

test('worms leave one by one, the last first, and a catch under way spares a new invasion', async () => {
  at.bench.setBugInvasionFx(true, 1, 0);
  await play(0.1);
  at.bench.playBugCatchFx(2);
  at.bench.setBugInvasionFx(true, 1, 2);
  await play(0.8);
  expect(worms()).toEqual(['BugWorm_0', 'BugWorm_1']);
  await play(0.8);
  expect(worms()).toEqual(['BugWorm_0']);

  at.bench.setBugInvasionFx(true, 2, 0);
  await play(0.1);
  at.bench.setBugInvasionFx(false);
  await play(0.2);
  at.bench.setBugInvasionFx(true, 3, 0);
  await play(3);
  expect(worms()).toHaveLength(3);

  at.bench.playBugCatchFx();
  await play(1);
  expect(worms()).toHaveLength(2);
  at.bench.playBugCatchFx(5, 3);
  await play(2);
  expect(worms()).toEqual([]);
});

test('the waiter crosses the bench, and every 18 s stands in sight for a line that he didn’t just say', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  const waiter = at.seen('Waiter')!;
  const lines: string[] = [];
  const places: number[] = [];
  await play(1);
  for (let round = 0; round < 4; round++) {
    const { x } = waiter;
    await play(2.5);
    const bubble = at.seen('ChatBubble')!;
    const { x: left, width } = bubble.worldBounds();
    expect([waiter.x, bubble.opacity, left >= 10, left + width <= 710, x >= -200 && x <= 260]).toEqual([
      x,
      255,
      true,
      true,
      true,
    ]);
    lines.push(at.seen('Text')!.ensure(Label).text);
    for (let i = 0; i < 31; i++) {
      await play(0.5);
      places.push(waiter.x);
      if (i === 1) expect(bubble.opacity).toBe(0);
    }
  }
  expect(lines).toEqual([48, 49, 48, 49].map((index) => WAITER_CHAT_LINES[index]));
  expect([Math.min(...places) < -370, Math.max(...places) > 370]).toEqual([true, true]);
});
