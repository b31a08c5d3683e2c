import { FamilyLevelUtil } from '#framework/room/layout/FamilyLevelUtil';
import { RoomTopBar } from '#framework/room/layout/RoomTopBar';
import { setPicture } from '#framework/ui/pictures/setPicture';

/** The restaurant's top bar, with the family's badge and the way to its home page. */
export class RoomTopBarView extends RoomTopBar<'familyHome'> {
  protected readonly controls = { FamilyHomeButton: 'familyHome' } as const;

  async setFamilyLevel(grade: unknown): Promise<void> {
    const badge = this.part('LevelBadge');
    if (await setPicture(badge, FamilyLevelUtil.spritePath(grade))) badge.active = true;
  }
}
