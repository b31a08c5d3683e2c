import type { Traffic } from '#apps/host/bridge/HostStandIn';
import { get } from './element';

const list = get<HTMLOListElement>('#traffic');
const filter = get<HTMLInputElement>('#filter');
const isWanted = (text: string) => text.toLowerCase().includes(filter.value.toLowerCase());
const SHOWN_LINES = 500;

export function showTraffic({ at, from, channel = '', type, data, unknown }: Traffic): void {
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

filter.oninput = () => {
  for (const line of list.children as Iterable<HTMLElement>) line.hidden = !isWanted(line.textContent ?? '');
};
get('#messages').ontoggle = () => {
  list.scrollTop = list.scrollHeight;
};
