import { Resvg } from '@resvg/resvg-js';
import { zipSync } from 'fflate';
import sharp from 'sharp';
import { svg } from '#art/paint';
import type { VideoRecipe } from '#art/video';
import type { RealFile } from './readResources';

const FPS = 25;

/** A video as a WebM file. It needs no video encoder: a lossy WebP picture is a VP8 key frame. */
export async function videoFile(recipe: VideoRecipe): Promise<Omit<RealFile, 'file'>> {
  const { width, height, seconds, stacked, zipped } = recipe;
  const count = Math.round(seconds * FPS);
  const frames = await Promise.all(Array.from({ length: count }, (_, i) => keyFrame(recipe, i / count)));
  const content = stacked ? webm(frames, width, height * 2) : webm(frames, width * 2, height);
  if (!zipped) return { type: '.webm', content };
  // The players look for ".mp4" in an archive, and the browser goes by the bytes. A fixed date keeps the file's name.
  return {
    type: '.zip',
    content: Buffer.from(zipSync({ 'video.mp4': content }, { mtime: '2000-01-01T00:00' })),
  };
}

async function keyFrame({ width, height, draw, stacked }: VideoRecipe, share: number): Promise<Buffer> {
  const markup = svg(width, height, { x: -width / 2, y: -height / 2, width, height }, draw(share));
  const png = new Resvg(markup, { font: { loadSystemFonts: false } }).render().asPng();
  const halves = [
    await sharp(png).extractChannel('alpha').toBuffer(),
    await sharp(png).removeAlpha().toBuffer(),
  ];
  const webp = await sharp(halves, { join: { across: stacked ? 1 : 2 } })
    .removeAlpha()
    .webp({ quality: 90 })
    .toBuffer();
  const chunk = webp.indexOf('VP8 ');
  return webp.subarray(chunk + 8, chunk + 8 + webp.readUInt32LE(chunk + 4));
}

function webm(frames: Buffer[], width: number, height: number): Buffer {
  const milliseconds = (frame: number) => (frame * 1000) / FPS;
  const duration = Buffer.alloc(4);
  duration.writeFloatBE(milliseconds(frames.length));
  // Track 1, at its cluster's time, a key frame.
  const blockHead = Buffer.from([0x81, 0, 0, 0x80]);
  return Buffer.concat([
    element('Header', element('DocType', 'webm')),
    element(
      'Segment',
      element('Info', element('TimestampScale', 1e6), element('Duration', duration)),
      element(
        'Tracks',
        element(
          'TrackEntry',
          element('TrackNumber', 1),
          element('TrackType', 1),
          element('CodecID', 'V_VP8'),
          element('Video', element('PixelWidth', width), element('PixelHeight', height)),
        ),
      ),
      ...frames.map((frame, i) =>
        element('Cluster', element('Timestamp', milliseconds(i)), element('SimpleBlock', blockHead, frame)),
      ),
    ),
  ]);
}

const IDS = {
  ...{ Header: '1a45dfa3', DocType: '4282', Segment: '18538067' },
  ...{ Info: '1549a966', TimestampScale: '2ad7b1', Duration: '4489' },
  ...{ Tracks: '1654ae6b', TrackEntry: 'ae', TrackNumber: 'd7', TrackType: '83', CodecID: '86' },
  ...{ Video: 'e0', PixelWidth: 'b0', PixelHeight: 'ba' },
  ...{ Cluster: '1f43b675', Timestamp: 'e7', SimpleBlock: 'a3' },
};

/** An EBML element: its id, its length in four bytes, its content. */
function element(name: keyof typeof IDS, ...parts: (Buffer | string | number)[]): Buffer {
  const content = Buffer.concat(
    parts.map((part) => (typeof part === 'number' ? uint32(part) : Buffer.from(part))),
  );
  return Buffer.concat([Buffer.from(IDS[name], 'hex'), uint32(0x10000000 + content.length), content]);
}

function uint32(value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32BE(value);
  return bytes;
}
