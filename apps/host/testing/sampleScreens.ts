import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import type { NodeSpec } from '#engine/view/build';
import { App } from '#framework/core/App';
import { program } from '#framework/core/program';
import { BasePopup } from '#framework/ui/BasePopup';
import { BaseUI } from '#framework/ui/BaseUI';
import { button, ink, panel, popup } from '#framework/ui/kit/specs';
import { UILayer } from '#framework/ui/UILayer';

// The least that a popup and a dialog need. A browser test loads them into a running game.

class SampleEntry extends BaseUI {
  override onLoad(): void {
    this.onTap('GiftButton', () => App.instance.uiManager.open(GiftPopup));
  }
}

/** The samples keep their own size, whatever the game's popups do, so that `movements` is the same everywhere. */
const OWN_SIZE = { min: 1, max: 1 };

class GiftPopup extends BasePopup {
  override panelFit = OWN_SIZE;

  override onLoad(): void {
    const onConfirm = () => this.showToast('礼物已送出');
    this.onTap('SendButton', () => App.instance.uiManager.open(SendDialog, onConfirm));
  }
}

class SendDialog extends BasePopup {
  override layer: UILayer = UILayer.Dialog;
  override panelFit = OWN_SIZE;

  override onLoad(): void {
    this.onTap('CancelButton', () => this.closeSelf());
    this.onTap('ConfirmButton', () => {
      (this.openData as () => void)();
      this.closeSelf();
    });
  }
}

const words = (text: string, y: number): NodeSpec => ({
  name: 'Message',
  y,
  label: { text, fontSize: 34, color: ink.text },
});

const prefabs: Record<string, NodeSpec> = {
  'prefab/SampleEntry': {
    name: 'SampleEntry',
    with: [SampleEntry],
    children: [button('GiftButton', '礼物', { icon: 'common/gift', y: -560 })],
  },
  'prefab/GiftPopup': popup(
    GiftPopup,
    panel(700, 860, '送礼物', [
      { name: 'Rays', y: 110, sprite: { frame: 'common/rays', color: '#ffcb45' } },
      { name: 'Gift', y: 110, size: [220, 220], sprite: 'common/gift' },
      words('把今天的好心情送给小满', -150),
      button('SendButton', '赠送', { y: -290, size: [300, 100] }),
    ]),
  ),
  'prefab/SendDialog': popup(
    SendDialog,
    panel(
      600,
      400,
      '确认',
      [
        words('花 120 花朵币送出礼物？', 30),
        button('CancelButton', '取消', { x: -135, y: -90, tone: 'blue' }),
        button('ConfirmButton', '确定', { x: 135, y: -90 }),
      ],
      { tone: 'gold' },
    ),
  ),
};

/** Frame by frame and without repeats: the scale of each sample's content, and the toasts' opacity. */
export const movements: Record<string, number[]> = { GiftPopup: [], SendDialog: [], Toast: [] };

/** Puts a button over the game that opens the samples. */
export async function showSamples(): Promise<void> {
  Object.assign(program.profile.prefabs, prefabs);
  for (const [name, values] of Object.entries(movements)) follow(name, values);
  await App.instance.uiManager.open(SampleEntry);
}

function follow(name: string, values: number[]): void {
  const game = Game.running;
  // Kept after its end, for where its last step left it.
  let moving: Node | undefined;
  game.on('after-update', () => {
    const node = game.root.find('UIRoot')?.find(name);
    moving = node?.child('Content') ?? node ?? moving;
    const value = name === 'Toast' ? moving?.opacity : moving?.scale;
    if (value === undefined || value === values.at(-1)) return;
    values.push(value);
    // A slow machine takes longer for a screenshot than a toast stands, so the game halts for it.
    if (value === 230) game.frameRate = 0;
  });
}

export const isHalted = () => Game.running.frameRate === 0;

export function goOn(): void {
  Game.running.frameRate = 60;
}
