import { setReady } from '#apps/host/server/fishing/lobby';
import { isPlaying, playerIn, ROLES } from '#apps/host/server/fishing/Match';
import { endNow } from '#apps/host/server/fishing/wishes';
import { readInSight } from '#apps/host/testing/inSight';
import type { SoakGame } from '#apps/host/testing/soak/SoakGame';
import { phaseFromServer } from '#games/fishing/core/FishingPhase';
import { dataCenter } from '#games/fishing/models';
import { matchOn, type Part, takePart } from './atThePond';
import { profile } from './profile';

export const soak: SoakGame = {
  profile,
  refusals: [6101, 6102, 6103, 6104, 6105, 6106, 6107],
  starts: { reeler() {}, caster() {}, spectator() {} },
  async stir(booted, start) {
    await booted.game.play(1);
    await takePart(booted, start as Part);
  },
  goals: ['qz_fishing/ready', 'qz_fishing/cast', 'qz_fishing/reel'],
  situation: () => dataCenter().fishing.phase,
  isOnlyWatching: () => !dataCenter().fishing.isPlayerSeat,
  rest({ server }) {
    const match = matchOn(server);
    match.room.areCompanionsAwake = false;
    if (isPlaying(match)) endNow(match);
    // Else a tap on the ready button would begin the next match.
    else
      for (const role of ROLES) if (match.ready[role]) setReady(match, playerIn(match, role)!.person, false);
  },
  timelines({ server }) {
    const { phase, game } = matchOn(server);
    const { roundId, roundNo, phase: shown } = dataCenter().fishing;
    const name = (id = '', round = 0, step = '') => `${id}, round ${round}: ${step}`;
    return {
      match: [name(roundId, roundNo, shown), name(game?.id, game?.round.number, phaseFromServer(phase))],
    };
  },
  async compare({ server }) {
    const match = matchOn(server);
    const model = dataCenter().fishing;
    return {
      'model: phase': [model.phase, phaseFromServer(match.phase)],
      'model: ready': [
        [model.ready2, model.ready3],
        [match.ready.reeler, match.ready.caster],
      ],
      'model: rare fish promised': [model.nextRare, match.nextRare],
      'screen: hit points': [readInSight('HpBar'), []],
    };
  },
};
