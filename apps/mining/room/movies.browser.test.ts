import { expect, test } from 'vitest';
import { people } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { startBrowser } from '#apps/host/testing/browser';

/** What is on the canvas behind a part of the host chip, if that is a movie with anything to see. */
const movieOnHostChip = (
  part: string,
) => `Promise.all([import('/engine/scene/Game.ts'), import('/engine/view/Sprite.ts')]).then(([{ Game }, { Sprite }]) => {
  const canvas = Game.running.root.find('HostChip').find('${part}')?.getComponent(Sprite)?.frame?.pixels.image;
  if (!(canvas instanceof HTMLCanvasElement)) return '';
  return canvas.getContext('2d').getImageData(0, 0, canvas.width, canvas.height).data.some(Boolean) ? canvas.toDataURL() : '';
})`;

const brokenFile = `import('/framework/ui/svga/SvgaLiteRuntime.ts').then((svga) => svga.loadSvgaFromBase64('AAAAAAAA')).then(() => 'loaded', String)`;

test("the host's avatar frame and speaking wave are parsed and really play, and a broken file is refused", async () => {
  const browser = await startBrowser();
  try {
    const { frame, whenStill, whenLogged } = await browser.open('mining');
    await whenStill('HostChip');
    const owner = people.find(({ nickname }) => nickname === '晚风')!;
    const speak = () => browser.standIn.ask(owner, 'POST /stand-in/room/speak', { room_id: ROOM_IDS.mining });
    await whenLogged('PL_MiningRoomReady');
    for (const part of ['AvatarFrame', 'SpeakingWave']) {
      const seen = new Set(['']);
      const look = async () => {
        speak();
        return seen.add(await frame.evaluate<string>(movieOnHostChip(part))).size;
      };
      await expect.poll(look).toBeGreaterThan(3);
    }
    expect(await frame.evaluate(brokenFile)).toMatch(/Parser Error/);
  } finally {
    await browser.close();
  }
});
