import { afterEach, expect } from 'vitest';
import { missingNodeListeners } from './nodeIn';

/** Set up before every test file: a test fails if the code asked for a node that its prefab lacks. */

const warnings = new Set<string>();
missingNodeListeners.add((warning) => warnings.add(warning));

/** The warnings so far, which then no longer fail the test. */
export function takeMissingNodes(): string[] {
  const taken = [...warnings];
  warnings.clear();
  return taken;
}

afterEach(() => {
  expect(takeMissingNodes(), 'Nodes that were asked for and not found').toEqual([]);
});
