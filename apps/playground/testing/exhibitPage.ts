import type { Page } from 'playwright-core';
import type { TestBrowser } from '#apps/host/testing/browser';

/** Opens one exhibit, `width` pixels wide; `prepare` gets the page while it is still empty. */
export async function openExhibit(
  { newPage, url }: TestBrowser,
  exhibit: string,
  width = 360,
  prepare?: (page: Page) => Promise<void>,
): Promise<{ page: Page; errors: string[] }> {
  const page = await newPage({ viewport: { width, height: (width * 1600) / 720 } });
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(String(error.stack)));
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  await prepare?.(page);
  await page.goto(`${url}/apps/playground/index.html?show=${exhibit}`);
  await page.waitForFunction('window.game?.time > 0');
  return { page, errors };
}

/** Calls a function of this folder in the page. As text, since the test runner would rewrite the import. */
export const inPage = <T>(page: Page, file: string, name: string, ...args: unknown[]) =>
  page.evaluate<T>(
    `import('/apps/playground/testing/${file}.ts').then((file) => file.${name}(...${JSON.stringify(args)}))`,
  );
