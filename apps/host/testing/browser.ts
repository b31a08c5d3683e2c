import { mkdirSync } from 'node:fs';
import { type Browser, type BrowserContextOptions, chromium, type Frame, type Page } from 'playwright-core';
import { startDevServer } from '#apps/host/devServer';
import type { Person } from '#apps/host/server/people';
import type { StandInServer } from '#apps/host/server/StandInServer';
import { findChromium } from './findChromium.mjs';
import { type Finger, fingerOn } from './finger';

export interface OpenOptions {
  /** The window. Up to 700 wide the game fills it. */
  width?: number;
  height?: number;
  /** A screen with a phone's fine pixels, which takes touches. */
  phone?: boolean;
  /** No panel beside the game, however wide the window. */
  alone?: boolean;
  /** Who plays, if not the first member. */
  as?: Person;
  /** The production build in place of the sources. */
  built?: boolean;
  /** This page in place of the game's own. */
  instead?: string;
  /** Keeps drawing every frame. Else, once the finger is used, the game is drawn only for `shoot`. */
  alwaysDrawn?: boolean;
}

export interface OpenGame extends Finger {
  page: Page;
  /** The game's own page, inside the host's. */
  frame: Frame;
  /** Uncaught errors and console errors of both pages so far. */
  errors: string[];
  /** Waits until the host's traffic log shows a message of this type, in either direction. */
  whenLogged(type: string): Promise<void>;
  /** Saves what is seen as .screens/<name>.png. */
  shoot(name: string): Promise<void>;
}

export interface TestBrowser {
  url: string;
  standIn: StandInServer;
  /** An empty page, which has the patience for a cold start. */
  newPage(options?: BrowserContextOptions): Promise<Page>;
  /** All that are open. */
  pages(): Page[];
  /** Opens a game with its host around it, as a player would. */
  open(game: string, options?: OpenOptions): Promise<OpenGame>;
  close(): Promise<void>;
}

/** A cold server compiles a game's hundreds of modules at its first start. */
const PATIENCE_MS = 120_000;

export const launchChromium = (): Promise<Browser> =>
  chromium.launch({
    executablePath: findChromium(),
    // Machines without a graphics card draw WebGL in software.
    args: [
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
      '--ignore-gpu-blocklist',
      // There, the plain parts of a page are drawn faster without WebGL's detour.
      '--disable-gpu-rasterization',
    ],
  });

export interface BrowserOptions {
  /** See `World`. */
  headStart?: boolean;
  /** The folder of a build of all pages, which is played in place of the sources. */
  build?: string;
  /** One that already runs, and goes on running. */
  browser?: Browser;
}

/** Starts the development server and a browser; slow, so do it once per test file. */
export async function startBrowser(options: BrowserOptions = {}): Promise<TestBrowser> {
  const { headStart = false, build } = options;
  const server = await startDevServer({ port: 0, headStart, build });
  const browser = options.browser ?? (await launchChromium());
  // Until the server has read its drawings, a page's pictures hold all its connections, and no game arrives.
  await fetch(`${server.url}/pictures/host/card_garden.png`);
  const newPage = async (options?: BrowserContextOptions) => {
    const page = await browser.newPage(options);
    page.setDefaultTimeout(PATIENCE_MS);
    return page;
  };

  return {
    url: server.url,
    standIn: server.standIn,
    newPage,
    pages: () => browser.contexts().flatMap((context) => context.pages()),
    async open(
      game,
      { width = 414, height = 920, phone = false, alone, as, built, instead, alwaysDrawn } = {},
    ) {
      const page = await newPage({
        viewport: { width, height },
        deviceScaleFactor: phone ? 2 : 1,
        hasTouch: phone,
      });
      const errors: string[] = [];
      page.on('pageerror', (error) => errors.push(String(error.stack ?? error)));
      page.on('console', (message) => {
        const isMissingNode = /^\[UI\] ".*" has no /.test(message.text());
        if (message.type() === 'error' || isMissingNode) errors.push(message.text());
      });
      if (instead)
        await page.route(`**/apps/${game}/index.html`, (route) =>
          route.fulfill({ contentType: 'text/html; charset=utf-8', body: instead }),
        );
      await page.goto(
        `${server.url}/play/${game}?unfolded&${as ? `as=${as.member_id}&` : ''}${alone ? 'alone&' : ''}${built ? 'built' : ''}`,
      );
      const frame = await (await page.waitForSelector('#game')).contentFrame();
      if (!frame) throw new Error('The page has no frame for the game');
      let isDrawnOnDemand = false;
      const drawing = (call: 'stopDrawing' | 'drawOnce') => {
        isDrawnOnDemand = true;
        return frame.evaluate(`import('/apps/host/testing/drawOnDemand.ts').then((m) => m.${call}())`);
      };
      return {
        ...(await fingerOn(page, frame, alwaysDrawn ? undefined : () => drawing('stopDrawing'))),
        page,
        frame,
        errors,
        whenLogged: (type) =>
          page.locator('#traffic li', { hasText: type }).first().waitFor({ state: 'attached' }),
        async shoot(name) {
          if (isDrawnOnDemand) await drawing('drawOnce');
          mkdirSync('.screens', { recursive: true });
          await page.screenshot({ path: `.screens/${name}.png` });
        },
      };
    },
    async close() {
      await Promise.all(browser.contexts().map((context) => context.close()));
      if (!options.browser) await browser.close();
      await server.close();
    },
  };
}
