/*
 * Starts real servers on free ports and fetches from them, with `buildArt` mocked so that a test
 * can make it fail. One test looks at the headers on the developer's settings, the other at the
 * page and the log line that follow a failed build.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { buildArt } from '#art/build/buildArt';
import { startDevServer } from './devServer';

vi.mock('#art/build/buildArt');

test("no page of another address may read what the server sends, such as the developer's account", async () => {
  const server = await startDevServer({ port: 0 });
  onTestFinished(() => server.close());
  const file = 'local/local.properties.template.txt';
  for (const path of [
    `/@fs/${process.cwd()}/${file}?import&raw`,
    `/${file}`,
    '/local/local.properties.txt',
  ]) {
    // Node's fetch doesn't enforce CORS, so the text arrives in any case; what would keep a
    // browser's page out is the missing header.
    const answer = await fetch(server.url + path, { headers: { origin: 'http://localhost:1234' } });
    expect(await answer.text()).toContain('qz.uid=');
    expect(answer.headers.get('access-control-allow-origin')).toBeNull();
  }
});

test('a game whose art is wrong says so, until that is mended', async () => {
  const server = await startDevServer({ port: 0 });
  onTestFinished(() => server.close());
  const log = vi.spyOn(console, 'error').mockReturnValue();
  onTestFinished(() => log.mockRestore());
  const fault = "apps/garden/resources/star.png can't be used";
  // Only the first call fails, so the second opening gets past the art and reaches the game's own
  // page.
  vi.mocked(buildArt).mockRejectedValueOnce(new Error(fault));
  const open = async () => (await fetch(`${server.url}/apps/garden/index.html`)).text();

  expect(await open()).toContain(fault);
  expect(log).toHaveBeenCalledWith(expect.stringContaining(fault));
  expect(await open()).toContain('type="module"');
});
