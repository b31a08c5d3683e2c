/*
 * Maps picture names to recipes for the top bar's cards and icons, the input controls and the chat
 * handles. Cards, round buttons and handles share GLASS and RIM, so a change to either alters them
 * together; the input field takes the rim but has its own, denser tint. Coordinates start from a
 * picture's middle.
 */
import { clear, colour, tone } from '#art/colours';
import { down } from '#art/paint';
import { clock, coin, coins, gift } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, stroke } from '#art/shapes';
import { type SignName, sign } from '#art/signs';

const GLASS = clear('#1e1440', 0.68);
const RIM = [clear(colour.white, 0.28), 2] as const;

/**
 * The box is inset by 2 at the sides and 5 above and below: a card of 180 by 88 holds one of 176
 * by 78.
 */
const glassCard = (w: number, h: number) => picture(w, h, () => box(0, 0, w - 4, h - 10, 24, GLASS, RIM));
const glassButton = (draw: () => Shapes) => picture(72, 72, () => circle(0, 0, 34, GLASS, RIM) + draw());

const smiley = (): Shapes =>
  circle(0, 0, 21, down(tone.gold[0], tone.gold[1]), [tone.gold[2], 2.5]) +
  each([-7.5, 7.5], (x) => ellipse(x, -4, 2.4, 3.6, colour.ink) + circle(x * 1.7, 4, 3.5, colour.blush)) +
  stroke('M-7 6 Q0 14 7 6', colour.ink, 2.6);

/** A tab that sticks out of the screen's left edge, with a speech bubble and the way that the chat will go. */
const chatHandle = (arrow: SignName) =>
  picture(96, 72, () => {
    // The tab runs from -78 to 46 in a picture that spans -48 to 48, so its left end is cut off
    // flat.
    const tab = box(-16, 0, 124, 56, 28, GLASS, RIM);
    return tab + at(-18, 1, sign('chat', tone.night), 0.78) + at(20, 0, sign(arrow, tone.night), 0.56);
  });

/**
 * The input field's slice of 38 at either end covers its margin of 2 and corner radius of 34, so
 * widening it leaves the corners round.
 */
export const pictures: Record<string, PictureRecipe> = {
  'mining/ui/room/topbar/topbar_timer_bg': glassCard(180, 88),
  'mining/ui/room/topbar/topbar_timer_clock': picture(52, 52, () => at(0, 0, clock(), 0.48)),
  'mining/ui/room/topbar/topbar_coin_bg': glassCard(200, 96),
  'mining/ui/room/topbar/topbar_mining_points': picture(64, 64, () => at(0, 0, coins(), 0.6)),
  'mining/room/input/field': picture(96, 72, () => box(0, 0, 92, 68, 34, clear('#1e1440', 0.84), RIM), {
    slice: [38, 0, 38, 0],
  }),
  'mining/room/input/btn_emoji': glassButton(smiley),
  'mining/room/input/btn_gift': glassButton(() => at(0, -1, gift(), 0.5)),
  'mining/room/input/btn_voice': glassButton(() => sign('mic', tone.teal)),
  'mining/room/input/btn_voice_off': glassButton(() => sign('micOff', tone.red)),
  'mining/room/chat/chat_arrow_left': chatHandle('left'),
  'mining/room/chat/chat_arrow_right': chatHandle('right'),
  'mining/room/chat/chat_reward_mining': picture(52, 52, () => at(0, 0, coin(), 0.52)),
};
