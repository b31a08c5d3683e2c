import type { postToHost } from '#framework/bridge/hostPage';

interface WatchedPage {
  __SLG_endArrivalWatch?: () => void;
}

/**
 * Tells the host "PL_Loaderror" after 30 seconds in which nothing of the program has arrived, since the host covers the
 * page until the launch. A file counts only once it is whole: the browser tells of no parts. What arrives later still
 * starts the game.
 *
 * The first script may be what is missing, so each game's page holds this function as text (see `vite.config.ts`): it
 * can use nothing but its argument and what every browser has.
 */
export function watchArrival(post: typeof postToHost): void {
  const patienceMs = 30_000;
  const page = globalThis as WatchedPage;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let cause = 'Nothing of the game has arrived for 30 seconds';
  const wait = () => {
    clearTimeout(timer);
    timer = setTimeout(giveUp, patienceMs);
  };
  const onError = ({ target }: Event) => {
    const { src } = target as Partial<HTMLScriptElement>;
    if (src) cause = `${src} could not be loaded`;
  };
  const arrivals = new PerformanceObserver(wait);
  const end = () => {
    clearTimeout(timer);
    arrivals.disconnect();
    removeEventListener('error', onError, true);
  };
  const giveUp = () => {
    end();
    console.error('[BootTiming] 引擎入口脚本导入失败', cause);
    post('GameState', JSON.stringify({ type: 'PL_Loaderror', data: { error: cause } }));
  };
  page.__SLG_endArrivalWatch = end;
  addEventListener('error', onError, true);
  arrivals.observe({ type: 'resource' });
  wait();
}

/** To be called by whoever tells the host of the start from now on. */
export function endArrivalWatch(): void {
  (globalThis as WatchedPage).__SLG_endArrivalWatch?.();
}
