import type { Node } from '#engine/scene/Node';
import type { NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { row } from '#framework/ui/kit/Layout';
import { icon, toneInk } from '#framework/ui/kit/specs';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { BROWN, fitWidth, RED_PACKET_ICON, shopPicture, text } from './looks';

const onGreen = { color: '#ffffff', outline: { color: toneInk.green, width: 4 } };
const onCream = { color: BROWN, outline: null };

/** Each look's picture, and how words stand on it. */
const LOOKS = {
  build: { frame: 'garden_building_list_btn_build', ink: onGreen },
  green: { frame: 'garden_building_build_dialog_btn_green', ink: onGreen },
  displaying: { frame: 'garden_building_list_btn_displaying', ink: onCream },
  display: { frame: 'garden_building_display_button_bg', ink: onCream },
  locked: {
    frame: 'garden_building_list_btn_locked',
    ink: { color: '#ffffff', outline: { color: '#76777d', width: 3 } },
  },
};

const ICONS = {
  hammer: 'garden_building_build_hammer_icon',
  check: 'garden_building_displaying_check_icon',
  lock: 'garden_building_lock_icon',
};

/** What the button of a card or a dialog shows. */
export interface ButtonFace {
  look: keyof typeof LOOKS;
  text: string;
  /** Before the words. */
  icon?: keyof typeof ICONS;
  /** After them. */
  hasRedPacket?: boolean;
}

/** A button that changes its look; words and pictures are centred on it together. */
export const actionButton = (
  [name, labelName]: readonly [button: string, label: string],
  y: number,
  size: readonly [number, number],
  fontSize: number,
): NodeSpec => ({
  name,
  y,
  size,
  sprite: shopPicture(LOOKS.green.frame),
  children: [
    row(
      'Face',
      [
        icon('ActionIcon', shopPicture(ICONS.lock), 32),
        text(labelName, fontSize, '#ffffff'),
        icon('RewardIcon', RED_PACKET_ICON, 48),
      ],
      { y: 4, gap: 8 },
    ),
  ],
});

export function showFace(button: Node, labelName: string, face: ButtonFace): void {
  const { frame, ink } = LOOKS[face.look];
  void setPicture(button, shopPicture(frame));
  if (face.icon) void setPicture(button.find('ActionIcon'), shopPicture(ICONS[face.icon]));
  setShown(button, 'ActionIcon', face.icon !== undefined);
  setShown(button, 'RewardIcon', face.hasRedPacket === true);
  componentIn(button, labelName, Label).set({ ...ink, text: face.text });
  fitWidth(button.child('Face'), button.width - 40);
}
