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

/** Lets as many fetches pass, with news in the middle of each. */
async function passBusily(fetched: number): Promise<void> {
  for (let i = 0; i < fetched; i++) {
    await vi.advanceTimersByTimeAsync(500);
    hearNews((server.answer ?? 0) + 1);
    await vi.advanceTimersByTimeAsync(500);
  }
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

test('on a busy line no older answer is taken, nobody waits for ever, and the newest comes after a pause', async () => {
  const answer = state.refresh();
  await passBusily(4);
  expect([await answer, model, fetches, state.isBehind]).toEqual([true, 5, 4, true]);
  server.answer = 6;
  await vi.advanceTimersByTimeAsync(5000);
  expect([model, fetches, state.isBehind]).toEqual([6, 5, false]);
});

test('models without any take the first answer, also an overtaken one, and then the newest', async () => {
  let shown: State = null;
  state = new FetchedState(fetch, (fetched) => (shown = fetched), { isMissing: () => shown === null });
  const answer = state.refresh();
  await passBusily(1);
  expect([await answer, shown, state.isBehind]).toEqual([true, 1, true]);
  await passBusily(1);
  expect(shown).toBe(1);
  await vi.advanceTimersByTimeAsync(1100);
  expect([shown, fetches, state.isBehind]).toEqual([3, 3, false]);
});

test('news of a part leaves out that part alone', async () => {
  const left: unknown[] = [];
  state = new FetchedState(fetch, (_, newParts) => left.push([...newParts]));
  state.noteNews('before');
  const answer = state.refresh();
  await vi.advanceTimersByTimeAsync(500);
  state.noteNews('stove 2');
  await vi.advanceTimersByTimeAsync(500);
  expect([await answer, left, state.isBehind]).toEqual([true, [['stove 2']], false]);
});

test('where nobody hears of failures, a fetch is repeated until it succeeds, ever more seldom', async () => {
  state = new FetchedState(fetch, take, { isRetried: true });
  server = { answer: null, takesMs: 0 };
  void state.refresh();
  const fetchesAfter: number[] = [];
  for (const seconds of [2, 2, 6, 12, 24, 30, 30]) {
    await vi.advanceTimersByTimeAsync(1000 * seconds);
    fetchesAfter.push(fetches);
  }
  expect(fetchesAfter).toEqual([1, 2, 3, 4, 5, 6, 7]);
  server.answer = 3;
  await vi.advanceTimersByTimeAsync(30_000);
  expect([model, fetches]).toEqual([3, 8]);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(fetches).toBe(8);
});

test('the news is kept when the fetch after it fails', async () => {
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
  state = new FetchedState(fetch, take, {
    versions: { of: (version) => version, inModel: () => model ?? 0 },
  });
  model = before;
  server.answer = fetched;
  const answer = state.refresh();
  await vi.advanceTimersByTimeAsync(500);
  model = push;
  server.answer = push;
  await vi.advanceTimersByTimeAsync(9500);
  expect([await answer, model]).toEqual([true, taken]);
});
