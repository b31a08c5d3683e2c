import { unzlibSync } from 'fflate';
import {
  bytes,
  list,
  number,
  optional,
  PbRecord,
  part,
  type RecordOf,
  text,
} from '#framework/core/protobuf/PbRecord';

/** The kind of a shape that stands for all shapes of the frame before. */
const KEEP = 3;
/** How the name of a layer ends that isn't drawn itself, but limits what is seen of others. */
const MATTE = '.matte';
/** Phones can't show larger textures. */
const LONGEST_SIDE = 4096;
/** In bytes. A small file may unpack to more than a phone's memory. */
const LARGEST_UNPACKED = 64 * 2 ** 20;

const color = new PbRecord({ r: number(1), g: number(2), b: number(3), a: number(4) });

const matrix = new PbRecord({
  a: number(1),
  b: number(2),
  c: number(3),
  d: number(4),
  tx: number(5),
  ty: number(6),
});

const style = new PbRecord({
  fill: optional(1, color),
  stroke: optional(2, color),
  strokeWidth: number(3),
  lineCap: number(4),
  lineJoin: number(5),
  miterLimit: number(6),
  dash: number(7),
  gap: number(8),
  dashOffset: number(9),
});

const shape = new PbRecord({
  kind: number(1),
  outline: optional(2, new PbRecord({ d: text(1) })),
  rect: optional(
    3,
    new PbRecord({ x: number(1), y: number(2), width: number(3), height: number(4), radius: number(5) }),
  ),
  ellipse: optional(4, new PbRecord({ x: number(1), y: number(2), radiusX: number(3), radiusY: number(4) })),
  style: optional(10, style),
  transform: optional(11, matrix),
});

const frame = new PbRecord({
  alpha: number(1),
  size: part(2, new PbRecord({ width: number(3), height: number(4) })),
  transform: optional(3, matrix),
  clipPath: text(4),
  shapes: list(5, shape),
});

const file = new PbRecord({
  params: part(2, new PbRecord({ width: number(1), height: number(2), fps: number(3), frames: number(4) })),
  images: list(3, new PbRecord({ name: text(1), file: bytes(2) })),
  layers: list(4, new PbRecord({ image: text(1), frames: list(2, frame), matte: text(3) })),
});

export type MovieMatrix = RecordOf<typeof matrix>;
export type MovieColor = RecordOf<typeof color>;
export type MovieShape = RecordOf<typeof shape>;
export type MovieFrame = RecordOf<typeof frame>;

export interface MovieLayer {
  /** The name of its picture. */
  image: string;
  frames: MovieFrame[];
  /** The layer is seen only where this one is opaque. */
  matte?: MovieLayer;
}

export interface MovieFile extends Pick<RecordOf<typeof file>, 'params' | 'images'> {
  /** The lowest first. */
  layers: MovieLayer[];
}

/** Reads a file of SVGA 2, which is a packed Protocol Buffers message. Fails on anything else. */
export function readMovie(packed: Uint8Array): MovieFile {
  // What goes beyond the room is dropped.
  const unpacked = unzlibSync(packed, { out: new Uint8Array(LARGEST_UNPACKED + 1) });
  if (unpacked.length > LARGEST_UNPACKED) throw new Error('This SVGA movie is too large');
  const { params, images, layers } = file.read(unpacked);
  const { width, height, fps, frames } = params;
  if (!(width > 0 && height > 0 && fps > 0 && frames > 0)) throw new Error('This is no SVGA movie');
  if (Math.max(width, height) > LONGEST_SIDE) throw new Error('This SVGA movie is too large');
  for (const layer of layers) {
    let shapes: MovieShape[] = [];
    for (const frame of layer.frames) {
      if (frame.shapes[0]?.kind === KEEP) frame.shapes = shapes;
      shapes = frame.shapes;
    }
  }
  const mattes = new Map(
    layers
      .filter(({ image }) => image.endsWith(MATTE))
      .map(({ image, frames }) => [image, { image: image.slice(0, -MATTE.length), frames }]),
  );
  const shown = layers.filter(({ image }) => !mattes.has(image));
  return { params, images, layers: shown.map((layer) => ({ ...layer, matte: mattes.get(layer.matte) })) };
}
