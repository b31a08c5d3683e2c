import type { HostStandIn, Manner } from '#apps/host/bridge/HostStandIn';
import type { Switch } from '#apps/host/bridge/messages';
import { type Person, people } from '#apps/host/server/people';
import { textOf } from '#framework/core/helpers/record';
import { element, get } from './element';

/** Fills the panel beside the phone: who plays, what can be brought about and, folded away, what can go wrong. */
export function fillSidePanel(host: HostStandIn, player: Person): void {
  get('#people').append(...people.map((person) => personLink(person, person === player)));

  const selects = new Map<string, HTMLSelectElement>();
  const addSwitches = (place: string, switches: Record<string, Switch>) => {
    for (const [name, options] of Object.entries(switches))
      selects.set(
        name,
        addSelect(place, name, Object.keys(options), async (option) => {
          await options[option]?.(host);
          await host.room.showSettings();
        }),
      );
  };
  // Another window may have worked them, or the game itself.
  host.room.onSettings = (settings) => {
    for (const [name, select] of selects) select.value = textOf(settings, name) || select.value;
  };
  addSwitches('#settings', host.switches);

  const kind = addSelect('#faults', 'Answer', host.answered, (type) => {
    manner.value = host.manners[type] ?? 'at once';
  });
  const manner = addSelect('#faults', 'comes', ['at once', 'late', 'never', 'twice'], (name) => {
    host.manners[kind.value] = name === 'at once' ? undefined : (name as Manner);
  });
  addSwitches('#faults', host.faults);

  for (const [heading, buttons] of Object.entries(host.actions)) {
    const row = element('div', { className: 'row' });
    for (const [name, act] of Object.entries(buttons)) addButton(row, name, () => act(host));
    get('#actions').append(element('h3', {}, heading), row);
  }
  for (const [name, message] of Object.entries(host.notices))
    addButton(get('#notices'), name, () => host.tell(message));
}

/** A link, so that it can be opened in a second window. */
function personLink({ member_id, nickname, avatar }: Person, isPlaying: boolean): HTMLElement {
  const query = new URLSearchParams(location.search);
  query.set('as', String(member_id));
  const face = element('img', { src: avatar, alt: '' });
  return element('a', { href: `?${query}`, ariaCurrent: String(isPlaying) }, face, nickname);
}

function addSelect(place: string, name: string, options: string[], choose: (option: string) => unknown) {
  const select = element('select', {}, ...options.map((option) => new Option(option)));
  select.onchange = () => choose(select.value);
  get(place).append(element('label', {}, name, select));
  return select;
}

function addButton(place: Element, name: string, onclick: () => unknown): void {
  place.append(element('button', { onclick }, name));
}
