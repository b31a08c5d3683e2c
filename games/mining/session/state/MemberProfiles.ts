import { ApiConfig } from '#framework/bridge/ApiConfig';
import type { Fields } from '#framework/core/helpers/record';
import type { MicSeatInfo } from '#games/mining/room/mic/MicModel';
import type { MiningModel } from '#games/mining/session/model/MiningModel';
import { isSameMember, isSameOccupant, type MemberIds, memberKeysOf } from './memberFields';
import { avatarOf, hasContent, type MemberProfile, mergeProfiles, readProfile } from './memberProfile';

/** All that speaks of one seat's occupant. */
export interface Sighting {
  ids: MemberIds;
  area?: Fields;
  member: Fields | undefined;
  /** Whether the member's record came with the push, and isn't just the one from the join. */
  isFresh: boolean;
  /** The seat as it was until now, perhaps with another occupant. */
  seat: MicSeatInfo | null | undefined;
}

/** A cache of one room's member profiles. Pushes are often bare, and a seat must not lose its name or face by one. */
export class MemberProfiles {
  private readonly _mining: MiningModel;
  private readonly _memberInfo = new Map<string, MemberProfile>();

  constructor(mining: MiningModel) {
    this._mining = mining;
  }

  resolve({ ids, area, member, isFresh, seat }: Sighting): MemberProfile {
    if (member) this.remember(member, isFresh);
    if (area) this.remember(area);
    const previous = seat && isSameOccupant(seat, ids) ? seat : undefined;
    const cached = this.recall(ids, previous);
    const own = this.ownProfile(ids);
    const [ofArea, ofMember] = [readProfile(area), readProfile(member)];
    const { frameUrl, svgaName } = member ? ofMember : ofArea;
    return mergeProfiles(
      [
        { ...ofArea, frameUrl, svgaName, avatar: avatarOf(area, member) },
        { ...ofMember, avatar: '' },
        previous,
        cached,
        own,
      ],
      [ofArea, isFresh && ofMember, previous, cached, ofMember, own],
    );
  }

  /** A record that isn't fresh only fills the gaps among the traits. */
  remember(member: Fields, isFresh = true): void {
    const profile = readProfile(member);
    if (!hasContent(profile)) return;
    for (const key of memberKeysOf(member)) {
      const known = this._memberInfo.get(key);
      this._memberInfo.set(
        key,
        mergeProfiles([profile, known], isFresh ? [profile, known] : [known, profile]),
      );
    }
  }

  /** Unlike `remember`, forgets what the profile doesn't have. */
  replace(keys: (string | undefined)[], profile: MemberProfile): void {
    for (const key of keys) if (key) this._memberInfo.set(key, profile);
  }

  recall(...members: (MemberIds | null | undefined)[]): MemberProfile | undefined {
    return members
      .flatMap((ids) => [ids?.memberId, ids?.encId])
      .map((key) => this._memberInfo.get(key ?? ''))
      .find((profile) => profile && hasContent(profile));
  }

  /** What the sign-in told, if these are the member's own ids. */
  ownProfile(ids: MemberIds): Partial<MemberProfile> | undefined {
    const { selfMemberId, selfUid, nickname, avatar } = this._mining;
    const isSelf = isSameMember(ids, { memberId: selfMemberId, encId: selfUid });
    return isSelf ? { nickname, avatar, sex: ApiConfig.sex } : undefined;
  }

  clear(): void {
    this._memberInfo.clear();
  }
}
