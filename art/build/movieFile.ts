import { deflateSync } from 'node:zlib';
import { Resvg } from '@resvg/resvg-js';
import protobuf from 'protobufjs';
import type { MovieRecipe, Pose } from '#art/movie';
import { svg } from '#art/paint';
import type { PictureRecipe } from '#art/recipes';

const FPS = 20;

const MovieFile = protobuf
  .parse(`syntax = "proto3";
    message Movie { string version = 1; Params params = 2; map<string, bytes> images = 3; repeated Layer layers = 4; }
    message Params { float width = 1; float height = 2; int32 fps = 3; int32 frames = 4; }
    message Layer { string part = 1; repeated Frame frames = 2; }
    message Frame { float alpha = 1; Layout layout = 2; Matrix transform = 3; }
    message Layout { float x = 1; float y = 2; float width = 3; float height = 4; }
    message Matrix { float a = 1; float b = 2; float c = 3; float d = 4; float tx = 5; float ty = 6; }`)
  .root.lookupType('Movie');

/** A movie as a file of SVGA 2: a Protocol Buffers message, packed with zlib. */
export function movieFile({ size, seconds, parts, layers }: MovieRecipe): Buffer {
  const frames = Math.round(seconds * FPS);
  const message = {
    version: '2.0',
    params: { width: size, height: size, fps: FPS, frames },
    images: Object.fromEntries(Object.entries(parts).map(([name, part]) => [name, pngOf(part)])),
    layers: layers.map(({ part, pose }) => {
      const picture = parts[part];
      if (!picture) throw new Error(`The movie has no part "${part}"`);
      const poses = Array.from({ length: frames }, (_, frame) => pose?.(frame / frames) ?? {});
      return { part, frames: poses.map((at) => frameOf(at, picture, size)) };
    }),
  };
  return deflateSync(MovieFile.encode(message).finish());
}

function pngOf({ width, height, draw }: PictureRecipe): Buffer {
  const markup = svg(width, height, { x: -width / 2, y: -height / 2, width, height }, draw());
  return new Resvg(markup, { font: { loadSystemFonts: false } }).render().asPng();
}

/** The file's matrices count from the upper left corners of picture and movie. */
function frameOf(pose: Pose, { width, height }: PictureRecipe, size: number) {
  const { x = 0, y = 0, scale = 1, turn = 0, opacity = 1 } = pose;
  const radians = (turn * Math.PI) / 180;
  const [a, b] = [scale * Math.cos(radians), scale * Math.sin(radians)];
  const tx = size / 2 + x - (a * width - b * height) / 2;
  const ty = size / 2 + y - (b * width + a * height) / 2;
  return { alpha: opacity, layout: { width, height }, transform: { a, b, c: -b, d: a, tx, ty } };
}
