import { clear, colour, tone } from '#art/colours';
import { down } from '#art/paint';
import { gift } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, path, stroke } from '#art/shapes';
import { sign } from '#art/signs';
import { awning, honey, tomato } from '#games/restaurant/ui/kit.art';

/** A small china plate with something on it. */
const saucer = (draw: () => Shapes) =>
  picture(80, 80, () => {
    const plate = circle(0, 0, 34, down('#fffdf6', '#ffe7bd'), [honey[2], 3]);
    return circle(0, 4, 34, '#54290f') + plate + draw();
  });

const smiley = (): Shapes =>
  circle(0, 0, 22, down(tone.gold[0], tone.gold[1]), [tone.gold[2], 2.5]) +
  each([-8, 8], (x) => ellipse(x, -5, 2.4, 3.6, colour.ink) + circle(x * 1.7, 3, 3.5, colour.blush)) +
  path('M-8 4 H8 Q7 14 0 14 Q-7 14 -8 4Z', tomato[2], [colour.ink, 1.5]);

const shopFront = (): Shapes =>
  box(0, 5, 40, 34, 3, down(...honey), [honey[2], 2.5]) +
  box(-8, 11, 11, 20, 2, honey[2]) +
  box(9, 8, 12, 11, 2, tone.water[0], [honey[2], 2]) +
  at(0, -13, awning(50, 20, 5));

const photo = (): Shapes =>
  box(0, 0, 38, 32, 7, 'none', [colour.line, 3.5]) +
  circle(-8, -6, 3.5, colour.line) +
  stroke('M-15 12 L-4 2 L2 7 L9 -2 L17 7', colour.line, 3.5);

const board = (): Shapes =>
  box(0, 0, 40, 112, 0, down('#a8653a', '#8c4f2a', '#7a4222')) +
  box(0, -54, 40, 4, 0, '#54290f') +
  box(0, -51, 40, 2, 0, clear(honey[0], 0.6));

export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/input/img_bottom_bg': picture(32, 112, board, { slice: [8, 100, 8, 4] }),
  'restaurant/ui/input/img_field': picture(
    96,
    72,
    () => box(0, 0, 92, 66, 33, down('#fbe8c6', '#fffaf0', '#fffaf0'), ['#54290f', 3]),
    { slice: [38, 0, 38, 0] },
  ),
  'restaurant/ui/input/btn_image': picture(64, 64, photo),
  'restaurant/ui/input/btn_chat': saucer(smiley),
  'restaurant/ui/input/btn_gift': saucer(() => at(0, -1, gift(), 0.52)),
  'restaurant/ui/input/btn_hub': saucer(shopFront),
  'restaurant/ui/input/btn_speaker': saucer(() => sign('sound', tone.blue)),
  'restaurant/ui/input/btn_speaker_off': saucer(() => sign('soundOff', tomato)),
  'restaurant/ui/input/btn_voice': saucer(() => sign('mic', tone.teal)),
  'restaurant/ui/input/btn_voice_off': saucer(() => sign('micOff', tomato)),
};
