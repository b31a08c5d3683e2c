/*
 * Checks the SVGA file client and the gate against a fake host. Requests gather in `page.toHost`,
 * answers go in through `hostSays`, and time is played forward by hand to reach the timeouts.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { hostSays } from '#framework/bridge/hostFixture';
import { type GameFixture, startFixture } from '#framework/core/gameFixture';
import { canPlayMiningSvga } from './MiningSvgaGate';
import { MiningSvgaRes } from './MiningSvgaRes';

let page: GameFixture;
beforeEach(() => {
  page = startFixture({}, { designSize: [720, 1600] });
  // Drops what was sent during the start, so that index 0 is the test's own first request.
  page.toHost.length = 0;
});
afterEach(() => {
  page.game.dispose();
  vi.unstubAllGlobals();
});

const answer = (data: unknown) => hostSays('qz_read_svga_res_back', data);

test('each request gets the answer with its id, also as text; what is garbled or foreign is ignored', async () => {
  // Neither read is awaited yet: both must be waiting when the answers come in, the second one's
  // first.
  const reads = [MiningSvgaRes.readFile(' a.svga '), MiningSvgaRes.readFile('b.svga')];
  const [a, b] = page.toHost;
  expect(a?.data).toEqual({ mode: 'read', svgaName: 'a.svga' });
  for (const noise of ['{oops', [1], { requestId: 'other', code: 0, base64: 'X' }]) answer(noise);
  answer(JSON.stringify({ requestId: b?.requestId, code: 0, base64: 'B' }));
  answer({ requestId: a?.requestId, code: 2 });
  expect(await Promise.all(reads)).toMatchObject([{ code: 2 }, { code: 0, base64: 'B' }]);
});

test('an answer without an id settles only the oldest request that it fits', async () => {
  const { downloadFile, listAvatarFrames, readFile } = MiningSvgaRes;
  // The base64 fits read "a", the older of two reads, and the files fit the list. The bare code
  // fits whatever is oldest, here the download. Read "b" is left over and runs into its limit of
  // 20 s.
  const requests = [downloadFile('d'), listAvatarFrames(), readFile('a'), readFile('b')];
  answer({ code: 0, base64: 'A' });
  answer({ code: 0, files: ['f'] });
  answer({ code: 5 });
  await page.game.play(20.1);
  expect(await Promise.all(requests)).toMatchObject([
    { code: 5 },
    { files: ['f'] },
    { base64: 'A' },
    { code: -1, msg: 'bridge timeout 20000ms' },
  ]);
});

test.each(['  ', '../secret', 'a/b.svga', 'a\\b.svga', '..'])(
  'the name "%s" never reaches the host',
  async (name) => {
    const answers = [await MiningSvgaRes.readFile(name), await MiningSvgaRes.downloadFile(name)];
    // Reading has a code of its own for a bad name, 1, while downloading gives -2 both for that
    // and for a missing host.
    expect([answers.map(({ code }) => code), page.toHost]).toEqual([[1, -2], []]);
  },
);

test('callers share one query of the gate, silence refuses, and a later caller asks again', async () => {
  const first = Promise.all([canPlayMiningSvga(), canPlayMiningSvga()]);
  await page.game.play(3.1);
  expect([await first, page.toHost.length]).toEqual([[false, false], 1]);
  // The text "true" comes first and must refuse; the boolean after it must be asked for anew,
  // which shows that no answer is kept.
  for (const enabled of ['true', true]) {
    const allowed = canPlayMiningSvga();
    hostSays('qz_mining_get_svga_enabled_back', { requestId: page.toHost.at(-1)?.requestId, enabled });
    expect(await allowed).toBe(enabled === true);
  }
});

test('without a host movies may play, but there are no files', async () => {
  vi.unstubAllGlobals();
  expect(await canPlayMiningSvga()).toBe(true);
  expect(await MiningSvgaRes.listAvatarFrames()).toMatchObject({ code: -2, files: [] });
});
