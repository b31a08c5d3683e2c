import type { Batch, Batcher, Matrix, ViewContainer } from 'pixi.js';
import { Texture } from 'pixi.js';
import type { Mesh, Shape, Tint } from './Shape';

const WHITE: Tint = { bgr: 0xffffff, opacity: 1 };

/** A shape as the drawing library's batch takes it. It keeps its place there while its size stays the same. */
export class Piece {
  readonly batcherName = 'default';
  readonly topology = 'triangle-list';
  readonly attributeOffset = 0;
  readonly indexOffset = 0;
  readonly transform: Matrix;
  readonly bounds = { minX: 0, minY: 0, maxX: 0, maxY: 0 };
  texture = Texture.EMPTY;
  packAsQuad = true;
  attributeSize = 4;
  indexSize = 6;
  positions: Mesh['positions'] = [];
  uvs: Mesh['uvs'] = [];
  indices: Mesh['indices'] = [];
  roundPixels: 0 | 1 = 0;

  // Filled in by the batch.
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher!: Batcher;
  _batch!: Batch;

  readonly #view: ViewContainer;
  #tint = WHITE;
  #blend: Shape['blend'];

  constructor(view: ViewContainer) {
    this.#view = view;
    this.transform = view.groupTransform;
  }

  get blendMode() {
    return this.#blend ?? this.#view.groupBlendMode;
  }

  get color(): number {
    return this.#tint.bgr + ((this.#tint.opacity * this.#view.groupAlpha * 255) << 24);
  }

  /** Takes over a shape. Says whether it fits where the last one stands in the batch. */
  show({ texture, form, tint = WHITE, blend }: Shape): boolean {
    const [attributeSize, indexSize, lastBlend] = [this.attributeSize, this.indexSize, this.#blend];
    this.texture = texture;
    this.#tint = tint;
    this.#blend = blend;
    this.packAsQuad = 'width' in form;
    if ('width' in form) {
      this.attributeSize = 4;
      this.indexSize = 6;
      // The stage is flipped, so the top of the texture belongs to the larger y.
      this.bounds.minX = form.x;
      this.bounds.maxX = form.x + form.width;
      this.bounds.minY = form.y + form.height;
      this.bounds.maxY = form.y;
    } else {
      this.positions = form.positions;
      this.uvs = form.uvs;
      this.indices = form.indices;
      this.attributeSize = form.positions.length / 2;
      this.indexSize = form.indices.length;
    }
    return attributeSize === this.attributeSize && indexSize === this.indexSize && blend === lastBlend;
  }
}
