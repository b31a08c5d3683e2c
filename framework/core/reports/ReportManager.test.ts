/*
 * Follows reports from the logger, the page's error handler and direct calls down to the form that
 * is posted. `start` resets the program with a reporter, server addresses and a `fetch` that
 * records each form and gives a fixed answer. Reporting returns nothing to wait for, so the tests
 * call `settled` before they look at the posts or the console.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { captureConsole, hostSays, installHost } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { program } from '#framework/core/program';
import { ReportManager, reportUncaught } from './ReportManager';

let written: () => string;
beforeEach(() => {
  written = captureConsole();
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** A program whose posts are kept: the address and the form's fields. */
function start(
  answer: object = { ret_code: 0 },
  apiServers = { test: 'https://test', production: 'https://live' },
) {
  const posts: Record<string, unknown>[] = [];
  GFM.reset({
    reportName: 'Lunthar',
    createReporter: () => new ReportManager(),
    apiServers,
    fetch: async (address, init) => {
      const body = new TextDecoder().decode(init?.body as ArrayBuffer);
      // Picks each field's name and its one-line value out of the multipart text. All values come
      // back as strings, hence `log_type: '2'` below.
      const fields = [...body.matchAll(/name="(\w+)"\r\n\r\n(.*)\r\n/g)].map(([, name, value]) => [
        name,
        value,
      ]);
      posts.push({ address, ...Object.fromEntries(fields) });
      return Response.json(answer);
    },
  });
  return posts;
}

/**
 * Gives the reports' pending promises a few real milliseconds to finish.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 5));

test('sends each error once, without its credentials', async () => {
  const posts = start();
  const reporter = program.reporter as ReportManager;
  GFM.LogMgr.showTrace = false;
  GFM.LogMgr.error('broken');
  // The same text gives the same JSON as before, so it isn't posted again.
  GFM.LogMgr.error('broken');
  reportUncaught({ message: 'x?token=S3CR3T', filename: 'a.js', lineno: 3, colno: 7 } as ErrorEvent);
  // The text sits under `log_info` here, which makes it a different entry from the errors, so it
  // is sent.
  reporter.reportInfo('broken', 'Other');
  await settled();
  const common = { address: 'https://test/v1/game_center/front_log', app_id: '', game_type: 'Lunthar' };
  // The field holds JSON inside the form, with the user's id beside the text.
  const error = (text: string) => JSON.stringify({ user_id: '', error_info: text });
  expect(posts).toEqual([
    { ...common, log_type: '2', error_info: error('【GFM error】==>broken') },
    { ...common, log_type: '2', error_info: error('Error: x?token=*** at a.js:3:7') },
    { ...common, game_type: 'Other', log_type: '1', log_info: '{"user_id":"","log_info":"broken"}' },
  ]);
  expect(written()).not.toContain('S3CR3T');
  expect(written()).not.toContain('上报失败');
});

test('tells of a refused report on the console, and sends nothing while debugging', async () => {
  // A `ret_code` other than 0 means refusal, even though the console then shows `code`.
  const posts = start({ ret_code: 1, code: 17 });
  GFM.ReportMgr.reportError('broken');
  await settled();
  expect(written()).toContain('上报失败  code =  17');
  // Checked at each report, so it takes effect on a reporter that already exists.
  program.DEBUG = true;
  GFM.ReportMgr.reportError('another');
  await settled();
  expect(posts).toHaveLength(1);
});

test('reports go to the server that the host named when the build names none', async () => {
  // With both addresses empty, `program.apiServer` is falsy and the base URL from the host's
  // answer takes over. Passing undefined keeps the default answer, a success.
  const posts = start(undefined, { test: '', production: '' });
  installHost(() => hostSays('GC_GetUserInfoBack', { base_url: 'https://host' }));
  await ApiConfig.init();
  GFM.ReportMgr.reportError('broken');
  await settled();
  expect(posts.map(({ address }) => address)).toEqual(['https://host/v1/game_center/front_log']);
});
