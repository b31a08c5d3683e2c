import { pick, setReady } from '#apps/host/server/mining/lobby';
import {
  Choice,
  isBetweenMatches,
  type Match,
  seatNumbered,
  sittersIn,
} from '#apps/host/server/mining/Match';
import { sendPartner } from '#apps/host/server/mining/partners';
import { addTickets } from '#apps/host/server/mining/tickets';
import { endByFault, takeSeat } from '#apps/host/server/mining/wishes';
import { findMember, sitterOn } from '#apps/host/server/room/Room';
import type { BootedGame } from '#apps/host/testing/bootGame';
import { inSight } from '#apps/host/testing/inSight';
import { tell } from '#apps/host/testing/soak/acts';
import type { Pairs, SoakGame } from '#apps/host/testing/soak/SoakGame';
import { Game } from '#engine/scene/Game';
import { MeasuredList } from '#engine/view/MeasuredList';
import { listOf, recordOf } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { dataCenter } from '#games/mining/models';
import { PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import { ChatDrawer } from '#games/mining/room/shell/ChatDrawer';
import { isRoomInUse, matchOn, truthOf, wakePartners } from './inTheMine';
import { stepOnScreen } from './Miner';
import { profile } from './profile';

const ROUND_SECONDS = 20;
const LIVELY_MS = 150_000;
/** Random taps seldom get through readying and picking, so two rounds in three begin with a countdown. */
const HEAD_STARTS = [Choice.None, Choice.HigherMine, Choice.DefaultMine];
const SEATS = [1, 2, 3, 4, 5, 6];
/** More than the tallest window has room for. */
const MOST_CHAT_ROWS = 30;

const chatDrawer = () => componentIn(Game.running.root, 'PublicScreenToggle', ChatDrawer);

/** The random player also hides the game and finds the way out of the room, and a join may have been lost. */
async function comeBack(booted: BootedGame): Promise<void> {
  const { host, game } = booted;
  if (!host.room.me || !dataCenter().mining.roomSnapshot) await host.room.enter();
  tell(booted, / shown$/);
  await game.play(2);
}

function beginMatch(match: Match, choice: Choice): void {
  if (!isBetweenMatches(match)) return;
  for (const [i, sitter] of sittersIn(match).entries()) if (!sitter) sendPartner(match, PLAYER_SEATS[i]!);
  const players = sittersIn(match).flatMap((sitter) => sitter?.person ?? []);
  if (players.length < 2) return;
  for (const person of players) {
    addTickets(match.room.world, person, 1);
    setReady(match, person, true);
  }
  for (const person of players) pick(match, person, { session_id: match.session?.id, choice });
}

export const soak: SoakGame = {
  profile,
  refusals: [4102, 7001, 7002, 7101, 7102],
  starts: { 2() {}, 3() {}, spectator() {} },
  async stir(booted, seat) {
    await booted.game.play(1);
    await comeBack(booted);
    // The game enters only once it knows who plays, which a moody host may tell late.
    for (let waited = 0; !isRoomInUse(booted) && waited < 60; waited++) await booted.game.play(1);
    const match = matchOn(booted);
    const member = findMember(match.room, booted.player);
    match.roundSeconds = ROUND_SECONDS;
    if (member) takeSeat(match, member, seat);
    wakePartners(booted);
    // Else two companions would play on through every long wait.
    booted.server.after(LIVELY_MS, () => {
      match.room.areCompanionsAwake = false;
    });
    const choice = HEAD_STARTS[match.revision % HEAD_STARTS.length];
    if (member && choice && !match.isWatched) beginMatch(match, choice);
  },
  goals: ['qz_mining/ready', 'qz_mining/mode'],
  situation: () => `${stepOnScreen()}, chat ${chatDrawer().expanded ? 'open' : 'folded'}`,
  keepsOrder: (push) => listOf(recordOf(push, 'room'), 'member_list').length > 0,
  // Chat rows, the three faces of the double offer, and the parts of the room that are built on first use.
  fillsUp: /ChatDrawer\/view\/Content|\/DoubleEntry|MiningLiveRoom$/,
  tidy() {
    chatDrawer().setExpanded(true, false);
    componentIn(inSight('PublicScreen')!, 'view', MeasuredList).scrollToEnd();
  },
  mayDiffer: [
    // It turns its pages.
    /Banner\/Viewport/,
    // The stand-in host tells who is online, and of the mentor's offer, only on entering.
    /OnlineEntry|HostChip\/Mentor/,
    // A new game takes the own mic to be on.
    /BtnMic/,
  ],
  async rest(booted) {
    // What is still on its way belongs to the visit that may have ended.
    await booted.game.play(40);
    await comeBack(booted);
    const match = matchOn(booted);
    match.room.areCompanionsAwake = false;
    if (!isBetweenMatches(match)) endByFault(match, 'PLATFORM_FAULT');
    // Else a tap on the ready button would begin the next match.
    for (const person of [...match.ready]) setReady(match, person, false);
  },
  timelines(booted): Pairs {
    if (!isRoomInUse(booted)) return {};
    const { session, phase } = matchOn(booted);
    const { sessionId, roomGamePhase } = dataCenter().mining;
    return { match: [`${sessionId}: ${roomGamePhase}`, `${session?.id ?? ''}: ${phase}`] };
  },
  async compare(booted) {
    // An exit warning that was open ends in leaving, however it is closed.
    if (!booted.host.room.me) await comeBack(booted);
    const match = matchOn(booted);
    const { mining, mic } = dataCenter();
    const chatRows = inSight('PublicScreen')?.child('ChatDrawer/view/Content')?.children.length ?? 0;
    const parts = inSight('MiningLiveRoom')!.children.map(({ name }) => name);
    return {
      'screen: parts of the room': [parts, [...new Set(parts)]],
      'screen: step': [stepOnScreen(), 'idle'],
      'screen: chat rows beyond need': [Math.max(0, chatRows - MOST_CHAT_ROWS), 0],
      'model: tickets': [mining.selfTicketCount, truthOf(booted).tickets],
      'model: ready': [
        PLAYER_SEATS.map((seat) => Boolean(mining.readyByMic[seat])),
        sittersIn(match).map((sitter) => Boolean(sitter && match.ready.has(sitter.person))),
      ],
      'model: seats': [
        SEATS.map((seat) => mic.occupantAt(seat)?.encId),
        SEATS.map((seat) => sitterOn(match.room, seatNumbered(match, seat))?.person.uid),
      ],
    };
  },
};
