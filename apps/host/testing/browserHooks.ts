import type { Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, beforeEach } from 'vitest';
import { startBrowser, type TestBrowser } from './browser';

type Options = Parameters<typeof startBrowser>[0];

/** Starts one browser for all tests of a file; what it returns is that one, once it runs. A test's pages end with it. */
export function browserForAll(options?: Options): TestBrowser {
  const running = {} as TestBrowser;
  beforeAll(async () => void Object.assign(running, await startBrowser(options)));
  afterAll(() => running.close());

  let shared: Page[] = [];
  beforeEach(() => {
    shared = running.pages();
  });
  // A game that is left open would be drawn on, and slow down all later tests.
  afterEach(async () => {
    for (const page of running.pages()) if (!shared.includes(page)) await page.close();
  });
  return running;
}

/** The same, but afresh for each test. */
export function browserEachTest(options?: Options): TestBrowser {
  const running = {} as TestBrowser;
  beforeEach(async () => void Object.assign(running, await startBrowser(options)));
  afterEach(() => running.close());
  return running;
}
