import type { BusyScene } from '#apps/host/testing/BusyScene';
import type { OpenGame } from '#apps/host/testing/browser';
import { postsTo } from '#apps/host/testing/wishes';

async function openPastWelcome(open: () => Promise<OpenGame>, ask: (path: string) => unknown) {
  // The gift of fish is given once, and its popup would cover the kitchen.
  ask('/v1/activity/qz_restaurant/hall_rewards');
  const opened = await open();
  await opened.tap('SkipBtn');
  return opened;
}

export const scenes: Record<string, BusyScene> = {
  'full-house': {
    mostDrawCalls: 30,
    async reach(open, standIn) {
      const ask = postsTo(standIn, 'restaurant');
      const opened = await openPastWelcome(open, ask);
      await opened.whenStill('Mic_17');
      ask('/stand-in/restaurant/stoves', { count: 16 });
      ask('/stand-in/restaurant/full_house', { busy: true });
      await opened.whenStill('Mic_16');
      return opened;
    },
  },
  'station-cooking': {
    mostDrawCalls: 30,
    async reach(open, standIn) {
      const ask = postsTo(standIn, 'restaurant');
      const opened = await openPastWelcome(open, ask);
      await opened.whenStill('Mic_17');
      // The grill has the most moving parts.
      ask('/stand-in/restaurant/cook', { who: 'me', cook_type: 5 });
      ask('/stand-in/restaurant/full_house', { busy: true });
      for (let i = 0; i < 20; i++) ask('/stand-in/room/deed', { deed: 'chat' });
      await opened.whenStill('烹饪中');
      await opened.tap('BtnCook');
      await opened.whenStill('Slot0');
      ask('/stand-in/restaurant/event', { who: 'me', kind: 'fire_down' });
      await opened.whenStill('Fire');
      return opened;
    },
  },
  'chat-scrolling': {
    mostDrawCalls: 30,
    async reach(open, standIn) {
      const ask = postsTo(standIn, 'restaurant');
      const opened = await openPastWelcome(open, ask);
      await opened.tap('BtnLayoutZoom');
      const deeds = ['chat', 'mention', 'chat', 'picture', 'chat', 'gift'];
      for (let i = 0; i < 120; i++) ask('/stand-in/room/deed', { deed: deeds[i % deeds.length] });
      await opened.whenStill('GiftIcon');
      // Up and down without end, about as fast as a reader flings it.
      await opened.frame.evaluate(`Promise.all([
        import('/apps/host/testing/inSight.ts'),
        import('/engine/view/ScrollView.ts'),
      ]).then(([{ inSight }, { ScrollView }]) => {
        const scroll = inSight('ChatPanel').child('List').getComponent(ScrollView);
        let step = -20;
        scroll.every(0, () => {
          if (scroll.offset + step < 0 || scroll.offset + step > scroll.maxOffset) step = -step;
          scroll.offset += step;
        });
      })`);
      return opened;
    },
  },
};
