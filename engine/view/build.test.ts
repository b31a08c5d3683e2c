import { expect, test, vi } from 'vitest';
import { Component } from '#engine/scene/Component';
import { findShown, textsIn } from '#engine/testing/shown';
import { TestGame } from '#engine/testing/TestGame';
import { build } from './build';

class Broken extends Component {
  override onLoad(): void {
    throw new Error('no data');
  }
}

test('a missing picture and a part that throws while it loads cost one line each, and the screen goes on', async () => {
  const game = new TestGame();
  const lines: string[] = [];
  for (const kind of ['warn', 'error'] as const)
    vi.spyOn(console, kind).mockImplementation((line) => void lines.push(line));
  game.showScene(
    build({
      name: 'Shop',
      children: [
        { name: 'Offer', with: [Broken], children: [{ name: 'Title', label: 'Seeds' }] },
        { name: 'Icon', sprite: 'shop/lost' },
        { name: 'Buy', size: [200, 80], sprite: 'shop/lost', button: true },
      ],
    }),
  );
  const bought = vi.fn();
  findShown(game.root, 'Buy')?.on('click', bought);
  await game.tap(findShown(game.root, 'Buy'));
  expect([textsIn(game.root), bought.mock.calls.length]).toEqual([['Seeds'], 1]);
  expect(lines).toEqual(['[Assets] No picture at "shop/lost"', '[Engine] Broken.onLoad on "Offer" failed:']);
  vi.restoreAllMocks();
  game.dispose();
});
