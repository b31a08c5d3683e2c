/*
 * Tells the game which of the app's features to offer beside the room, and opens a named page when
 * one is clicked. `sideEntries` builds the whole message anew from the room's members and the
 * player's role, so it has to be asked for again once roles or seats change.
 */
import type { HostFacts, HostMessage, Reply } from '#apps/host/bridge/messages';
import { namePage } from '#apps/host/bridge/sheets/pageSheet';
import { banners } from '#apps/host/server/mining/catalogue';
import { Role } from '#apps/host/server/room/families';
import { textOf } from '#framework/core/helpers/record';

const PAGES: Record<string, string> = {
  redPacket: '红包',
  hostTask: '主持任务',
  graduation: '出师',
  banner: '活动',
  mentorShoutu: '收徒',
  mentorBaishi: '拜师',
};

/** The entries into the app's own features. The mentor's is between the owner and whoever is on seat 3. */
export async function sideEntries(host: HostFacts): Promise<HostMessage> {
  const { room } = host;
  const origin = textOf(await host.userInfo(), 'base_url');
  const isOwner = room.me?.role === Role.Owner;
  const teacherId = room.members.find(({ role }) => role === Role.Owner)?.uid;
  const studentId = room.members.find(({ seat }) => seat === 3)?.uid;
  // With A as the owner and B on seat 3, A is offered B as a student, and anyone else is offered A
  // as a teacher. Unless both are there, `mentor` stays undefined.
  const offer = isOwner ? { kind: 'shoutu', targetId: studentId } : { kind: 'baishi', targetId: teacherId };
  return {
    type: 'GC_RoomSideEntries',
    data: {
      roomId: String(room.id),
      redPacket: { visible: true, action: 'pause', amountText: '0.88元', progress: 120, remainSec: 40 },
      hostTask: { visible: isOwner, scoreText: '186', rank: 3 },
      graduation: { visible: isOwner, unread: true },
      mentor: teacherId && studentId ? { ...offer, teacherId, studentId } : undefined,
      banners: banners.map((banner) => ({ ...banner, image: origin + banner.image })),
    },
  };
}

export const sideEntryReplies: Record<string, Reply> = {
  PL_RoomSideEntries: (_, host) => sideEntries(host),
  // A kind that PAGES lacks opens the general page.
  PL_RoomSideEntryClick: (data, host) => namePage(PAGES[textOf(data, 'kind')] ?? 'App 页面')(data, host),
};
