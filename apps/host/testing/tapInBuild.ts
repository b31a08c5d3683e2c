import type { Game } from '#engine/scene/Game';
import type { Point } from '#engine/scene/geometry';
import type { OpenGame } from './browser';

const PATIENCE_MS = 60_000;
const STILL_MS = 250;

/** Runs in the game's page: the middle of the first shown node of this name, in the page's pixels. */
function placeOf(name: string): Point | null {
  const { root, screen } = Reflect.get(globalThis, 'gameUnderTest') as Game;
  const node = [...root.walk()].find((one) => one.name === name && one.activeInHierarchy);
  if (!node) return null;
  const { x, y, width, height } = node.worldBounds();
  const canvas = document.querySelector('canvas')!.getBoundingClientRect();
  return { x: canvas.x + (x + width / 2) * screen.scale, y: canvas.bottom - (y + height / 2) * screen.scale };
}

/** Nothing of a build can be imported, so its running game is looked up among all functions that the page holds. */
async function exposeGame({ page, frame }: OpenGame): Promise<void> {
  await frame.locator('canvas').first().waitFor();
  const tools = await page.context().newCDPSession(page);
  let contextId: number | undefined;
  const { frameTree } = await tools.send('Page.getFrameTree');
  tools.on('Runtime.executionContextCreated', ({ context: { id, auxData } }) => {
    if (auxData?.isDefault && auxData.frameId !== frameTree.frame.id) contextId = id;
  });
  await tools.send('Runtime.enable');
  const { result } = await tools.send('Runtime.evaluate', { expression: 'Function.prototype', contextId });
  const { objects } = await tools.send('Runtime.queryObjects', { prototypeObjectId: result.objectId! });
  const { exceptionDetails } = await tools.send('Runtime.callFunctionOn', {
    objectId: objects.objectId,
    functionDeclaration: `function () {
      globalThis.gameUnderTest = this.find((found) => found.name === 'Game' && found.isRunning).running;
    }`,
  });
  if (exceptionDetails)
    throw new Error(`No game runs in the page: ${exceptionDetails.exception?.description}`);
  await tools.detach();
}

/** The finger's `tap` for a build that has launched: it waits until a node of this name has come to rest. */
export async function tapInBuild(opened: OpenGame): Promise<(name: string) => Promise<void>> {
  const { page, frame } = opened;
  await exposeGame(opened);
  return async (name) => {
    let last: Point | null = null;
    for (const end = Date.now() + PATIENCE_MS; Date.now() < end; await page.waitForTimeout(STILL_MS)) {
      // After a frame, or a stalled page would seem to be at rest.
      await frame.evaluate('new Promise((go) => requestAnimationFrame(go))');
      const at = await frame.evaluate(placeOf, name);
      const box = await page.locator('#game').boundingBox();
      if (at && last && box && Math.hypot(at.x - last.x, at.y - last.y) < 1) {
        const finger = { x: box.x + at.x, y: box.y + at.y };
        await Promise.all([opened.touch('touchStart', finger), opened.touch('touchEnd')]);
        return;
      }
      last = at;
    }
    throw new Error(`There is no "${name}" at rest on the screen`);
  };
}
