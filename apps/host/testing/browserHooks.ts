import { afterAll, afterEach, beforeAll, beforeEach } from 'vitest';
import { startBrowser, type TestBrowser } from './browser';

type Options = Parameters<typeof startBrowser>[0];

/** Starts one browser for all tests of a file; what it returns is that one, once it runs. */
export function browserForAll(options?: Options): TestBrowser {
  const running = {} as TestBrowser;
  beforeAll(async () => void Object.assign(running, await startBrowser(options)));
  afterAll(() => running.close());
  return running;
}

/** The same, but afresh for each test. */
export function browserEachTest(options?: Options): TestBrowser {
  const running = {} as TestBrowser;
  beforeEach(async () => void Object.assign(running, await startBrowser(options)));
  afterEach(() => running.close());
  return running;
}
