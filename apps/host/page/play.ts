import { HostStandIn } from '#apps/host/bridge/HostStandIn';
import { type GamePage, offerHost } from '#apps/host/bridge/offerHost';
import { findPerson, people } from '#apps/host/server/people';
import { cardPicture, titles } from '#apps/host/titles';
import { EWebGameState } from '#framework/bridge/messages';
import { textOf } from '#framework/core/helpers/record';
import { drawSeatBar } from './drawSeatBar';
import { drawSheets } from './drawSheets';
import { get } from './element';
import { playSounds } from './playSounds';
import { showTraffic } from './showTraffic';
import { fillSidePanel } from './sidePanel';
import { stepList } from './stepList';

declare global {
  interface Window {
    /** Called by the game's page before its modules load. */
    offerHost?: (page: GamePage) => void;
  }
}

/** A start that takes longer is explained. */
const SLOW_START_MS = 5000;

const game = location.pathname.split('/')[2] ?? '';
const query = new URLSearchParams(location.search);
const player =
  findPerson(query.get('as')) ?? people.find(({ nickname }) => nickname === query.get('as')) ?? people[0]!;

const host = new HostStandIn({
  game,
  baseUrl: location.origin,
  login: { id: player.uid, code: player.code },
  fetch: (url, init) => fetch(url, init),
});
window.offerHost = (page) => offerHost(host, page);
const pushes = new EventSource(`/host/pushes?id=${player.uid}&game=${game}`);
pushes.onmessage = ({ data }) => host.push(JSON.parse(data));

document.title = titles[game]?.name ?? game;
get('h1').textContent = document.title;
document.body.classList.toggle('alone', query.has('alone'));
const frame = get<HTMLIFrameElement>('#game');
const cover = get<HTMLElement>('#cover');
get<HTMLImageElement>('#cover img').src = cardPicture(game);
get('#cover img').after(stepList(game));
get('#howTo').append(stepList(game));
const excuse = get<HTMLElement>('#excuse');
let excusing: ReturnType<typeof setTimeout> | undefined;

/** Covers the game with a word on how its start goes, or uncovers it. */
function showStatus(status: string): void {
  clearTimeout(excusing);
  excuse.hidden = true;
  cover.hidden = status === '';
  get('#cover p').textContent = status;
}

const openGame = () => {
  host.sheets.close();
  host.room.hideControls(false);
  showStatus('Loading …');
  excusing = setTimeout(() => excuse.removeAttribute('hidden'), SLOW_START_MS);
  frame.src = `/${query.has('built') ? 'dist' : 'apps'}/${game}/index.html`;
};
host.restart = openGame;
get<HTMLButtonElement>('#restart').onclick = openGame;
// Signs in while the game loads: it waits 5 s for its player and then goes on as nobody, and a busy server may need more.
void host.userInfo();
openGame();

drawSheets(host, cardPicture(game));
drawSeatBar(host.room);
fillSidePanel(host, player);
for (const fold of document.querySelectorAll('details')) fold.open = query.has('unfolded');

host.onTraffic = (entry) => {
  showTraffic(entry);
  playSounds(entry, frame.src);
  if (entry.type === EWebGameState.GAMELAUNCH) showStatus('');
  if (entry.type === EWebGameState.LOADERROR)
    showStatus(`The game could not start. ${textOf(entry.data, 'error')}`);
};
