import { afterAll, afterEach, beforeAll, expect } from 'vitest';
import { missingNodeListeners } from './nodeIn';

/** Set up before every test file: a test fails if the code asked for a node that its prefab lacks. */

const warnings = new Set<string>();
const note = (warning: string) => void warnings.add(warning);

// This runs for each file, while `nodeIn` stays loaded.
beforeAll(() => void missingNodeListeners.add(note));
afterAll(() => void missingNodeListeners.delete(note));

/** The warnings so far, which then no longer fail the test. */
export function takeMissingNodes(): string[] {
  const taken = [...warnings];
  warnings.clear();
  return taken;
}

afterEach(() => {
  expect(takeMissingNodes(), 'Nodes that were asked for and not found').toEqual([]);
});
