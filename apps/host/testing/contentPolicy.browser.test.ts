import { expect, test } from 'vitest';
import { post } from '#apps/host/server/room/chat';
import { Role } from '#apps/host/server/room/families';
import { roleOf, roomsInUse } from '#apps/host/server/room/Room';
import type { Game } from '#engine/scene/Game';
import type { Sprite } from '#engine/view/Sprite';
import type { FishSchool } from '#games/fishing/pond/school/FishSchool';
import { browserEachTest } from './browserHooks';
import { tapInBuild } from './tapInBuild';

// The development server sends each build's page with its Content-Security-Policy, so every test of a build plays under
// it. Here is what a policy stops without anything else going wrong.
const browser = browserEachTest();

/** Two frames of one pixel. */
const GIF = Buffer.from(
  `474946383961 0100 0100 800000 ff0000 0000ff
  21f904 00 0a00 00 00 2c 00000000 01000100 00 02 02 4401 00
  21f904 00 0a00 00 00 2c 00000000 01000100 00 02 02 4c01 00 3b`.replace(/\s/g, ''),
  'hex',
);

/** Runs in the game's page: the names of the pictures that are painted on canvases and have anything to see. */
function movingPictures(): string[] {
  const { root } = Reflect.get(globalThis, 'gameUnderTest') as Game;
  return [...root.walk()].flatMap((node) => {
    const frame = node.components.map((component) => (component as Sprite).frame).find(Boolean);
    const canvas = frame?.pixels.image;
    if (!(canvas instanceof HTMLCanvasElement)) return [];
    const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height);
    return data.some(Boolean) ? [frame!.name] : [];
  });
}

test('the built mining plays a movie and a gif of the chat', async () => {
  const opened = await browser.open('mining', { built: true });
  await opened.whenLogged('PL_MiningRoomReady');
  await tapInBuild(opened);
  const url = `${browser.url}/wave.gif`;
  await opened.page.route(url, (route) => route.fulfill({ contentType: 'image/gif', body: GIF }));
  const [room] = roomsInUse(browser.standIn).values();
  post(room!, room!.members[0]!, { meta_type: 'gif', meta: { url, w: 60, h: 60 } });
  await expect
    .poll(() => opened.frame.evaluate(movingPictures))
    .toEqual(expect.arrayContaining(['svga', 'gif']));
  expect(opened.errors).toEqual([]);
});

/** Runs in the game's page: whether a picture is on show that came inside a message. */
function showsSentPicture(): boolean {
  const { root } = Reflect.get(globalThis, 'gameUnderTest') as Game;
  return [...root.walk()].some((node) =>
    node.components.some((component) => {
      const image = (component as Sprite).frame?.pixels.image;
      return image instanceof HTMLImageElement && image.src.startsWith('data:');
    }),
  );
}

test('the built mining shows the chat bubble that its host draws for the owner', async () => {
  const opened = await browser.open('mining', { built: true });
  await opened.whenLogged('PL_MiningRoomReady');
  await tapInBuild(opened);
  const [room] = roomsInUse(browser.standIn).values();
  const owner = room!.members.find(({ person }) => roleOf(room!, person) === Role.Owner);
  post(room!, owner!, { meta_type: 'text', meta: { content: '欢迎' } });
  await expect.poll(() => opened.frame.evaluate(showsSentPicture)).toBe(true);
  expect(opened.errors).toEqual([]);
});

/** Runs in the game's page: how many fish swim in the pond. */
function swimmingFish(): number {
  const { root } = Reflect.get(globalThis, 'gameUnderTest') as Game;
  const components = [...root.walk()].flatMap((node) => node.components);
  const school = components.find((one) => one.constructor.name === 'FishSchool') as FishSchool;
  return school.stage.school.children.length;
}

test('the built fishing reads its models with their pictures', async () => {
  const opened = await browser.open('fishing', { built: true });
  await opened.whenLogged('PL_Launch');
  await tapInBuild(opened);
  await expect.poll(() => opened.frame.evaluate(swimmingFish)).toBeGreaterThan(0);
  await opened.shoot('built-fishing-pond');
  // A model whose picture can't be read comes without it, and the library logs an error.
  expect(opened.errors).toEqual([]);
});
