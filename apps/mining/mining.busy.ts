import { people } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import type { BusyScene } from '#apps/host/testing/BusyScene';
import type { Fields } from '#framework/core/helpers/record';

const LINE_EVERY_MS = 300;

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
      // A full screen of lines, and then more of them than any room would say.
      const deeds = ['chat', 'gift', 'mention', 'chat', 'picture'];
      let said = 0;
      const say = () => ask('room/deed', { deed: deeds[said++ % deeds.length] });
      while (said < 20) say();
      const talk = setInterval(say, LINE_EVERY_MS);
      opened.page.on('close', () => clearInterval(talk));
      await opened.whenStill('ChatDrawer');
      return opened;
    },
  },
};
