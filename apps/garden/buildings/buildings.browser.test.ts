import { expect, test } from 'vitest';
import { expAtLevel } from '#apps/host/server/garden/catalogue';
import { newGarden } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import { browserForAll } from '#apps/host/testing/browserHooks';

const browser = browserForAll();

/** What is tapped, one after the other ("@" moves the map to it first); what must come of it, and its picture's name. */
const steps: [tapped: string, shown?: string, picture?: string][] = [
  ['LevelInfo', 'ProgressTrack', 'level'],
  ['CloseButton'],
  ['@fountain', 'CraftButton', 'chooser'],
  ['InspirationButton'],
  ['ConfirmButton', 'DirectionIcon', 'direction'],
  ['ConfirmButton'],
  ['@fountain', '升级可得0.66元', 'upgrade'],
  ['ConfirmButton', 'ResourceCard', 'build'],
  ['ConfirmButton', '建造奖励', 'success'],
  ['ConfirmButton', 'BuildEntry', 'map'],
  ['BuildEntry', 'ProgressPanel', 'list'],
  ['限定', 'BuildingCard_10_1'],
  ['BuildingCard_10_1', 'MentorHelpTip', 'relation'],
  ['MentorHelpTip', 'GoRoomButton', 'mentor'],
  ['CloseButton'],
  ['CloseButton'],
  ['CloseButton'],
  ['@windmill', 'ContentLabel', 'description'],
  ['CloseButton'],
  ['@pavilion', '知道了', 'dusty'],
];

const moveMapTo = (name: string) =>
  `import('/games/garden/scene/GardenScene.ts').then(({ GardenScene: { instance } }) =>
    instance.getMapViewCtrl().scrollToNode(instance.buildingAreaRoot.child('${name}'), 0))`;

test.each([
  ['phone', { width: 414, height: 920 }],
  ['window', { width: 1280, height: 900 }],
])(
  'every popup of the buildings opens by touch on a %s',
  async (name, size) => {
    const player = String(people[0]!.member_id);
    Object.assign(browser.standIn.stateOf(newGarden, player), newGarden(player, browser.standIn), {
      exp: expAtLevel(12),
      coins: 12480,
      isPaidOut: true,
      flowers: { 1003: 30, 1004: 28 },
      built: { '4_1': 1, '1_3': 1, '2_2': 1, '11_1': 1 },
    });
    const { frame, errors, shoot, tap, whenStill } = await browser.open('garden', {
      ...size,
      alone: true,
    });
    await whenStill('12480');
    for (const [tapped, shown, picture] of steps) {
      if (tapped.startsWith('@')) await frame.evaluate(moveMapTo(tapped.slice(1)));
      await tap(tapped.replace('@', ''));
      if (shown) await whenStill(shown);
      if (picture) await shoot(`${name}-buildings-${picture}`);
    }
    expect(errors).toEqual([]);
  },
  360_000,
);
