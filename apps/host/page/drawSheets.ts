import type { HostFacts } from '#apps/host/bridge/messages';
import type { Group, Sheet } from '#apps/host/bridge/sheets/Sheets';
import { LONGEST_LINE } from '#apps/host/server/room/chatThings';
import { choiceButton } from './choiceButton';
import { element, get } from './element';

/** A toast stays long enough to be read. */
const toastMs = (text: string) => Math.max(2200, 300 * text.length);

/** Keeps the host's sheet and its toasts drawn over the game, inside the phone. */
export function drawSheets({ sheets, room }: HostFacts, coverPicture: string): void {
  const layer = get('#sheets');
  const dismiss = () => sheets.shown?.isCover || sheets.close();
  ignoreGhostClicks(layer);
  layer.onclick = ({ target }) => void (target === layer && dismiss());
  addEventListener('keydown', ({ key }) => key === 'Escape' && dismiss());

  sheets.onChange = () => {
    const sheet = sheets.shown;
    layer.hidden = !sheet;
    layer.classList.toggle('covering', sheet?.isCover === true);
    if (!sheet) return layer.replaceChildren();
    const view = element(
      'section',
      { role: 'dialog', ariaLabel: sheet.title },
      sheet.isCover && element('img', { className: 'poster', src: coverPicture, alt: '' }),
      sheet.face && element('img', { className: 'portrait', src: sheet.face, alt: '' }),
      element('h2', {}, sheet.title),
      !sheet.isCover && element('button', { className: 'close', ariaLabel: '关闭', onclick: dismiss }),
      sheet.text && element('p', {}, sheet.text),
      sheet.field && fieldView(sheet.field),
      ...sheet.groups.flatMap(groupView),
    );
    layer.replaceChildren(view);
    const input = view.querySelector('input');
    if (!input) return;
    input.focus({ preventScroll: true });
    input.setSelectionRange(input.value.length, input.value.length);
    room.reportKeyboard(view.offsetHeight, layer.offsetHeight);
  };

  const toast = get('#toast');
  let hiding: ReturnType<typeof setTimeout> | undefined;
  sheets.onToast = (text) => {
    toast.textContent = text;
    clearTimeout(hiding);
    hiding = setTimeout(() => toast.replaceChildren(), toastMs(text));
  };
}

/** The tap that made the game ask for a sheet ends in a click, which would land on that sheet. */
function ignoreGhostClicks(layer: HTMLElement): void {
  let isPressed = false;
  layer.addEventListener('pointerdown', () => {
    isPressed = true;
  });
  const onClick = (event: MouseEvent) => {
    // A click by the keyboard has no count.
    if (!isPressed && event.detail > 0) {
      event.stopImmediatePropagation();
      event.preventDefault();
    }
    isPressed = false;
  };
  layer.addEventListener('click', onClick, { capture: true });
  // The field keeps the focus, and a phone's keyboard stays up.
  layer.addEventListener('mousedown', (event) => {
    if (!(event.target instanceof HTMLInputElement)) event.preventDefault();
  });
}

function fieldView(field: NonNullable<Sheet['field']>): HTMLElement {
  const input = element('input', {
    value: field.text,
    placeholder: '说点什么…',
    maxLength: LONGEST_LINE,
    enterKeyHint: 'send',
    oninput: () => {
      field.text = input.value;
    },
  });
  const onsubmit = (event: Event) => {
    event.preventDefault();
    field.send(input.value);
  };
  const quote = field.quote && element('blockquote', {}, field.quote);
  return element('form', { onsubmit }, quote, input, element('button', { className: 'send' }, '发送'));
}

function groupView({ look, heading, choices }: Group): HTMLElement[] {
  if (choices.length === 0) return [];
  const view = element('div', { className: look }, ...choices.map(choiceButton));
  return heading ? [element('h3', {}, heading), view] : [view];
}
