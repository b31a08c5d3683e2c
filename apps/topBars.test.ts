/*
 * Builds the top bars of the restaurant and the mine from their profiles' prefabs and checks what
 * they show and which actions their controls send. `show` resets the framework to a profile, makes
 * the game and hangs the bar in a shell; the tests then drive the bar through its setters and
 * through taps. `game` is shared, so a bar must be shown before `actionsOf` can tap it, and
 * `afterEach` disposes of that game.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { profile as mining } from '#apps/mining/profile';
import { profile as restaurant } from '#apps/restaurant/profile';
import { testArt } from '#art/build/testArt';
import type { Node } from '#engine/scene/Node';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { textsIn } from '#engine/testing/shown';
import { TestGame } from '#engine/testing/TestGame';
import { build } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { Sprite } from '#engine/view/Sprite';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { RoomTopBarView as MiningBar } from '#games/mining/room/shell/topBar/RoomTopBarView';
import { RoomTopBarView as RestaurantBar } from '#games/restaurant/shell/topBar/RoomTopBarView';

let game: TestGame;
afterEach(() => {
  game.dispose();
  vi.restoreAllMocks();
});

async function show(profile: Partial<GameProfile>, path: string): Promise<Node> {
  const manifest = await testArt(profile.name!);
  GFM.reset(profile);
  game = new TestGame({ assets: { manifest, loader: nodeLoader } });
  // The shell fills the screen, which gives the bar edges to follow when a test changes the
  // screen's size.
  const shell = build({ name: 'Shell', with: [FillScreen], children: [profile.prefabs![path]!] });
  return game.root.addChild(shell).children[0]!;
}

const restaurantBar = async () =>
  (await show(restaurant, 'prefab/restaurant/shell/RoomTopBar')).ensure(RestaurantBar);
const miningBar = async () => (await show(mining, 'prefab/mining/room/shell/RoomTopBar')).ensure(MiningBar);

/** Taps these controls and gives the actions that the owner heard. */
async function actionsOf(bar: RestaurantBar | MiningBar, ...names: string[]): Promise<string[]> {
  const actions: string[] = [];
  bar.setActionHandler((action: string) => actions.push(action));
  // Each tap is awaited before the next, so the actions come in the order of the names.
  for (const name of names) await game.tap(bar.node.find(name));
  return actions;
}

describe("the restaurant's top bar", () => {
  test('hands each tap to its owner once, also on a wide screen', async () => {
    const bar = await restaurantBar();
    bar.setEditVisible(true);
    game.screen.setDesignSize(900, 1600);
    // The pen and the info area send the same action. A tap on the pen that both of them heard
    // would add a third `familyInfo` and fail.
    expect(
      await actionsOf(bar, 'Info', 'EditButton', 'FamilyHomeButton', 'ShareButton', 'MoreButton'),
    ).toEqual(['familyInfo', 'familyInfo', 'familyHome', 'share', 'more']);
    // The 90 is what the wider screen adds on each side: `Info` moves from -336 to -426 and
    // `MoreButton` from 320 to 410, so each keeps its distance from its own edge.
    expect([bar.node.find('Info')!.x, bar.node.find('MoreButton')!.x]).toEqual([-336 - 90, 320 + 90]);
  });

  test('cuts a long name off before the pen, which comes back with a short one', async () => {
    const bar = await restaurantBar();
    // Measures from the start of the name, not from its end, so the figure grows with the name
    // until the name is cut off.
    const penAfterName = () => bar.node.find('EditButton')!.x - bar.node.find('FamilyName')!.x;
    bar.setEditVisible(true);
    bar.setFamilyInfo('很长'.repeat(12), '182912');
    expect([penAfterName(), textsIn(bar.node)[1]]).toEqual([180, 'ID:182912']);
    bar.setFamilyInfo('', '');
    expect([penAfterName(), textsIn(bar.node)[0]]).toEqual([13, 'ID:--']);
  });

  test('has a badge for every grade', async () => {
    const bar = await restaurantBar();
    // Grades are rounded down and kept within 1 to 12: 15 shows badge 12, 0 shows badge 1 and 3.7
    // shows badge 3. So 1 and 12 are covered without being in the list.
    for (const grade of [15, 0, 2, 3.7, 4, 5, 6, 7, 8, 9, 10, 11]) {
      await bar.setFamilyLevel(grade);
      const { frame } = bar.node.find('LevelBadge')!.ensure(Sprite);
      expect(frame?.name.split('_').at(-1)).toBe(String(Math.min(12, Math.floor(grade) || 1)));
    }
  });
});

describe("the mine's top bar", () => {
  // The number of avatars is the least of the count, the addresses that aren't blank, and three.
  // With 12 online and four usable addresses it is 3; with 2 online and three addresses it is 2. A
  // count that is no number is shown as 0 and leaves no avatars, even with an address at hand.
  test.each([
    [12, ['a', ' ', 'b', 'c', 'd'], { text: '12人在线', avatars: 3, width: 190 }],
    [2, ['a', 'b', 'c'], { text: '2人在线', avatars: 2, width: 159 }],
    ['many', ['a'], { text: '0人在线', avatars: 0, width: 140 }],
  ])('shows %j online with the avatars %j', async (count, faces, expected) => {
    const bar = await miningBar();
    const fetched = vi.spyOn(game.assets, 'loadImage').mockResolvedValue(null);
    const addresses = faces.map((face) => (face.trim() ? `https://cdn/${face}.png` : face));
    // The same state is set twice, yet the last expectation allows one fetch per avatar, so the
    // second call must not load the pictures again.
    for (let i = 0; i < 2; i++) {
      bar.setOnline(count, addresses);
      await game.settle();
    }
    const pill = bar.node.find('OnlineEntry')!;
    const avatars = pill.children.filter(({ name, active }) => active && name.startsWith('Avatar')).length;
    expect({ text: textsIn(pill)[0], avatars, width: pill.width }).toEqual(expected);
    // None of the given addresses contains `w_96`; the bar itself has to ask for the pictures in
    // that form.
    expect(fetched.mock.calls.filter(([address]) => address.includes('w_96'))).toHaveLength(expected.avatars);
  });

  test('offers the change of room only when its owner says so', async () => {
    const bar = await miningBar();
    expect(bar.changeRoomButton.active).toBe(false);
    bar.setChangeRoomVisible(true);
    expect(await actionsOf(bar, 'ChangeRoomButton', 'OnlineEntry')).toEqual(['changeRoom', 'online']);
  });
});
