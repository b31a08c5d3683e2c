import type { postToHost } from '#framework/bridge/hostPage';

interface WatchedPage {
  __SLG_endArrivalWatch?: (failure?: unknown) => void;
}

/**
 * Tells the host "PL_Loaderror" when the program can't be had, since the host covers the page until the launch: when
 * nothing has arrived for 90 seconds, or for 30 since a script failed. A file counts only once it is whole: the browser
 * tells of no parts. What arrives later still starts the game.
 *
 * The first script may be what is missing, so each game's page holds this function as text (see `vite.config.ts`): it
 * can use nothing but its argument and what every browser has.
 */
export function watchArrival(post: typeof postToHost): void {
  let seconds = 90;
  let cause = `Nothing of the game has arrived for ${seconds} seconds`;
  let isOver = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const wait = () => {
    clearTimeout(timer);
    if (!isOver) timer = setTimeout(() => end(cause), seconds * 1000);
  };
  const end = (failure?: unknown) => {
    clearTimeout(timer);
    if (failure && !isOver)
      post('GameState', JSON.stringify({ type: 'PL_Loaderror', data: { error: String(failure) } }));
    isOver = true;
  };
  (globalThis as WatchedPage).__SLG_endArrivalWatch = end;
  const onError = ({ target }: Event) => {
    const { src } = target as Partial<HTMLScriptElement>;
    if (!src) return;
    cause = `${src} could not be loaded`;
    seconds = 30;
    wait();
  };
  addEventListener('error', onError, true);
  new PerformanceObserver(wait).observe({ type: 'resource' });
  wait();
}

/** To be called when the program runs, since it tells the host of its start itself; or with the reason why it can't. */
export function endArrivalWatch(failure?: unknown): void {
  (globalThis as WatchedPage).__SLG_endArrivalWatch?.(failure);
}
