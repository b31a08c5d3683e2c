import { afterAll, afterEach, beforeAll, beforeEach } from 'vitest';
import { type BrowserOptions, startBrowser, type TestBrowser } from './browser';
import { TEST_BUILD } from './testBuild';

interface Options extends Pick<BrowserOptions, 'headStart'> {
  /** Plays the sources, which start slowly, in place of the test build. */
  sources?: boolean;
}

const start = ({ headStart, sources }: Options = {}) =>
  startBrowser({ headStart, build: sources ? undefined : TEST_BUILD });

/** Starts one browser for all tests of a file; what it returns is that one, once it runs. */
export function browserForAll(options?: Options): TestBrowser {
  const running = {} as TestBrowser;
  beforeAll(async () => void Object.assign(running, await start(options)));
  afterAll(() => running.close());
  return running;
}

/** The same, but afresh for each test. */
export function browserEachTest(options?: Options): TestBrowser {
  const running = {} as TestBrowser;
  beforeEach(async () => void Object.assign(running, await start(options)));
  afterEach(() => running.close());
  return running;
}
