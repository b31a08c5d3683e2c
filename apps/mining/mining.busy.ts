import type { BusyScene } from '#apps/host/testing/BusyScene';
import { postsTo } from '#apps/host/testing/wishes';

const LINE_EVERY_MS = 300;

export const scenes: Record<string, BusyScene> = {
  /** Watched, since two companions keep their hooks busy by themselves. */
  mining: {
    mostDrawCalls: 30,
    async reach(open, standIn) {
      const ask = postsTo(standIn, 'mining');
      const opened = await open();
      await opened.whenLogged('PL_MiningRoomReady');
      ask('/stand-in/mining/seat', { seat: 'spectator' });
      ask('/stand-in/room/companions', { awake: true });
      await opened.whenStill('StackHud');
      ask('/stand-in/mining/end');
      await opened.whenStill('Miner_L');
      // The chat folds away when the stage begins.
      await opened.tap('PublicScreenToggle');
      // A full screen of lines, and then more of them than any room would say.
      const deeds = ['chat', 'gift', 'mention', 'chat', 'picture'];
      let said = 0;
      const say = () => ask('/stand-in/room/deed', { deed: deeds[said++ % deeds.length] });
      while (said < 20) say();
      const talk = setInterval(say, LINE_EVERY_MS);
      opened.page.on('close', () => clearInterval(talk));
      await opened.whenStill('ChatDrawer');
      return opened;
    },
  },
};
