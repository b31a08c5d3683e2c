import { toCount } from '#framework/core/helpers/record';

/** What the decoration needs to know of the relation between the two players. */
export interface DecorRelation {
  type?: 'cp' | 'friend' | 'none';
  level?: unknown;
  frozen?: boolean;
}

const DIRECTORY = 'mining/ui/room/mic/intimacy';

/** By level; the last one holds for all higher levels. */
const GRADES = {
  cp: ['primary', 'primary', 'mid', 'senior', 'luxury', 'luxury', 'luxury', 'top', 'top', 'grad'],
  friend: ['primary', 'primary', 'primary', 'mid', 'senior', 'senior', 'senior', 'top', 'top', 'grad'],
};

/** The decoration behind the two players' seats: a sofa for a couple, a frame for friends. */
export class MiningIntimacyDecor {
  /** Empty when no decoration applies. A frozen friendship loses its frame, a frozen couple keeps its sofa. */
  static tierOf({ type, level, frozen }: DecorRelation): string {
    if (type !== 'cp' && (type !== 'friend' || frozen)) return '';
    const grades = GRADES[type];
    return grades[Math.min(toCount(level), grades.length - 1)]!;
  }

  /** The picture's resource path; empty when no decoration applies. */
  static pathOf(relation: DecorRelation, compact: boolean): string {
    const grade = MiningIntimacyDecor.tierOf(relation);
    const kind = relation.type === 'cp' ? 'cp_sofa' : 'cf_frame';
    return grade && `${DIRECTORY}/qz_intimacy_${kind}_${grade}_${compact ? 'low' : 'high'}`;
  }
}
