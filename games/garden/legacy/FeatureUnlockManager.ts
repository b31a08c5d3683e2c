import { dataCenter } from '#games/garden/models';

export enum UnlockConditionType {
  CastleLevel = 'castle_level',
  BuildingLevel = 'building_level',
  UserLevel = 'user_level',
  QuestComplete = 'quest_complete',
}

interface Rule {
  type: UnlockConditionType;
  params: { level: number; buildId?: number };
}

/** The conditions that ask for a level: whose it is, in the hint's words, and where it stands. */
const LEVELS: Partial<Record<UnlockConditionType, { hint: string; current(rule: Rule): number }>> = {
  castle_level: { hint: '城堡达到', current: () => dataCenter().building.castleLevel },
  building_level: {
    hint: '建筑达到',
    current: ({ params }) => dataCenter().building.getLevel(params.buildId ?? 0),
  },
  user_level: { hint: '玩家达到', current: () => dataCenter().user.data.level },
};

const castle = (level: number): Rule => ({ type: UnlockConditionType.CastleLevel, params: { level } });

/** When the strategy game's features open. One without a rule is always open. */
export class FeatureUnlockManager {
  static readonly UNLOCK_MAP = new Map<string, Rule>([
    ['recruit', castle(3)],
    ['hero_list', castle(3)],
    ['expedition', castle(3)],
    ['relation_tree', castle(4)],
    ['squad_mission', castle(5)],
    ['personal_room', castle(5)],
    ['arena', castle(6)],
  ]);

  static isUnlocked(feature: string): boolean {
    const { current, required } = this.getUnlockProgress(feature);
    return current >= required;
  }

  static getUnlockHint(feature: string): string {
    const rule = this.UNLOCK_MAP.get(feature);
    if (!rule) return '';
    const level = LEVELS[rule.type];
    if (level) return `${level.hint}${rule.params.level}级解锁`;
    return rule.type === UnlockConditionType.QuestComplete ? '完成任务解锁' : '未解锁';
  }

  static getUnlockProgress(feature: string): { current: number; required: number } {
    const rule = this.UNLOCK_MAP.get(feature);
    if (!rule) return { current: 1, required: 1 };
    const level = LEVELS[rule.type];
    return level
      ? { current: level.current(rule), required: rule.params.level }
      : { current: 0, required: 1 };
  }

  static getUnlockedFeatures(): string[] {
    return [...this.UNLOCK_MAP.keys()].filter((feature) => this.isUnlocked(feature));
  }

  static getLockedFeatures(): string[] {
    return [...this.UNLOCK_MAP.keys()].filter((feature) => !this.isUnlocked(feature));
  }
}
