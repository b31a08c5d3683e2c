import { Component } from '#engine/scene/Component';
import { lettersOf } from '#engine/text/letters';
import { build, type NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { Sprite } from '#engine/view/Sprite';
import { withOssImageFill } from '#framework/core/helpers/webAddress';
import { setPicture } from './setPicture';

const COLOURS = ['#f58bb2', '#f2a541', '#62b56b', '#4fa9e0', '#8f7be0', '#e0735c'];

/**
 * A member's picture in a circle as large as its node: `node.ensure(RoundAvatar).show(avatarUrl, nickname)`. Until
 * the picture is there, and when there is none, it shows the name's first letter, or a face when no name is given.
 */
export class RoundAvatar extends Component {
  face = 'common/avatar_1';
  /** Empty for no ring. */
  ring = 'common/avatar_ring';

  #size = 0;
  #image: Sprite | null = null;
  #disc: Sprite | null = null;
  #letter: Label | null = null;

  async show(address: string, name = ''): Promise<void> {
    if (!this.#image) this.#build();
    const letter = lettersOf(name.trim())[0] ?? '';
    this.#letter?.set({ text: letter });
    this.#disc?.set({ color: colourOf(letter) });
    this.#showLetter(letter !== '');
    // Twice the size stays sharp on any phone.
    const pixels = Math.max(60, Math.ceil(2 * this.#size));
    const isShown = await setPicture(this.#image, withOssImageFill(address, `w_${pixels}`, `h_${pixels}`), {
      meanwhile: letter ? null : this.face,
      cover: [this.#size, this.#size],
    });
    if (isShown) this.#showLetter(false);
  }

  #showLetter(isShown: boolean): void {
    if (this.#disc?.isValid) this.#disc.node.active = isShown;
  }

  #build(): void {
    const { box, width, height } = this.node;
    this.#size = Math.min(width, height);
    const portrait = build(portraitSpec(this.#size, this.ring));
    portrait.setPosition(box.x + width / 2, box.y + height / 2);
    this.node.addChild(portrait);
    this.#image = portrait.child('Clip/Image')?.getComponent(Sprite) ?? null;
    this.#disc = portrait.child('Initial')?.getComponent(Sprite) ?? null;
    this.#letter = portrait.child('Initial/Letter')?.getComponent(Label) ?? null;
  }
}

function portraitSpec(size: number, ring: string): NodeSpec {
  const fill = { size: [size, size] } as const;
  // The ring's picture is 136 wide for a portrait of 120, and its shadow hangs below.
  const around: NodeSpec = {
    name: 'Ring',
    y: -size / 120,
    size: [(size * 136) / 120, (size * 136) / 120],
    sprite: ring,
  };
  return {
    name: 'Portrait',
    ...fill,
    children: [
      {
        name: 'Initial',
        ...fill,
        sprite: 'common/disc',
        children: [{ name: 'Letter', label: { fontSize: size * 0.46, bold: true } }],
      },
      // A picture that is alone behind its mask costs no more than one without a mask.
      {
        name: 'Clip',
        ...fill,
        mask: { shape: 'ellipse' },
        children: [{ name: 'Image', ...fill, sprite: { frame: null } }],
      },
      ...(ring ? [around] : []),
    ],
  };
}

/** The same for the same letter, wherever it stands. */
function colourOf(letter: string): string {
  return COLOURS[(letter.codePointAt(0) ?? 0) % COLOURS.length] as string;
}
