import { people } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import type { BusyScene } from '#apps/host/testing/BusyScene';
import type { Fields } from '#framework/core/helpers/record';

export const scenes: Record<string, BusyScene> = {
  /** Watched, since two companions keep their hooks busy by themselves. */
  mining: {
    mostDrawCalls: 30,
    async reach(open, standIn) {
      const ask = (path: string, body: Fields = {}) =>
        standIn.ask(people[0]!, `POST /stand-in/${path}`, { room_id: ROOM_IDS.mining, ...body });
      const opened = await open();
      await opened.page
        .locator('#traffic li', { hasText: 'PL_MiningRoomReady' })
        .first()
        .waitFor({ state: 'attached' });
      ask('mining/seat', { seat: 'spectator' });
      ask('room/companions', { awake: true });
      await opened.whenStill('StackHud');
      ask('mining/end');
      await opened.whenStill('Miner_L');
      // The chat folds away when the stage begins.
      await opened.tap('PublicScreenToggle');
      return opened;
    },
  },
};
