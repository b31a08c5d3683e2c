import { titles } from '#apps/host/titles';
import { element } from './element';

/** How to play a game's first round. */
export const stepList = (game: string): HTMLElement =>
  element(
    'ol',
    { className: 'steps' },
    ...(titles[game]?.steps ?? []).map((step) => element('li', {}, step)),
  );
