import type { Person } from '#apps/host/server/people';
import type { Fields } from '#framework/core/helpers/record';
import { cookOf } from './Cook';
import { RED_PACKET_PUSH } from './hostPushes';
import type { Restaurant } from './Restaurant';

const RING_SECONDS = 60;
const COINS = 30;
/** A full ring is still reported now and then, for a window that was reloaded. */
const REMINDER_SECONDS = 5;

/** The client doesn't count down by itself. */
export function reportRings({ world, room }: Restaurant): void {
  for (const { person, isCompanion } of room.members) {
    const since = cookOf(world, person).packetSince;
    if (isCompanion || since === undefined) continue;
    const seconds = Math.floor((world.now() - since) / 1000);
    if (seconds > RING_SECONDS && seconds % REMINDER_SECONDS !== 0) continue;
    const sync = {
      action: 'running',
      progress: Math.min(1, seconds / RING_SECONDS) * 360,
      totalSec: RING_SECONDS,
    };
    world.push(person, { msgType: RED_PACKET_PUSH, sync }, room.plan.game);
  }
}

/** A full ring pays family coins and starts again. The first call gives a member their ring. */
export function openRedPacket({ world }: Restaurant, person: Person): Fields {
  const cook = cookOf(world, person);
  cook.packetSince ??= world.now();
  const wait = Math.ceil(RING_SECONDS - (world.now() - cook.packetSince) / 1000);
  if (wait > 0) return { text: `还有 ${wait} 秒就能拆开` };
  cook.packetSince = world.now();
  cook.coins += COINS;
  return { text: `拆到 ${COINS} 家族币！现在共有 ${cook.coins} 家族币` };
}
