import type { BusyScene } from '#apps/host/testing/BusyScene';
import { postsTo } from '#apps/host/testing/wishes';

export const scenes: Record<string, BusyScene> = {
  reeling: {
    mostDrawCalls: 45,
    async reach(open, standIn) {
      const ask = postsTo(standIn, 'fishing');
      const opened = await open();
      await opened.whenLogged('GC_GetRoomInfoBack');
      ask('/stand-in/fishing/role', { role: 'reeler' });
      ask('/stand-in/room/companions', { awake: true });
      await opened.tap('准备');
      await opened.touch('touchStart', await opened.whenStill('ReelActionGroup'));
      return opened;
    },
  },
};
