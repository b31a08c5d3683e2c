import type { Frame, Page } from 'playwright-core';
import type { Point } from '#engine/scene/geometry';

/** Generous for a cold start on a busy machine without a graphics card. */
const PATIENCE_MS = 60_000;
/** What hasn't moved for this much of the game's time is at rest. */
const STILL_SECONDS = 0.15;

/** Uses a game in a page like a player. Things are called by their node's name or their text. Not for builds. */
export interface Finger {
  /** The middle of something in the page, or null while it isn't shown. */
  where(what: string): Promise<Point | null>;
  /** Waits until it is shown and has come to rest. */
  whenStill(what: string): Promise<Point>;
  /** Taps it once it has come to rest. */
  tap(what: string): Promise<void>;
  /** Plays so many seconds of the game's frames at once, so that no test waits for an animation. */
  step(seconds: number): Promise<void>;
  /** One step of a gesture, with all fingers that are down then. */
  touch(type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: Point[]): Promise<void>;
  /** What can be read in a node of this name, or else in the newest screen. */
  read(name?: string): Promise<string[]>;
}

/** `beforeWaiting` is called whenever the finger begins to wait for something that is shown. */
export async function fingerOn(
  page: Page,
  frame: Frame,
  beforeWaiting?: () => Promise<unknown>,
): Promise<Finger> {
  const session = await page.context().newCDPSession(page);
  // As text, since the test runner would rewrite an import that belongs to the page.
  const ask = <T>(name: string, argument?: string) =>
    frame.evaluate<T>(
      `import('/apps/host/testing/inSight.ts').then(({ ${name} }) => ${name}(${JSON.stringify(argument)}))`,
    );
  const nextFrame = () => frame.evaluate('new Promise((go) => requestAnimationFrame(go))');

  const finger: Finger = {
    async where(what) {
      if (await page.locator('#cover').isVisible()) return null;
      const at = await ask<Point | null>('placeInPage', what);
      const box = await page.locator('#game').boundingBox();
      return at && box && { x: box.x + at.x, y: box.y + at.y };
    },
    async whenStill(what) {
      let last: Point | null = null;
      for (const end = Date.now() + PATIENCE_MS; Date.now() < end; ) {
        const at = await finger.where(what);
        const isStill = at && last && Math.hypot(at.x - last.x, at.y - last.y) < 1;
        if (isStill && !(await ask('isScreenClosing'))) return at;
        if (at && !last) await beforeWaiting?.();
        last = at;
        // What isn't there yet may wait for a server, which stepping would only outrun.
        await (at ? finger.step(STILL_SECONDS) : page.waitForTimeout(50));
      }
      throw new Error(last ? `"${what}" doesn't come to rest` : `There is no "${what}" on the screen`);
    },
    async tap(what) {
      const at = await finger.whenStill(what);
      // Sent together: on a slow machine the wait between them would make a long press.
      await Promise.all([finger.touch('touchStart', at), finger.touch('touchEnd')]);
      await nextFrame();
      await finger.step(2 / 60);
    },
    step: (seconds) =>
      frame.evaluate(`import('/apps/host/testing/stepFrames.ts').then((m) => m.stepFrames(${seconds}))`),
    async touch(type, ...touchPoints) {
      await session.send('Input.dispatchTouchEvent', { type, touchPoints });
      // The browser holds a move back until then. After a start, the wait would make long presses of taps.
      if (type === 'touchMove') await nextFrame();
    },
    read: (name) => ask('readInSight', name),
  };
  return finger;
}
