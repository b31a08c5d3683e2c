import { existsSync, readdirSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import type { Server } from 'node:http';
import { type AddressInfo, isIP } from 'node:net';
import { createAdaptorServer, type HttpBindings } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import { Hono } from 'hono';
import { streamSSE } from 'hono/streaming';
import { createServer as createVite, runnerImport } from 'vite';
import { buildArt } from '#art/build/buildArt';
import { contentPolicy } from './contentPolicy';
import { developerFile } from './developerFile';
import { faultPage } from './faultPage';
import { games, withHost } from './games';
import { StandInServer } from './server/StandInServer';

export interface DevServer {
  url: string;
  standIn: StandInServer;
  close(): Promise<void>;
}

export interface DevServerOptions {
  /** 0 takes a free one. */
  port: number;
  /** Reload pages when a file changes. */
  watch?: boolean;
  /** See `World`. */
  headStart?: boolean;
  /** The folder of a build of all pages, which is served in place of the sources. */
  build?: string;
}

/** Serves the games, the page around them, and the stand-in server, all from one address. */
export async function startDevServer(options: DevServerOptions): Promise<DevServer> {
  const { port, watch = false, headStart = true, build } = options;
  const standIn = new StandInServer({ headStart });
  const app = createApp(standIn);
  const server = createAdaptorServer({ fetch: app.fetch }) as Server;
  const vite = build
    ? undefined
    : await createVite({
        // Without `cors: false`, a page on any other port of this machine could read the developer's account.
        server: { middlewareMode: true, cors: false, ws: { server }, watch: watch ? {} : null },
        clearScreen: false,
      });
  if (vite)
    app.all('*', (c) => {
      const { incoming, outgoing } = c.env;
      incoming.url = fileAt(c.req.path) ?? incoming.url;
      vite.middlewares(incoming, outgoing);
      return RESPONSE_ALREADY_SENT;
    });
  // A build's modules lie at the sources' addresses, so that tests import both in the same way.
  else
    app.get(
      '*',
      serveStatic({
        root: build,
        rewriteRequestPath: (path) => (fileAt(path) ?? path).replace(/\.ts$/, '.js'),
      }),
    );
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(port, 'localhost', resolve);
  });
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    standIn,
    close: async () => {
      standIn.close();
      server.closeAllConnections();
      server.close();
      await vite?.close();
    },
  };
}

/** A web site can point a name of its own at this machine, and would then read the developer's account. */
function isOwnName(address: string): boolean {
  const { hostname } = new URL(address);
  return /(?:^|\.)localhost$/.test(hostname) || isIP(hostname.replace(/^\[|\]$/g, '')) !== 0;
}

/** Reading all the games' drawings takes a second, so it waits until one is asked for, and all servers share it. */
let painter: ReturnType<typeof runnerImport<typeof import('#art/build/picturePng')>> | undefined;

/** The file behind an address that has another name. */
function fileAt(path: string): string | undefined {
  if (path === '/') return '/apps/host/index.html';
  if (path.startsWith('/play/')) return '/apps/host/play.html';
}

/** All but the pages and their scripts. */
function createApp(standIn: StandInServer): Hono<{ Bindings: HttpBindings }> {
  const app = new Hono<{ Bindings: HttpBindings }>();

  app.use('*', async (c, next) => (isOwnName(c.req.url) ? next() : c.text('Ask for localhost', 403)));

  app.use('*', async (c, next) => {
    if (!StandInServer.serves(c.req.path)) return next();
    const { method, url } = c.req;
    const { status, json } = standIn.handle(method, url, c.req.header(), await c.req.text());
    return Response.json(json, { status });
  });

  app.get('/host/games', (c) => c.json(games()));
  app.get('/host/pushes', (c) =>
    streamSSE(c, async (stream) => {
      const stop = standIn.listen(
        c.req.query('id') ?? '',
        (push) => void stream.writeSSE({ data: JSON.stringify(push) }),
        c.req.query('game'),
      );
      await new Promise<void>((resolve) => stream.onAbort(resolve));
      stop();
    }),
  );

  // Without its art a game would stay blank.
  app.get('/apps/:game/index.html', async (c, next) => {
    const game = c.req.param('game');
    if (!games().includes(game)) return next();
    try {
      await buildArt(game);
    } catch (error) {
      console.error(String(error));
      return c.html(faultPage((error as Error).message), 500);
    }
    return next();
  });

  app.get('/art/:game/*', async (c, next) => {
    const game = c.req.param('game');
    // Any other name would get a folder and a drawing process of its own.
    if (!readdirSync('apps').includes(game)) return c.notFound();
    if (c.req.path.endsWith('/manifest.json')) await buildArt(game);
    return serveStatic({ root: '.cache' })(c, next);
  });

  app.get('/pictures/:game/*', async (c) => {
    painter ??= runnerImport('./art/build/picturePng.ts');
    const { module } = await painter;
    const path = c.req.path.split('/').slice(3).join('/').replace('.png', '');
    const file = await module.picturePng(c.req.param('game'), path);
    return file ? c.body(new Uint8Array(file), 200, { 'Content-Type': 'image/png' }) : c.notFound();
  });

  const ownFile = 'local/local.properties.txt';
  app.on('GET', [`/${ownFile}`, `/apps/:game/${ownFile}`, `/dist/:game/${ownFile}`], async (c) => {
    if (existsSync(ownFile)) return c.text(await readFile(ownFile, 'utf8'));
    return c.text(developerFile(new URL(c.req.url).origin, c.req.param('game')));
  });

  app.get('/dist/:game/index.html', async (c) => {
    const game = c.req.param('game');
    const file = `dist/${game}/index.html`;
    // The name becomes part of a path, so only those of the games will do.
    if (!games().includes(game) || !existsSync(file))
      return c.text('There is no such build: npm run build', 404);
    const page = withHost(await readFile(file, 'utf8'));
    return c.html(page, 200, { 'Content-Security-Policy': contentPolicy(page) });
  });
  app.get('/dist/*', serveStatic({ root: '.' }));

  app.get('/play/:game', async (c, next) =>
    games().includes(c.req.param('game')) ? next() : c.redirect('/'),
  );

  return app;
}
