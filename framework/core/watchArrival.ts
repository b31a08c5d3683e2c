import { postToHost } from '#framework/bridge/hostPage';

interface WatchedPage {
  __SLG_endArrivalWatch?: (failure?: unknown) => void;
}

/**
 * Tells the host "PL_Loaderror" when the program can't be had, since the host covers the page until the launch: when
 * nothing has arrived for 90 seconds, or a script has been missing for 30 since it failed. A file counts only once it is
 * whole: the browser tells of no parts. A script that failed is asked for again, and what arrives later still starts the
 * game.
 *
 * The first script may be what is missing, so each game's page holds this function as text (see `vite.config.ts`): it
 * can use nothing but its argument and what every browser has.
 */
export function watchArrival(post: typeof postToHost): void {
  let isOver = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const wait = () => {
    clearTimeout(timer);
    if (!isOver) timer = setTimeout(end, 90_000, 'Nothing of the game has arrived for 90 seconds');
  };
  const end = (failure?: unknown) => {
    clearTimeout(timer);
    if (!failure) removeEventListener('error', onError, true);
    else if (!isOver)
      post('GameState', JSON.stringify({ type: 'PL_Loaderror', data: { error: String(failure) } }));
    isOver = true;
  };
  (globalThis as WatchedPage).__SLG_endArrivalWatch = end;
  let missing: ReturnType<typeof setTimeout> | undefined;
  let pause = 1000;
  const onError = ({ target }: Event) => {
    const { type, src, nonce } = target as HTMLScriptElement;
    // The game's scripts are modules, which never run twice. What else the page may hold isn't ours to repeat.
    if (type !== 'module' || !src) return;
    missing ??= setTimeout(end, 30_000, `${src} could not be loaded`);
    // An element asks for its script only once.
    const next = Object.assign(document.createElement('script'), { type, src, nonce });
    next.onload = () => clearTimeout(missing);
    setTimeout(() => document.head.append(next), pause);
    pause = Math.min(2 * pause, 60_000);
  };
  addEventListener('error', onError, true);
  new PerformanceObserver(wait).observe({ type: 'resource' });
  wait();
}

/** To be called when the program runs, since it tells the host of its start itself; or with the reason why it can't. */
export function endArrivalWatch(failure?: unknown): void {
  const { __SLG_endArrivalWatch: end } = globalThis as WatchedPage;
  if (end) end(failure);
  // A policy has stopped the page's own script.
  else if (failure)
    postToHost('GameState', JSON.stringify({ type: 'PL_Loaderror', data: { error: String(failure) } }));
}
