import {
  asRecord,
  type Fields,
  optionalNumber,
  toFlag,
  toNumber,
  withoutGaps,
} from '#framework/core/helpers/record';

/** How the viewer stands to a member. The host tells it at the join, since pushes go to everyone and can't. */
export interface RelationOverlay {
  intimacy_relation?: number;
  is_friend?: boolean;
  is_playmate?: boolean;
}

/** By member id; entries that say nothing readable are left out. */
export function readRelations(relations: unknown): Map<string, RelationOverlay> {
  const overlays = new Map<string, RelationOverlay>();
  for (const [key, entry] of Object.entries(asRecord(relations))) {
    const overlay = withoutGaps({
      intimacy_relation: optionalNumber(entry, 'intimacy_relation'),
      is_friend: optionalFlag(asRecord(entry).is_friend),
      is_playmate: optionalFlag(asRecord(entry).is_playmate),
    });
    if (key.trim() && Object.keys(overlay).length > 0) overlays.set(key.trim(), overlay);
  }
  return overlays;
}

function optionalFlag(value: unknown): boolean | undefined {
  if (toFlag(value)) return true;
  return value === false || value === 0 || value === '0' || value === 'false' ? false : undefined;
}

/** A copy of a member record, with the overlay's values where it has none of its own. */
export function withRelation(member: Fields, overlay: RelationOverlay | null): Fields {
  const { intimacy_relation: intimacy = 0, is_friend, is_playmate } = overlay ?? {};
  const fillsIntimacy = intimacy > 0 && toNumber(member.intimacy_relation) === 0;
  return withoutGaps({
    ...member,
    intimacy_relation: fillsIntimacy ? intimacy : member.intimacy_relation,
    is_friend: member.is_friend ?? is_friend,
    is_playmate: member.is_playmate ?? is_playmate,
  });
}
