import { people } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import type { BusyScene } from '#apps/host/testing/BusyScene';
import type { Fields } from '#framework/core/helpers/record';

export const scenes: Record<string, BusyScene> = {
  'full-house': {
    mostDrawCalls: 30,
    async reach(open, standIn) {
      const wish = (name: string, body: Fields) =>
        standIn.ask(people[0]!, `POST /stand-in/restaurant/${name}`, {
          room_id: ROOM_IDS.restaurant,
          ...body,
        });
      // The gift of fish is given once, and its popup would cover the kitchen.
      standIn.ask(people[0]!, 'POST /v1/activity/qz_restaurant/hall_rewards', {});
      const opened = await open();
      await opened.whenStill('Mic_17');
      wish('stoves', { count: 16 });
      wish('full_house', { busy: true });
      await opened.whenStill('Mic_16');
      return opened;
    },
  },
};
