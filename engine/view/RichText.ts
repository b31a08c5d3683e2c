import type { TouchEvent } from '#engine/input/TouchEvent';
import { Game } from '#engine/scene/Game';
import { contains, type Point, type Rect } from '#engine/scene/geometry';
import { Node } from '#engine/scene/Node';
import { cornerOf } from '#engine/text/cornerOf';
import { layoutText } from '#engine/text/layoutText';
import type { TextBlock } from '#engine/text/TextBlock';
import type { TextRun } from '#engine/text/TextRun';
import { textValues } from '#engine/text/TextStyle';
import { Sprite } from './Sprite';
import { viewWith } from './View';

export const richTextValues = {
  ...textValues,
  runs: [] as readonly TextRun[],
  /** Where lines break, and then also the node's width; 0 for lines as long as they like. */
  maxWidth: 0,
};

/** Where a run stands in the node, or the part of it that is on one line. */
export interface RunBox extends Rect {
  run: TextRun;
  /** The node that shows the run's picture. */
  picture: Node | null;
}

/**
 * Text in several looks, with pictures between the words. Its node's size is right as soon as the runs are set.
 * A tap on a run with a `tap` name is told to the node's listeners as "text-tap".
 */
export class RichText extends viewWith(richTextValues) {
  /** The text as it is laid out. */
  block: TextBlock = layoutText([], textValues);

  /** The nodes of its pictures by the number of their piece. */
  readonly #pictures = new Map<number, Node>();
  #watching: (() => void)[] = [];

  /** The top left of the block in the node. */
  get corner(): Point {
    return cornerOf(this.block, this.node.box, this.values);
  }

  /** What it reads, without looks and pictures. */
  get text(): string {
    return this.runs.map((run) => ('text' in run ? run.text : '')).join('');
  }

  /** Where the runs stand in the node, line by line. */
  get boxes(): RunBox[] {
    const { x, y } = this.corner;
    return this.block.pieces.map((piece, i) => ({
      run: this.runs[piece.run] as TextRun,
      picture: this.#pictures.get(i) ?? null,
      x: x + piece.x,
      y: y - piece.y - piece.height,
      width: piece.width,
      height: piece.height,
    }));
  }

  protected override arrange(): void {
    const { runs, maxWidth, node } = this;
    for (const stop of this.#watching.splice(0)) stop();
    this.block = layoutText(runs, this.values, maxWidth || undefined);
    node.setSize(maxWidth || this.block.width, this.block.height);
    this.#showPictures();
    if (this.#pictures.size > 0) this.#watching.push(this.listen(node, 'resized', this.#placePictures));
    if (runs.some(({ tap }) => tap !== undefined))
      this.#watching.push(this.listen(node, 'touch-end', this.#release));
  }

  #showPictures(): void {
    for (const picture of this.#pictures.values()) picture.destroy();
    this.#pictures.clear();
    for (const [i, { run: index }] of this.block.pieces.entries()) {
      const run = this.runs[index];
      if (!run || 'text' in run) continue;
      const picture = this.node.addChild(new Node('Picture'));
      picture.setSize(run.width, run.height);
      const frame = typeof run.picture === 'string' ? Game.running.assets.frame(run.picture) : run.picture;
      picture.addComponent(Sprite, { frame });
      this.#pictures.set(i, picture);
    }
    this.#placePictures();
  }

  #placePictures(): void {
    for (const { picture, x, y, width, height } of this.boxes)
      picture?.setPosition(x + width / 2, y + height / 2);
  }

  #release(touch: TouchEvent): void {
    const name = this.#tapAt(touch.x, touch.y);
    if (name === undefined || name !== this.#tapAt(touch.startX, touch.startY)) return;
    // Whatever else was pressed, such as a button around the text, is let go.
    touch.giveTo(Game.running.root);
    this.node.emit('text-tap', name);
  }

  #tapAt(worldX: number, worldY: number): string | undefined {
    const { x, y } = this.node.toLocal(worldX, worldY);
    return this.boxes.find((box) => contains(box, x, y))?.run.tap;
  }
}
