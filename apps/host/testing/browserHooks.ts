import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, beforeEach } from 'vitest';
import { type BrowserOptions, launchChromium, startBrowser, type TestBrowser } from './browser';
import { TEST_BUILD } from './testBuild';

interface Options extends Pick<BrowserOptions, 'headStart'> {
  /** Plays the sources, which start slowly, in place of the test build. */
  sources?: boolean;
}

/** Shared by all files that one of the test runner's workers plays, and ended with the worker. */
let chromium: Browser | undefined;

async function start({ headStart, sources }: Options = {}): Promise<TestBrowser> {
  if (!chromium?.isConnected()) chromium = await launchChromium();
  return startBrowser({ headStart, build: sources ? undefined : TEST_BUILD, browser: chromium });
}

/** Starts one browser for all tests of a file; what it returns is that one, once it runs. A test's pages end with it. */
export function browserForAll(options?: Options): TestBrowser {
  const running = {} as TestBrowser;
  beforeAll(async () => void Object.assign(running, await start(options)));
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
  beforeEach(async () => void Object.assign(running, await start(options)));
  afterEach(() => running.close());
  return running;
}
