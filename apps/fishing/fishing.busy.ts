import { people } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import type { BusyScene } from '#apps/host/testing/BusyScene';
import type { Fields } from '#framework/core/helpers/record';

export const scenes: Record<string, BusyScene> = {
  reeling: {
    mostDrawCalls: 45,
    async reach(open, standIn) {
      const ask = (path: string, body: Fields) =>
        standIn.ask(people[0]!, `POST /stand-in/${path}`, { room_id: ROOM_IDS.fishing, ...body });
      const opened = await open();
      await opened.page
        .locator('#traffic li', { hasText: 'GC_GetRoomInfoBack' })
        .first()
        .waitFor({ state: 'attached' });
      ask('fishing/role', { role: 'reeler' });
      ask('room/companions', { awake: true });
      await opened.tap('准备');
      await opened.touch('touchStart', await opened.whenStill('ReelActionGroup'));
      return opened;
    },
  },
};
