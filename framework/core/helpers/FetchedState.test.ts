import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FetchedState } from './FetchedState';

type State = number | null;

/** What the server would answer now, and what the models hold. */
let server: { answer: State; takesMs: number };
let model: State;
let fetches: number;
let state: FetchedState<number>;

async function fetch(): Promise<State> {
  fetches++;
  const { answer, takesMs } = server;
  await new Promise((resolve) => setTimeout(resolve, takesMs));
  return answer;
}

/** News changes the server's state and, by way of a push, the model's. */
function hearNews(version: number): void {
  server.answer = version;
  model = version;
  state.noteNews();
}

const take = (fetched: number) => {
  model = fetched;
};

beforeEach(() => {
  vi.useFakeTimers();
  server = { answer: 1, takesMs: 1000 };
  model = null;
  fetches = 0;
  state = new FetchedState(fetch, take);
});
afterEach(() => vi.useRealTimers());

test('those who ask meanwhile share one fetch, and the next begins after its end', async () => {
  const answers = Promise.all([state.refresh(), state.refresh()]);
  await vi.advanceTimersByTimeAsync(1000);
  expect([await answers, model, fetches]).toEqual([[true, true], 1, 1]);
  void state.refresh();
  expect(fetches).toBe(2);
});

test('an answer that news overtook is fetched again instead of taken', async () => {
  const answer = state.refresh();
  await vi.advanceTimersByTimeAsync(500);
  hearNews(2);
  await vi.advanceTimersByTimeAsync(500);
  expect(model).toBe(2);
  await vi.advanceTimersByTimeAsync(1000);
  expect([await answer, model, fetches]).toEqual([true, 2, 2]);
});

test('on a busy line the fourth answer is taken, and another follows after a pause', async () => {
  const answer = state.refresh();
  for (let version = 2; version <= 5; version++) {
    await vi.advanceTimersByTimeAsync(500);
    hearNews(version);
    await vi.advanceTimersByTimeAsync(500);
  }
  expect([await answer, model, fetches, state.isBehind]).toEqual([true, 4, 4, true]);
  await vi.advanceTimersByTimeAsync(5000);
  expect([model, fetches, state.isBehind]).toEqual([5, 5, false]);
});

test('an overtaken answer is better than none', async () => {
  const answer = state.refresh();
  await vi.advanceTimersByTimeAsync(500);
  hearNews(2);
  server.answer = null;
  await vi.advanceTimersByTimeAsync(1500);
  expect([await answer, model]).toEqual([true, 1]);
});

test('models that have a state keep the news when the fetch after it fails', async () => {
  void state.refresh();
  await vi.advanceTimersByTimeAsync(1000);
  const answer = state.refresh();
  await vi.advanceTimersByTimeAsync(500);
  hearNews(2);
  server.answer = null;
  await vi.advanceTimersByTimeAsync(1500);
  expect([await answer, model, state.isBehind]).toEqual([true, 2, true]);
  server.answer = 3;
  await vi.advanceTimersByTimeAsync(5000);
  expect([model, state.isBehind]).toEqual([3, false]);
});

test('a fetch that fails, or that another room made worthless, takes nothing', async () => {
  server.answer = null;
  const failed = state.refresh();
  await vi.advanceTimersByTimeAsync(1000);
  server.answer = 1;
  const forgotten = state.refresh();
  state.forget();
  server.answer = 7;
  const next = state.refresh();
  await vi.advanceTimersByTimeAsync(1000);
  expect([await failed, await forgotten, await next, model, fetches]).toEqual([false, false, true, 7, 3]);
});

test.each([
  { shown: 'lower', before: 5, push: 8, fetched: 6, taken: 8 },
  { shown: 'the same', before: 5, push: 8, fetched: 8, taken: 8 },
  { shown: 'higher', before: 5, push: 8, fetched: 9, taken: 9 },
  { shown: 'lower, after a restart of the server', before: 50, push: 50, fetched: 2, taken: 2 },
])('with versions, an answer whose own is $shown leaves $taken', async ({ before, push, fetched, taken }) => {
  state = new FetchedState(fetch, take, { of: (version) => version, inModel: () => model ?? 0 });
  model = before;
  server.answer = fetched;
  const answer = state.refresh();
  await vi.advanceTimersByTimeAsync(500);
  model = push;
  server.answer = push;
  await vi.advanceTimersByTimeAsync(9500);
  expect([await answer, model]).toEqual([true, taken]);
});
