import { type Person, people } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import type { StandInServer } from '#apps/host/server/StandInServer';
import type { Fields } from '#framework/core/helpers/record';
import type { BootedGame } from './bootGame';

type RoomGame = 'restaurant' | 'mining' | 'fishing';

/** Long enough for the server's pushes to arrive. */
const SETTLE_SECONDS = 0.1;

/** Makes a game's `wish`, which works a switch of the side panel in a booted game and throws if it is refused. */
export const wishesOf =
  <Name extends string>(roomGame: RoomGame) =>
  async ({ host, game }: BootedGame, name: Name, body: Fields = {}): Promise<void> => {
    const isGranted = await host.room.call(`/stand-in/${roomGame}/${name}`, body);
    if (!isGranted) throw new Error(host.sheets.lastToast);
    await game.play(SETTLE_SECONDS);
  };

/** Makes a member's requests about a game's room, straight to the server. */
export const postsTo =
  (standIn: StandInServer, roomGame: RoomGame, person: Person = people[0]!) =>
  (path: string, body: Fields = {}) =>
    standIn.ask(person, `POST ${path}`, { room_id: ROOM_IDS[roomGame], ...body });
