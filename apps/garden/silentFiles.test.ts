import { newGarden } from '#apps/host/server/garden/GardenState';
import { seeSoon, testSilentFiles } from '#apps/host/testing/silentFiles';
import { profile } from './profile';

/** What is tapped through a garden's day, each with what has to show soon after; a number lets so many seconds pass. */
const DAY = [
  ['Plot_01', '郁金香'],
  ['郁金香', 'Plant_01'],
  [120, 'Harvest_01'],
  ['Harvest_01', 'Plot_01'],
  ['WarehouseEntry', '出售'],
  ['出售', 'Slider'],
  ['Slider', '确认出售'],
  ['确认出售', 'WarehouseGrid'],
  ['CloseButton', 'ShopEntry'],
  ['ShopEntry', 'PlusButton'],
  ['CloseButton', 'FlowerEntry'],
  ['FlowerEntry', '郁金香'],
  ['郁金香', 'GrowTimeText'],
  ['BtnClose', 'FlowerGrid'],
  ['CloseButton', 'BuildEntry'],
  ['BuildEntry', 'BuildingCard_4_1'],
  ['BuildingCard_4_1', '建造'],
  ['建造', 'ConfirmButton'],
  ['ConfirmButton', 'FriendEntry'],
  ['FriendEntry', 'StealIcon'],
  ['StealIcon', 'GardenOneClickPluckButton'],
  ['GardenOneClickPluckButton', 'ReturnHomeButton'],
  ['ReturnHomeButton', 'TaskIcon'],
  ['TaskIcon', 'CloseButton'],
  ['CloseButton', 'ButlerEntry'],
] as const;

testSilentFiles(profile, async (playing) => {
  const { game, server, player } = playing;
  server.stateOf(newGarden, String(player.member_id)).flowers = { 1001: 9 };
  for (const [action, shows] of DAY) {
    if (typeof action === 'number') await game.play(action);
    else await playing.tap(action, 0.4);
    await seeSoon(playing, shows);
  }
});
