import { seeSoon, testSilentFiles } from '#apps/host/testing/silentFiles';
import { pageStorage } from '#framework/core/pageStorage';
import { GUIDE_DONE_KEY, wish } from './inTheKitchen';
import { profile } from './profile';

/** What a newcomer taps from the entry to the first station, each with what has to show soon after. */
const WAY_TO_THE_STATION = [
  ...Array.from({ length: 4 }, () => ['ClickArea', 'ClickArea'] as const),
  ['ClickArea', '去领订单'],
  ['去领订单', '知道了'],
  ['知道了', 'BtnClaim'],
  ['OrderCard', 'SelectBorder'],
  ['BtnClaim', 'Plates'],
] as const;

const TOOLS = ['Plates', 'Seasoning', 'RareFish'];

/** What the card of each event is answered with, and how far a finger draws it. */
const EVENTS = [
  ['flip', 'Banner', 0],
  ['oil', 'Banner', 0],
  ['fire_down', 'Knob', -200],
] as const;

testSilentFiles(
  profile,
  async (playing) => {
    const { game } = playing;
    const step = async (tap: string, shows: string) => {
      await playing.tap(tap, 0.1);
      await seeSoon(playing, shows);
    };
    await seeSoon(playing, 'ClickArea');
    for (const [tap, shows] of WAY_TO_THE_STATION) await step(tap, shows);
    for (const tool of TOOLS) {
      await step(tool, 'BtnAdd');
      await step('BtnAdd', tool);
      await game.play(2);
    }
    for (const [kind, part, draw] of EVENTS) {
      await wish(playing, 'event', { kind });
      await seeSoon(playing, part);
      const { x, y } = playing.node(part).toWorld();
      await game.drag({ x, y }, { x: x + draw, y });
      await game.play(2);
    }
    await wish(playing, 'finish', { ending: 'premium' });
    await seeSoon(playing, 'BtnCta');
    await game.play(0.5);
    await step('BtnCta', 'OrderDeliverResultPopup');
    await step('BtnCta', 'BtnOrder');
  },
  { before: () => pageStorage().removeItem(GUIDE_DONE_KEY) },
);
