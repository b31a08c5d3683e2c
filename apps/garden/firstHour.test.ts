import { expect, test, vi } from 'vitest';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { Toast } from '#framework/ui/Toast';
import { MORNING, playFirstHour } from './firstHour';
import { profile } from './profile';

const playing = playEachTest(profile);

test('through a first hour by touch alone, every balance on the screen is the one that the server counts', async () => {
  const { game, server, node, read } = playing;
  // Toasts are read from the screen like everything else.
  vi.mocked(Toast.show).mockRestore();
  vi.setSystemTime(MORNING);
  const middleOf = (what: string) => {
    const { x, y, width, height } = node(what).worldBounds();
    return [x + width / 2, y + height / 2] as const;
  };

  await playFirstHour(
    {
      read,
      tap: (what) => playing.tap(what, 0),
      async carry(what, over) {
        let at = middleOf(what);
        game.input.press(0, ...at);
        await game.play(0.5);
        for (const place of over) {
          at = middleOf(place);
          game.input.move(0, ...at);
          await game.play(0.1);
        }
        game.input.release(0, ...at);
      },
      wait: (minutes) => game.play(60 * minutes),
      async settle(check) {
        await game.play(2);
        await check();
      },
    },
    server,
  );
  expect(console.error).not.toHaveBeenCalled();
});
