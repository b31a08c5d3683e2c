import { expect, onTestFinished, test } from 'vitest';
import { startDevServer } from './devServer';

test("no page of another address may read what the server sends, such as the developer's account", async () => {
  const server = await startDevServer({ port: 0 });
  onTestFinished(() => server.close());
  const file = 'local/local.properties.template.txt';
  for (const path of [
    `/@fs/${process.cwd()}/${file}?import&raw`,
    `/${file}`,
    '/local/local.properties.txt',
  ]) {
    const answer = await fetch(server.url + path, { headers: { origin: 'http://localhost:1234' } });
    expect(await answer.text()).toContain('qz.uid=');
    expect(answer.headers.get('access-control-allow-origin')).toBeNull();
  }
});
