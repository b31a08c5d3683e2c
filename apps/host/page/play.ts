import { HostStandIn, type Manner, type Traffic } from '#apps/host/bridge/HostStandIn';
import { type GamePage, offerHost } from '#apps/host/bridge/offerHost';
import { findPerson, people } from '#apps/host/server/people';
import { cardPicture, titles } from '#apps/host/titles';
import { EWebGameState } from '#framework/bridge/messages';
import { textOf } from '#framework/core/helpers/record';
import { playSounds } from './playSounds';

declare global {
  interface Window {
    /** Called by the game's page before its modules load. */
    offerHost?: (page: GamePage) => void;
  }
}

const get = <E extends Element>(selector: string) => document.querySelector<E>(selector) as E;
const game = location.pathname.split('/')[2] ?? '';
const query = new URLSearchParams(location.search);
const player = findPerson(query.get('as')) ?? people[0]!;

const host = new HostStandIn({
  game,
  baseUrl: location.origin,
  login: { id: player.uid, code: player.code },
  fetch: (url, init) => fetch(url, init),
});
window.offerHost = (page) => offerHost(host, page);
new EventSource(`/host/pushes?id=${player.uid}`).onmessage = ({ data }) => host.push(JSON.parse(data));

document.title = titles[game]?.name ?? game;
get('h1').textContent = document.title;
document.body.classList.toggle('alone', query.has('alone'));
const frame = get<HTMLIFrameElement>('#game');
const cover = get<HTMLElement>('#cover');
get<HTMLImageElement>('#cover img').src = cardPicture(game);

/** Covers the game with a word on how its start goes, or uncovers it. */
function showStatus(status: string): void {
  cover.hidden = status === '';
  get('#cover p').textContent = status;
}

const openGame = () => {
  showStatus('Loading …');
  frame.src = `/${query.has('built') ? 'dist' : 'apps'}/${game}/index.html`;
};
host.restart = openGame;
get<HTMLButtonElement>('#restart').onclick = openGame;
openGame();

/** Adds a named choice to the settings. */
function choice(name: string, options: Record<string, () => unknown>, chosen = 0): HTMLSelectElement {
  const select = document.createElement('select');
  select.append(
    ...Object.keys(options).map((option, i) => new Option(option, option, i === chosen, i === chosen)),
  );
  select.onchange = () => options[select.value]?.();
  const label = document.createElement('label');
  label.append(name, select);
  get('#settings').append(label);
  return select;
}

choice(
  'Play as',
  Object.fromEntries(
    people.map((person) => [
      person.nickname,
      () => {
        query.set('as', String(person.member_id));
        location.search = String(query);
      },
    ]),
  ),
  people.indexOf(player),
);
for (const [name, options] of Object.entries(host.switches))
  choice(
    name,
    Object.fromEntries(Object.entries(options).map(([option, choose]) => [option, () => choose(host)])),
  );

const setManner = () => {
  host.manners[kind.value] = manner.value === 'at once' ? undefined : (manner.value as Manner);
};
const showManner = () => {
  manner.value = host.manners[kind.value] ?? 'at once';
};
const kind = choice('Answer', Object.fromEntries(host.answered.map((type) => [type, showManner])));
const manner = choice(
  'comes',
  Object.fromEntries(['at once', 'late', 'never', 'twice'].map((name) => [name, setManner])),
);

for (const [name, message] of Object.entries(host.notices)) {
  const button = document.createElement('button');
  button.textContent = name;
  button.onclick = () => host.tell(message);
  get('#notices').append(button);
}

const list = get<HTMLOListElement>('#traffic');
const filter = get<HTMLInputElement>('#filter');
const isWanted = (text: string) => text.toLowerCase().includes(filter.value.toLowerCase());
const SHOWN_LINES = 500;

function showTraffic({ at, from, channel = '', type, data, unknown }: Traffic): void {
  const line = document.createElement('li');
  line.className = unknown ? 'unknown' : from;
  const time = new Date(at).toTimeString().slice(0, 8);
  const words = [time, from === 'game' ? '→' : '←', channel, type, JSON.stringify(data)];
  line.textContent = words.filter(Boolean).join(' ');
  line.hidden = !isWanted(line.textContent);
  const wasAtEnd = list.scrollTop + list.clientHeight > list.scrollHeight - 30;
  list.append(line);
  if (list.childElementCount > SHOWN_LINES) list.firstElementChild?.remove();
  if (wasAtEnd) list.scrollTop = list.scrollHeight;
}

host.onTraffic = (entry) => {
  showTraffic(entry);
  playSounds(entry, frame.src);
  if (entry.type === EWebGameState.GAMELAUNCH) showStatus('');
  if (entry.type === EWebGameState.LOADERROR)
    showStatus(`The game could not start. ${textOf(entry.data, 'error')}`);
};
filter.oninput = () => {
  for (const line of list.children as Iterable<HTMLElement>) line.hidden = !isWanted(line.textContent ?? '');
};
