import { deflateSync } from 'node:zlib';
import protobuf from 'protobufjs';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { people } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { browserForAll } from '#apps/host/testing/browserHooks';

const browser = browserForAll();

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
  expect(await frame.evaluate(brokenFile)).toMatch(/invalid zlib data/);
});

/** All that a movie can show. */
const MovieFile = protobuf
  .parse(`syntax = "proto3";
    message Movie { Params params = 2; map<string, bytes> images = 3; repeated Layer layers = 4; }
    message Params { float width = 1; float height = 2; int32 fps = 3; int32 frames = 4; }
    message Layer { string image = 1; repeated Frame frames = 2; string matte = 3; }
    message Frame { float alpha = 1; Layout layout = 2; Matrix transform = 3; string clip = 4; repeated Shape shapes = 5; }
    message Layout { float width = 3; float height = 4; }
    message Matrix { float a = 1; float b = 2; float c = 3; float d = 4; float tx = 5; float ty = 6; }
    message Shape { int32 kind = 1; Path path = 2; Rect rect = 3; Ellipse ellipse = 4; Style style = 10; Matrix transform = 11; }
    message Path { string d = 1; }
    message Rect { float x = 1; float y = 2; float width = 3; float height = 4; float radius = 5; }
    message Ellipse { float x = 1; float y = 2; float radiusX = 3; float radiusY = 4; }
    message Style { Color fill = 1; Color stroke = 2; float strokeWidth = 3; float dash = 7; float gap = 8; }
    message Color { float r = 1; float g = 2; float b = 3; float a = 4; }`)
  .root.lookupType('Movie');

const RED = { r: 1, a: 1 };
const PATH = 0;
const RECT = 1;
const ELLIPSE = 2;
const AS_BEFORE = 3;

const faintGreen = { r: 0, g: 255, b: 0, alpha: 0.5 };
const faintPicture = sharp({ create: { width: 4, height: 4, channels: 4, background: faintGreen } }).png();

const sampleMovie = {
  params: { width: 40, height: 40, fps: 20, frames: 2 },
  layers: [
    { image: 'faint', layout: { width: 4, height: 4 }, transform: { a: 1, d: 1, tx: 30, ty: 10 } },
    {
      image: 'window.matte',
      shapes: [10, 17].map((x) => ({
        kind: RECT,
        rect: { x, y: 10, width: 3, height: 10 },
        style: { fill: { b: 1, a: 1 } },
      })),
    },
    {
      matte: 'window.matte',
      shapes: [{ kind: RECT, rect: { x: 10, y: 10, width: 10, height: 10 }, style: { fill: RED } }],
    },
    { shapes: [{ kind: RECT, rect: { width: 10, height: 10, radius: 5 }, style: { fill: RED } }] },
    {
      shapes: [
        {
          kind: ELLIPSE,
          ellipse: { x: 25, y: 5, radiusX: 5, radiusY: 5 },
          style: { fill: { b: 1, a: 0.5 } },
        },
      ],
    },
    {
      transform: { a: 1, d: 1, ty: 20 },
      shapes: [
        { kind: PATH, path: { d: 'M0 0 H10 V10 H0 Z' }, style: { fill: RED }, transform: { a: 2, d: 1 } },
      ],
    },
    {
      clip: 'M30 20 H35 V30 H30 Z',
      shapes: [{ kind: RECT, rect: { x: 30, y: 20, width: 10, height: 10 }, style: { fill: RED } }],
    },
    {
      shapes: [
        {
          kind: PATH,
          path: { d: 'M0 35 L40 35' },
          style: { stroke: RED, strokeWidth: 4, dash: 10, gap: 10 },
        },
      ],
    },
  ].map(({ image, matte, ...frame }: { image?: string; matte?: string; shapes?: object[] }) => ({
    image,
    matte,
    frames: [frame.shapes, [{ kind: AS_BEFORE }]].map((shapes) => ({ alpha: 1, ...frame, shapes })),
  })),
};

test('pictures and shapes are drawn with their styles, clips, mattes and matrices, also where a frame keeps those before it', async () => {
  const { frame } = await browser.open('mining');
  const movie = { ...sampleMovie, images: { faint: await faintPicture.toBuffer() } };
  const base64 = deflateSync(MovieFile.encode(MovieFile.fromObject(movie)).finish()).toString('base64');
  const seen: number[][] =
    await frame.evaluate(`import('/framework/ui/svga/SvgaLiteRuntime.ts').then(async (svga) => {
      const { canvas, player } = await svga.playSvga('${base64}', 40);
      while (player.currentFrame !== 1) await new Promise((go) => requestAnimationFrame(go));
      const points = [[5, 5], [0, 0], [25, 5], [15, 25], [25, 25], [32, 25], [37, 25], [5, 35], [15, 35], [11, 15], [15, 15], [18, 15], [32, 12]];
      return points.map(([x, y]) => [...canvas.getContext('2d').getImageData(x, y, 1, 1).data]);
    })`);
  const [red, none] = [
    [255, 0, 0, 255],
    [0, 0, 0, 0],
  ];
  expect(seen).toEqual([
    red,
    none,
    [0, 0, 255, 128],
    red,
    none,
    red,
    none,
    red,
    none,
    red,
    none,
    red,
    [0, 255, 0, 128],
  ]);
});
