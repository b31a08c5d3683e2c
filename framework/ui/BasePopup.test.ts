/*
 * Opens popups through a `UIManager` on a test game, moves time, taps and screen size by hand, and
 * checks where the nodes end up. The small classes vary the settings of `BasePopup`, and the setup
 * gives each a prefab. Opening returns before the entrance has played, so tests play some seconds
 * first where they need settled content. The expected numbers follow from the animation lengths
 * and prefab sizes.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { Pin } from '#engine/view/Pin';
import { Sprite } from '#engine/view/Sprite';
import { captureConsole } from '#framework/bridge/hostFixture';
import { startProgram } from '#framework/core/program';
import { BasePopup } from './BasePopup';
import { popup as popupSpec } from './kit/specs';
import type { PanelFit } from './panelFit';
import { UIManager } from './UIManager';

class Window extends BasePopup {}
class Sheet extends BasePopup {
  override popupAnimationType = 'slideUp' as const;
}

class Result extends BasePopup {
  override ignoresStrayTaps = true;
}

class Fitted extends BasePopup {
  override keepsCloseButton = true;
  override maskColor = '#000000';
  override maskOpacity = 128;
  /**
   * The fit must be set before the base method runs, since that scales the panel before it starts
   * the animation.
   */
  override onOpen(fit: PanelFit): Promise<void> {
    this.panelFit = fit;
    return super.onOpen(fit);
  }
}

class Offer extends BasePopup {
  accepted = 0;
  /**
   * Runs after the default close buttons were bound, so this binding takes the place of that one.
   */
  override onLoad(): void {
    // A name that would otherwise only close it.
    this.onTap('CloseButton', () => {
      this.accepted++;
      this.closeSelf();
    });
  }
}

let game: TestGame;
let ui: UIManager;
beforeEach(() => {
  captureConsole();
  // Shared by the window and the sheet. The content is centred on -100 and so reaches from -400 to
  // 200, on a screen from -800 to 800.
  const children = [
    { name: 'Mask' },
    {
      name: 'Content',
      size: [750, 600] as const,
      y: -100,
      children: [{ name: 'TitleImage', y: 250 }],
    },
    { name: 'Title', x: 10, y: 5 },
    { name: 'Back', size: [80, 80] as const, pin: { left: 20, top: 40 } },
  ];
  startProgram();
  game = new TestGame({
    assets: {
      prefabs: {
        'prefab/Window': { name: 'Window', with: [Window], children },
        'prefab/Sheet': { name: 'Sheet', with: [Sheet], children },
        'prefab/Fitted': popupSpec(Fitted, {
          name: 'Content',
          size: [600, 1000],
          blocksTouch: true,
          children: [{ name: 'BtnClose', size: [80, 80] }],
        }),
        'prefab/Result': popupSpec(Result, {
          name: 'Content',
          size: [600, 1000],
          blocksTouch: true,
          children: [{ name: 'BtnClose', size: [80, 80] }],
        }),
        'prefab/Offer': popupSpec(Offer, {
          name: 'Content',
          children: [
            { name: 'BtnClose', y: 200, size: [80, 80] },
            { name: 'CloseButton', size: [80, 80] },
          ],
        }),
      },
    },
  });
  ui = new UIManager(game.root);
});
afterEach(() => {
  game.dispose();
  vi.restoreAllMocks();
});

test('a window grows a little beyond its size, settles, and is gone once it has shrunk', async () => {
  const popup = await ui.open(Window);
  const content = popup.node.child('Content')!;
  const sizeAfter = async (seconds: number) => {
    await game.play(seconds);
    return Number(content.scale.toFixed(2));
  };
  expect([await sizeAfter(0), await sizeAfter(0.2), await sizeAfter(0.1)]).toEqual([0.5, 1.05, 1]);
  void ui.close(popup);
  // Shrinking eases in over 0.15 s: after 0.1 s the progress is 0.67 squared, or 0.44, so the
  // scale is 1 - 0.5 * 0.44 = 0.78. Another 0.06 s passes the end.
  expect([await sizeAfter(0.1), popup.isValid]).toEqual([0.78, true]);
  expect([await sizeAfter(0.06), popup.isValid]).toEqual([0.5, false]);
});

test.each([true, false])(
  'the mask keeps a tap from what lies below, and closes its popup: %s',
  async (closeOnMaskClick) => {
    const below = await ui.open(Window);
    const above = await ui.open(Sheet);
    above.closeOnMaskClick = closeOnMaskClick;
    await game.play(0.3);
    await game.tap(above.node, 0, 700);
    expect([below.isClosing, above.isClosing]).toEqual([false, closeOnMaskClick]);
  },
);

test('a result that comes up under a busy finger can only be tapped away when it has been seen', async () => {
  const result = await ui.open(Result);
  const isClosingAfter = async (seconds: number, target: Node | null) => {
    await game.play(seconds);
    await game.tap(target, 0, 700);
    return result.isClosing;
  };
  const mask = result.node.child('Mask');
  // Taps at 0 and 1.3 s fall within the 1.5 s in which the mask ignores them; the next, at 1.5 s,
  // counts, as the limit itself is included.
  expect([await isClosingAfter(0, mask), await isClosingAfter(1.3, mask)]).toEqual([false, false]);
  expect(await isClosingAfter(0.2, mask)).toBe(true);
  await game.play(1);

  const next = await ui.open(Result);
  await game.tap(next.node.find('BtnClose'));
  expect(next.isClosing).toBe(true);
});

test('a window that is closed while it still grows only shrinks', async () => {
  const popup = await ui.open(Window);
  const content = popup.node.child('Content')!;
  // At 0.15 s the content is still growing towards 1.05. Closing has to stop that tween, or both
  // would write the scale and it could rise again.
  await game.play(0.15);
  void ui.close(popup);
  const sizes = [content.scale];
  while (popup.isValid) {
    await game.play(1 / 60);
    sizes.push(content.scale);
  }
  expect(sizes).toEqual([...sizes].sort((a, b) => b - a));
});

test('a sheet comes from below the screen and goes back there', async () => {
  const popup = await ui.open(Sheet);
  const content = popup.node.child('Content')!;
  // Hidden, its upper edge lies on the screen's lower edge: -800 less half of 600.
  expect(content.y).toBe(-1100);
  await game.play(0.25);
  expect(content.y).toBeCloseTo(-100);
  void ui.close(popup);
  await game.play(0.19);
  expect(content.y).toBeLessThan(-900);
});

test.each([Window, Sheet])(
  'content that is fitted anew on its way in ends where it now belongs (%#)',
  async (screen) => {
    const popup = await ui.open(screen);
    popup.watchViewportResize(() => popup.syncFullscreenContentToWidthBottom());
    await game.play(0.1);
    // The new scale is 1080 / 750 = 1.44. The window asks for its final scale at each step; the
    // sheet notices that its content was moved and takes the new place as its goal.
    game.screen.resize(1080, 1600);
    await game.play(0.3);
    expect(popup.node.child('Content')).toMatchObject({ scale: 1.44, y: -800 + 300 * 1.44 });
  },
);

test('its close button needs no binding, and a second tap on a closing popup does nothing', async () => {
  await ui.open(Offer);
  await game.play(0.3);
  await game.tap(game.root.find('BtnClose'));
  expect(ui.isOpen(Offer)).toBe(false);
  await game.play(0.2);

  const offer = await ui.open(Offer);
  await game.play(0.3);
  for (const _ of [1, 2]) await game.tap(offer.node.find('CloseButton'));
  // The second tap comes while the popup shrinks, and bound taps are dropped once closing has
  // begun.
  expect(offer.accepted).toBe(1);
});

test('a full-screen popup fits every width, and what stands beside its content follows', async () => {
  const popup = await ui.open(Window);
  const [content, title, back] = ['Content', 'Title', 'Back'].map((name) => popup.node.child(name)!);
  const relayout = vi.fn(() => popup.relayoutFullscreenPopup(title!));
  popup.watchViewportResize(relayout);
  popup.watchViewportResize(() => expect.unreachable());
  game.screen.resize(1080, 1600);
  // The repeat shows that the title scales from its remembered x of 10; scaling the current x
  // again would give 20.7, not 14.4.
  game.screen.resize(1080, 1600);
  expect([content!.scale, content!.x, content!.y]).toEqual([1.44, 0, -800 + 300 * 1.44]);
  expect([title!.scale, Math.round(title!.x * 10) / 10, title!.y]).toEqual([
    1.44,
    14.4,
    content!.y + 250 * 1.44,
  ]);
  expect([popup.node.width, popup.node.child('Mask')!.width]).toEqual([1080, 1080]);

  game.screen.resize(720, 1600);
  popup.layoutFullscreenCornerButton(back!);
  // The pin's distances plus half the button: -360 + 20 + 40 = -300, and 800 - 40 - 40 = 720.
  expect([back!.x, back!.y, back!.getComponent(Pin)!.enabled]).toEqual([-300, 720, false]);

  popup.node.active = false;
  game.screen.resize(900, 1600);
  // Two resizes to 1080 and one to 720; the last finds the node inactive and is skipped.
  expect(relayout).toHaveBeenCalledTimes(3);
});

// For a panel of 600 by 1000 on 720 by 1600, half the height gives 800 / 1000 = 0.8 at both
// widths, and `min` lifts that to 1. By width, 648 / 600 = 1.08, while 810 / 600 = 1.35 is capped
// at 1.1. An empty fit grows with the screen's width: 900 / 720 = 1.25.
test.each<[PanelFit, scale: number, onWiderScreen: number]>([
  [{}, 1, 1.25],
  [{ height: 0.5 }, 0.8, 0.8],
  [{ height: 0.5, min: 1 }, 1, 1],
  [{ width: 0.9, max: 1.1 }, 1.08, 1.1],
])('a panel that fits by %j opens at scale %d, and at %d on a wider screen', async (fit, scale, wider) => {
  game.screen.setDesignSize(720, 1600);
  game.screen.resize(720, 1600);
  const content = (await ui.open(Fitted, { ...fit, lift: 0.02 })).node.child('Content')!;
  await game.play(0.4);
  expect([content.scale, content.y]).toEqual([expect.closeTo(scale), 32]);
  game.screen.resize(900, 1600);
  expect(content.scale).toBeCloseTo(wider);
});

test("popups that say nothing follow the game's fit and stay in place; sheets do neither", async () => {
  startProgram({ popupFit: {} });
  game.screen.setDesignSize(720, 1600);
  game.screen.resize(900, 1600);
  const [window, sheet] = [await ui.open(Window), await ui.open(Sheet)].map(
    ({ node }) => node.child('Content')!,
  );
  await game.play(0.4);
  // The profile's fit only scales; a position is set just for a popup's own `panelFit`. Sliding
  // popups don't get the profile's fit.
  expect([window?.scale, window?.y, sheet?.scale]).toEqual([expect.closeTo(1.25), -100, 1]);
});

test('a popup chooses the colour of its mask, and can keep its close button', async () => {
  const { node } = await ui.open(Fitted, {});
  await game.play(0.4);
  const mask = node.child('Mask')!;
  expect([mask.getComponent(Sprite)?.color, mask.opacity]).toEqual(['#000000', 128]);
  await game.tap(node.find('BtnClose'));
  // With `keepsCloseButton` the default binding is skipped, so this tap has nothing to run.
  expect(ui.isOpen(Fitted)).toBe(true);
});
