import type { Choice } from '#apps/host/bridge/sheets/Sheets';
import { element } from './element';

export function choiceButton({ label, picture, note, isChosen, act }: Choice): HTMLButtonElement {
  return element(
    'button',
    { type: 'button', ariaLabel: label, className: isChosen ? 'chosen' : '', onclick: () => act() },
    picture && element('img', { src: picture, alt: '', draggable: false }),
    element('span', {}, label),
    note && element('small', {}, note),
  );
}
