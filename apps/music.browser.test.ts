/*
 * Builds the art of three games and lets a real browser decode each mp3 file, then compares its
 * length with the one that the build reports and checks that the sound begins early.
 */
import { readFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { browserForAll } from '#apps/host/testing/browserHooks';
import { buildArt } from '#art/build/buildArt';

const browser = browserForAll();

test('a browser can play each tune, from its first note to its end', async () => {
  const page = await browser.newPage();
  for (const game of ['restaurant', 'mining', 'fishing']) {
    const { sounds } = await buildArt(game);
    const tunes = Object.values(sounds).filter(({ file }) => file.endsWith('.mp3'));
    // Without this, a game with no tunes would pass the loop unchecked.
    expect(tunes, game).not.toEqual([]);
    for (const { file, seconds } of tunes) {
      // Read as base64, because what goes into the page has to be serialisable.
      const content = await readFile(`.cache/art/${game}/${file}`, 'base64');
      const heard = await page.evaluate(async (content) => {
        const bytes = Uint8Array.from(atob(content), (letter) => letter.charCodeAt(0));
        const sound = await new OfflineAudioContext(1, 1, 8000).decodeAudioData(bytes.buffer);
        const first = sound.getChannelData(0).findIndex((sample) => Math.abs(sample) > 0.01);
        // A first loud sample at 800, with 8000 samples a second, gives 0.1 seconds.
        return { seconds: sound.duration, begins: first / sound.sampleRate };
      }, content);
      expect(Math.abs(heard.seconds - seconds), file).toBeLessThan(0.1);
      // -1 would mean that there is no sound.
      expect(Math.abs(heard.begins - 0.1), file).toBeLessThan(0.1);
    }
  }
});
