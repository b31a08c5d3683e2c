import { serverNow } from '#framework/core/serverClock';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import type {
  FishingContributionSide,
  FishingEndedInfo,
  FishingSeatProfile,
} from '#games/fishing/core/FishingTypes';
import type { FishingSettleData, FishingSettleSide } from '#games/fishing/screens/settle/FishingSettleTypes';

const percent = (basisPoints = 0) => Math.round(basisPoints / 100);

/** What the settlement shows this member. Every field is set, since the popup fills gaps with demo figures. */
export function settleDataOf(model: FishingModel, ended: FishingEndedInfo): FishingSettleData {
  const { contribution, relationType, doubleEligible, doubleDeadlineMs } = ended;
  const isInTime = doubleDeadlineMs <= 0 || doubleDeadlineMs > serverNow();
  return {
    caster: sideOf(model.caster, '抛竿者', contribution?.caster),
    reeler: { ...sideOf(model.reeler, '拉杆者', contribution?.reeler), ...rodOf(contribution?.reeler) },
    relation: relationType,
    catches: ended.fishes,
    roundFishCoin: model.selfFishCoin,
    roundFishSilver: model.selfFishSilver,
    showDoubleBtn: doubleEligible && relationType === 'none' && model.isPlayerSeat && isInTime,
    doublePeerMemberId: model.peerEncryptedId,
    doubleJumpRoute: '',
    nextRare: model.nextRare && ended.reason === 'normal',
  };
}

function sideOf(player: FishingSeatProfile, role: string, did?: FishingContributionSide): FishingSettleSide {
  return {
    nick: player.nickname || role,
    avatarUrl: player.avatar,
    perfectCount: did?.perfectCnt ?? 0,
    perfectBonusPct: percent(did?.perfectBonusBp),
    goodCount: did?.greatCnt ?? 0,
    goodBonusPct: percent(did?.greatBonusBp),
    totalHp: did?.totalDamage ?? 0,
  };
}

function rodOf(did?: FishingContributionSide): Pick<FishingSettleSide, 'rodName' | 'rodBonusPct'> {
  const { rodName = '', rodLevel = 0, rodBonusBp = 0 } = did ?? {};
  return {
    rodName: rodName ? `${rodLevel > 0 ? `Lv.${rodLevel} ` : ''}${rodName}` : undefined,
    rodBonusPct: rodBonusBp > 0 ? percent(rodBonusBp) : undefined,
  };
}
