import { normalizeMemberSex } from '#games/mining/session/model/normalizeMemberSex';

/** Resource paths of a miner's skeleton, and of the still picture that stands in for it. */
export interface MinerAppearance {
  spinePath: string;
  fullSprite: string;
}

const FEMALE = 1;

export function minerAppearanceForSex(sex: unknown): MinerAppearance {
  const miner = normalizeMemberSex(sex) === FEMALE ? 'miner2' : 'miner1';
  return { spinePath: `mining/spine/${miner}/character_${miner}`, fullSprite: `mining/miner/${miner}_full` };
}
