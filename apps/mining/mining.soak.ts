import { setReady } from '#apps/host/server/mining/lobby';
import { isBetweenMatches, seatNumbered, sittersIn } from '#apps/host/server/mining/Match';
import { endByFault, takeSeat } from '#apps/host/server/mining/wishes';
import { findMember, sitterOn } from '#apps/host/server/room/Room';
import type { BootedGame } from '#apps/host/testing/bootGame';
import { inSight } from '#apps/host/testing/inSight';
import { tell } from '#apps/host/testing/soak/acts';
import type { SoakGame } from '#apps/host/testing/soak/SoakGame';
import { dataCenter } from '#games/mining/models';
import { PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import { matchOn, truthOf, wakePartners } from './inTheMine';
import { stepOnScreen } from './Miner';
import { profile } from './profile';

const ROUND_SECONDS = 20;
const SEATS = [1, 2, 3, 4, 5, 6];
/** More than the tallest window has room for. */
const MOST_CHAT_ROWS = 30;

/** The random player also hides the game and finds the way out of the room, and a join may have been lost. */
async function comeBack(booted: BootedGame): Promise<void> {
  const { host, game } = booted;
  if (!host.room.me || !dataCenter().mining.roomSnapshot) await host.room.enter();
  tell(booted, / shown$/);
  await game.play(2);
}

export const soak: SoakGame = {
  profile,
  refusals: [4102, 7001, 7002, 7101, 7102],
  starts: { 2() {}, 3() {}, spectator() {} },
  async stir(booted, seat) {
    await booted.game.play(1);
    await comeBack(booted);
    const match = matchOn(booted);
    const member = findMember(match.room, booted.player);
    match.roundSeconds = ROUND_SECONDS;
    if (member) takeSeat(match, member, seat);
    wakePartners(booted);
  },
  goals: ['qz_mining/ready', 'qz_mining/mode', 'mining/input'],
  situation: stepOnScreen,
  fillsUp: /ChatDrawer\/view\/Content/,
  async rest(booted) {
    await comeBack(booted);
    const match = matchOn(booted);
    match.room.areCompanionsAwake = false;
    if (!isBetweenMatches(match)) endByFault(match, 'PLATFORM_FAULT');
    // Else a tap on the ready button would begin the next match.
    for (const person of [...match.ready]) setReady(match, person, false);
  },
  async compare(booted) {
    // An exit warning that was open ends in leaving, however it is closed.
    if (!booted.host.room.me) await comeBack(booted);
    const match = matchOn(booted);
    const { mining, mic } = dataCenter();
    const chatRows = inSight('PublicScreen')?.child('ChatDrawer/view/Content')?.children.length ?? 0;
    return {
      'screen: step': [stepOnScreen(), 'idle'],
      'screen: chat rows beyond need': [Math.max(0, chatRows - MOST_CHAT_ROWS), 0],
      'model: tickets': [mining.selfTicketCount, truthOf(booted).tickets],
      'model: ready': [
        PLAYER_SEATS.map((seat) => Boolean(mining.readyByMic[seat])),
        sittersIn(match).map((sitter) => Boolean(sitter && match.ready.has(sitter.person))),
      ],
      'model: seats': [
        SEATS.map((seat) => mic.occupantAt(seat)?.nickname),
        SEATS.map((seat) => sitterOn(match.room, seatNumbered(match, seat))?.person.nickname),
      ],
    };
  },
};
