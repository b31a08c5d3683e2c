import { postToHost } from '#framework/bridge/hostPage';
import { withHost } from './games';

/** Stands in for a game that can't be made: tells why, on the page and to the host, which covers it. */
export function faultPage(fault: string): string {
  const text = JSON.stringify(fault).replaceAll('<', '\\u003c');
  return withHost(`<!doctype html><html><head><meta charset="utf-8"></head><body style="font: 18px sans-serif"><script>
    const error = ${text};
    document.body.innerText = error;
    (${postToHost})('GameState', JSON.stringify({ type: 'PL_Loaderror', data: { error } }));
  </script></body></html>`);
}
