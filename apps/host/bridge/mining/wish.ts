import type { HostFacts, HostMessage } from '#apps/host/bridge/messages';
import type { HostRoom } from '#apps/host/bridge/room/HostRoom';
import type { Fields } from '#framework/core/helpers/record';

const pathOf = (name: string) => `/stand-in/mining/${name}`;

/** Asks the mining server for something; see `mining.routes.ts`. False means that the player was told why not. */
export const wish = (room: HostRoom, name: string, body?: Fields) => room.call(pathOf(name), body);

/** The server's answer as a message of this type for the game; none if the server refuses. */
export async function passOn(
  host: HostFacts,
  name: string,
  type: string,
  body?: Fields,
): Promise<HostMessage | undefined> {
  const { code, data } = await host.ask(pathOf(name), { room_id: host.room.id, ...body });
  return code === 0 ? { type, data } : undefined;
}
