import { ArenaModel } from './models/ArenaModel';
import { BagModel } from './models/BagModel';
import { BarracksModel } from './models/BarracksModel';
import { BattleModel } from './models/BattleModel';
import { BuildingModel } from './models/BuildingModel';
import { ConfigModel } from './models/ConfigModel';
import { EquipModel } from './models/EquipModel';
import { ExpeditionModel } from './models/ExpeditionModel';
import { MailModel } from './models/MailModel';
import { MillModel } from './models/MillModel';
import { MonopolyModel } from './models/MonopolyModel';
import { RecruitModel } from './models/RecruitModel';
import { RedPacketModel } from './models/RedPacketModel';
import { RelationModel } from './models/RelationModel';
import { TrialModel } from './models/TrialModel';
import { UserModel } from './models/UserModel';

/** The models of an earlier strategy game. The data center still holds them, but no garden screen reads them. */
export const strategyModels = {
  user: UserModel,
  building: BuildingModel,
  barracks: BarracksModel,
  battle: BattleModel,
  bag: BagModel,
  config: ConfigModel,
  mill: MillModel,
  recruit: RecruitModel,
  expedition: ExpeditionModel,
  trial: TrialModel,
  arena: ArenaModel,
  relation: RelationModel,
  equip: EquipModel,
  redPacket: RedPacketModel,
  mail: MailModel,
  monopoly: MonopolyModel,
};
