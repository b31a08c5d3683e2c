import { type Member, type Room, tell } from './Room';
import { SETTINGS_PUSH } from './settingsPush';

/** How the side panel's switches stand for this member: the choice by the switch's name. From now on the panel is kept true. */
export function readSettings(room: Room, member: Member): Record<string, string> {
  const settings = {
    'The others': room.areCompanionsAwake ? 'do as they like' : 'rest',
    ...room.plan.hooks?.settings?.(room, member),
  };
  member.shownSettings = JSON.stringify(settings);
  return settings;
}

/** Tells the panels what has changed, whoever changed it. Call it once a second. */
export function tellSettings(room: Room): void {
  for (const member of room.members) {
    const shown = member.shownSettings;
    if (shown === undefined) continue;
    const settings = readSettings(room, member);
    if (member.shownSettings !== shown) tell(room, SETTINGS_PUSH, { settings }, [member]);
  }
}
