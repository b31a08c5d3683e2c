/*
 * Swaps the browser's audio for a fake that writes each pitch and gain it is given into shared
 * lists, so a tone can be checked as numbers. The lists start empty for each test, and the list of
 * contexts shows when a context was made, reused or closed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { StackFeedback } from './StackFeedback';

let [pitches, gains, contexts]: [number[], number[], FakeContext[]] = [[], [], []];

const param = (values: number[]) => ({
  setValueAtTime: (value: number) => values.push(value),
  exponentialRampToValueAtTime: (value: number) => values.push(value),
});

class FakeContext {
  state = 'suspended';
  currentTime = 0;
  constructor() {
    contexts.push(this);
  }
  /**
   * A browser may refuse to resume before a gesture; play must swallow that, or the unhandled
   * rejection would fail the run.
   */
  resume = () => Promise.reject(new Error('No gesture yet'));
  close = vi.fn(async () => {});
  createOscillator = () => ({ frequency: param(pitches), connect() {}, start() {}, stop() {} });
  createGain = () => ({ gain: param(gains), connect() {} });
}

beforeEach(() => {
  [pitches, gains, contexts] = [[], [], []];
  vi.stubGlobal('AudioContext', FakeContext);
});
afterEach(() => vi.unstubAllGlobals());

// Combo 5 is 9 semitones up, 740 Hz, and combo 6 wraps to 440. Volume 20 would give 0.09 × 20 =
// 1.8, so the peak stops at 1.
test.each([
  ['perfect', 1, 1, [440], 0.09],
  ['perfect', 5, 1, [740], 0.09],
  ['perfect', 6, 20, [440], 1],
  ['partial', 3, 2, [270], 0.18],
  ['miss', 0, 1, [150, 55], 0.09],
] as const)('a %s drop with combo %i at volume %i', (kind, combo, volume, hertz, peak) => {
  new StackFeedback().play(kind, combo, volume);
  expect([pitches.map(Math.round), Math.max(...gains)]).toEqual([hertz, peak]);
});

test('stays silent while muted or switched off', () => {
  const feedback = new StackFeedback();
  feedback.play('miss', 0, 0);
  feedback.play('miss', 0, Number.NaN);
  feedback.enabled = false;
  feedback.play('miss', 0);
  expect(contexts).toEqual([]);
});

test('keeps one context until it is disposed', () => {
  const feedback = new StackFeedback();
  feedback.play('partial', 0);
  feedback.play('partial', 0);
  feedback.dispose();
  feedback.play('partial', 0);
  expect(contexts.map(({ close }) => close.mock.calls.length)).toEqual([1, 0]);
});
