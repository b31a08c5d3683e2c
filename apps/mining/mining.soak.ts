import { setReady } from '#apps/host/server/mining/lobby';
import { isBetweenMatches, sittersIn } from '#apps/host/server/mining/Match';
import { endByFault, takeSeat } from '#apps/host/server/mining/wishes';
import { findMember } from '#apps/host/server/room/Room';
import type { BootedGame } from '#apps/host/testing/bootGame';
import type { SoakGame } from '#apps/host/testing/soak/SoakGame';
import { Game } from '#engine/scene/Game';
import { componentIn } from '#framework/ui/componentIn';
import { MiningLocalChallengeFlow } from '#games/mining/flow/MiningLocalChallengeFlow';
import { dataCenter } from '#games/mining/models';
import { matchOn, wakePartners } from './inTheMine';
import { profile } from './profile';

const ROUND_SECONDS = 20;

const step = () => componentIn(Game.running.root, 'MiningLocalChallengeFlow', MiningLocalChallengeFlow).step;

/** The random player also finds the way out, and a join may have been lost. */
async function comeBack({ host, game }: BootedGame): Promise<void> {
  if (host.room.me && dataCenter().mining.roomSnapshot) return;
  await host.room.enter();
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
  goals: ['qz_mining/ready', 'qz_mining/mode'],
  situation: step,
  async rest(booted) {
    await comeBack(booted);
    const match = matchOn(booted);
    match.room.areCompanionsAwake = false;
    if (!isBetweenMatches(match)) endByFault(match, 'PLATFORM_FAULT');
    // Else a tap on the ready button would begin the next match.
    for (const person of [...match.ready]) setReady(match, person, false);
  },
  async compare(booted) {
    const match = matchOn(booted);
    const { mining, mic } = dataCenter();
    const sitters = sittersIn(match);
    return {
      'screen: step': [step(), 'idle'],
      'model: ready': [
        [2, 3].map((seat) => Boolean(mining.readyByMic[seat])),
        sitters.map((sitter) => Boolean(sitter && match.ready.has(sitter.person))),
      ],
      'model: players': [
        [2, 3].map((seat) => mic.occupantAt(seat)?.nickname),
        sitters.map((sitter) => sitter?.person.nickname),
      ],
    };
  },
};
