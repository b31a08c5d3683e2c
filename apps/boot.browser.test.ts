/*
 * Plays the garden in a real browser and watches it from both sides: the host page through its
 * traffic list, the game through scripts put into its frame. Before each test the game is opened
 * anew and has told the host PL_Launch. The tests reach inside through inGame, which runs code as
 * a module in the game's frame and fetches the result from its window. What goes wrong in the game
 * is read from the errors that the opened game collects.
 */
import { beforeEach, expect, test } from 'vitest';
import type { OpenGame } from '#apps/host/testing/browser';
import { browserForAll } from '#apps/host/testing/browserHooks';

const browser = browserForAll();
let opened: OpenGame;
beforeEach(async () => {
  opened = await browser.open('garden', { width: 1280, height: 900 });
  await opened.page.locator('#traffic').getByText('PL_Launch').waitFor();
});

/** Runs code in the game's page, which may import the game's modules; what it returns is returned. */
async function inGame<T>(code: string): Promise<T> {
  // The script runs on its own time, so isDone tells when the code is through. If the code throws,
  // isDone is not set and the wait below fails.
  await opened.frame.addScriptTag({
    type: 'module',
    content: `window.result = await (async () => {
      const [{ App }, { BasePopup }, { Game }] = await Promise.all([
        import('/framework/core/App.ts'), import('/framework/ui/BasePopup.ts'), import('/engine/scene/Game.ts'),
      ]);
      ${code}
    })();
    window.isDone = true;`,
  });
  await opened.frame.waitForFunction('window.isDone');
  // Takes the flag back while reading the result, so that a second call in the same test waits for
  // its own code.
  return opened.frame.evaluate('window.isDone = false, window.result');
}

test('the page shows the start as it travels to the host, and uncovers the game at its launch', async () => {
  const { page, errors, shoot } = opened;
  const lines = await page.locator('#traffic li').allInnerTexts();
  // A match is an array of one string, which flatMap unfolds; a line without a match adds nothing.
  const start = lines.flatMap((line) => /GameState \w+|\w+_GetUserInfo\w*/.exec(line) ?? []);
  expect(start.filter((line) => line.startsWith('GameState'))).toEqual(
    ['Loading', 'Loaded', 'Prepare', 'Gaming', 'Launch'].map((state) => `GameState PL_${state}`),
  );
  // The user info is asked for and answered between Loading, at index 0, and Loaded, at index 3.
  expect(start.slice(1, 3)).toEqual(['PL_GetUserInfo', 'GC_GetUserInfoBack']);
  expect([await page.locator('#cover').isVisible(), errors]).toEqual([false, []]);
  await shoot('host-garden');
});

test('a back gesture closes a window before it leaves the page', async () => {
  const { page, errors } = opened;
  await inGame(`await App.instance.uiManager.open(class extends BasePopup { closeOnBackKey = true });`);
  await page.evaluate('history.back()');
  await page.locator('#traffic').getByText('{"handled":true}').waitFor();
  expect(await inGame('return App.instance.uiManager.getStackDepth()')).toBe(0);
  expect(errors).toEqual([]);
  // Not at once, or the page may be gone before it has answered.
  await page.evaluate('void setTimeout(() => history.back())');
  await page.waitForURL('about:blank');
});

test('an open that is taken back is no error, whoever has begun it', async () => {
  // Slow is opened directly, in an async function whose promise nobody handles, and from a
  // callback of the next frame. The second closeAll comes 50 ms later for the sake of that last
  // one. The rejection at the end shows that real errors still get through.
  await inGame(`
    const { uiManager } = App.instance;
    class Slow extends BasePopup {}
    const show = async () => { await uiManager.open(Slow); };
    void uiManager.open(Slow);
    void show();
    App.instance.nextFrame(show);
    await uiManager.closeAll();
    await new Promise((resolve) => setTimeout(resolve, 50));
    await uiManager.closeAll();
    void Promise.reject(new Error('A real one'));`);
  // Waits for the deliberate error, which was raised last, before counting that it is the only
  // one.
  await expect.poll(() => opened.errors.join()).toContain('A real one');
  expect(opened.errors).toHaveLength(1);
});

test('no credential reaches the console, whoever caught the exception that quotes it', async () => {
  // The same exception is thrown in a frame callback and in onOpen, so two different places catch
  // and log it. The secret is in its message and in its cause.
  await inGame(`
    const fail = () => { throw new Error('Refused: {"token":"S3CR3T"}', { cause: { uid: 'S3CR3T' } }); };
    App.instance.nextFrame(fail);
    await App.instance.uiManager.open(class Broken extends BasePopup { async onOpen() { fail(); } });`);
  const masked = (start: string) => expect.stringMatching(`^${start}.*Refused: {"token":"\\*{3}"}`);
  // Sorted, so that it does not matter which of the two is logged first.
  await expect
    .poll(() => [...opened.errors].sort())
    .toEqual([masked('.Engine'), masked('.UI. Broken onOpen failed')]);
  expect(opened.errors.join()).not.toContain('S3CR3T');
});

test('sounds come with the first touch, can be halted, and end by themselves', async () => {
  // Notes from which offset the clip's own buffer is started, plays the clip once and waits until
  // it is over. Other sounds have other buffers and are not counted.
  const prepare = `
    const { audio, assets } = Game.running;
    const clip = assets.clip('audio/sfx/garden_building_build');
    const sound = await audio.load(clip);
    const starts = [];
    const { start } = AudioBufferSourceNode.prototype;
    AudioBufferSourceNode.prototype.start = function (when, from) {
      if (this.buffer === sound) starts.push(from);
      start.call(this, when, from);
    };
    const until = async (isTrue) => {
      do await new Promise((resolve) => setTimeout(resolve, 50));
      while (!isTrue());
    };
    const once = audio.play(clip);
    await until(() => !once.isPlaying);`;
  // Before a touch the clip comes to its end without a buffer ever being started.
  expect(await inGame(`${prepare} return starts;`)).toEqual([]);

  // Browsers let a page make sound only after a user gesture such as this click.
  await opened.page.locator('#game').click();
  // The loop is halted and resumed until a start comes from an offset above 0, which shows that it
  // goes on where it was halted. The preparation runs again and fills a new starts array, so
  // nothing from the first run is counted.
  const heard = await inGame(`${prepare}
    const played = [...starts];
    // A loop, since on a slow machine the clip would be over before it is halted.
    const loop = audio.play(clip, { loop: true });
    let isPlaying;
    await until(() => {
      loop.pause();
      isPlaying = [loop.isPlaying];
      loop.resume();
      isPlaying.push(loop.isPlaying);
      return starts.at(-1) > 0;
    });
    return { played, isPlaying };`);
  expect(heard).toEqual({ played: [0], isPlaying: [false, true] });
});
