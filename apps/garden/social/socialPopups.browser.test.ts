import { expect, test } from 'vitest';
import { gardenAt, newGarden } from '#apps/host/server/garden/GardenState';
import { giveHeadStart } from '#apps/host/server/garden/headStart';
import { forgetSignIns } from '#apps/host/server/garden/signIn';
import { people } from '#apps/host/server/people';
import { browserForAll } from '#apps/host/testing/browserHooks';

const browser = browserForAll();

/** Brings something on the map into the middle of the view, as a player would by dragging. */
const scrollTo = (name: string) => `import('/games/garden/scene/GardenScene.ts').then(({ GardenScene }) =>
  GardenScene.instance.getMapViewCtrl().scrollToNode(GardenScene.instance.node.find('${name}'), 0))`;

const LOAD_SIGN_IN = `import('/games/garden/social/signIn/SignMicService.ts').then((m) => m.SignMicService.loadInfo())`;

test.each([
  ['phone', { width: 414, height: 920 }],
  ['window', { width: 1280, height: 900 }],
])(
  'the butler, friends, mailbox and pavilions open by touch on a %s',
  async (name, size) => {
    const player = people[0]!;
    const { standIn } = browser;
    const garden = Object.assign(gardenAt(standIn, player), newGarden(String(player.member_id), standIn));
    giveHeadStart(garden);
    Object.assign(garden, { pace: 'real', exp: 260, isPaidOut: true });
    garden.butler.playmates = [people[1]!.member_id];
    gardenAt(standIn, player).today.micMinutes = 17;
    const { frame, errors, shoot, tap, whenStill } = await browser.open('garden', {
      ...size,
      alone: true,
    });
    const step = async (tapped: string, shown: string, picture?: string) => {
      await tap(tapped);
      await whenStill(shown);
      if (picture) await shoot(`${name}-${picture}`);
    };

    // No button of the garden leads to the older popup; only a task's route does.
    await whenStill('ButlerEntry');
    await frame.evaluate(
      `import('/framework/core/App.ts').then(({ App }) => void App.instance.uiManager.open('GardenButlerUnlockPopup'))`,
    );
    await whenStill('ConditionGarden');
    await shoot(`${name}-butler-conditions`);
    await tap('BtnClose');

    await step('ButlerEntry', '加玩伴', 'butler-locked');
    await step('加玩伴', 'MsgRich', 'butler-unlocked');
    await step('ButlerEntry', '去托管', 'butler');
    await step('ButlerArt', '我知道了', 'butler-levels');
    await tap('我知道了');
    await step('查看上麦情况', 'ProgressItem', 'butler-mic');
    await tap('BtnClose');
    await step('去托管', 'ButlerHostingBadge', 'butler-hosting');
    await step('ButlerEntry', '取消托管');
    garden.butler.pending = {
      times: 9,
      exp: 120,
      flowers: { 1001: 9, 1002: 6, 1003: 3, 1004: 3, 1005: 2, 1006: 4, 1007: 1 },
    };
    await step('查看托管情况', '开心收下', 'butler-pending');
    await tap('BtnClose');
    await step('取消托管', '确认停止', 'butler-stop');
    await step('确认停止', '去托管');
    await tap('BtnClose');

    await step('FriendEntry', 'FriendItem', 'friends');
    await frame.evaluate(`Promise.all([import('/engine/scene/Game.ts'), import('/engine/view/ListView.ts')]).then(
      ([{ Game }, { ListView }]) => Game.running.root.find('PopupLayer').find('ListScrollView').getComponent(ListView).scrollToIndex(7))`);
    await whenStill('推荐玩伴');
    await shoot(`${name}-playmates`);
    await tap('CloseButton');
    await frame.evaluate(scrollTo('Mailbox'));
    await step('Mailbox', 'VisitorItem', 'mailbox');
    await tap('CloseButton');

    forgetSignIns(standIn, player);
    await frame.evaluate(LOAD_SIGN_IN);
    await frame.evaluate(scrollTo('GardenSignPavilion'));
    await whenStill('SignBadge');
    await shoot(`${name}-pavilions`);
    await step('GardenSignPavilion', '签到');
    await step('签到', '已领取', 'sign-in');
    await tap('BtnClose');
    await step('GardenMicPavilion', '去连麦', 'mic-reward');
    expect(errors).toEqual([]);
  },
  360_000,
);
