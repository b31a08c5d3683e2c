import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { Label } from '#engine/view/Label';
import { Sprite } from '#engine/view/Sprite';
import { componentIn } from '#framework/ui/componentIn';
import { type ToneName, toneInk } from './specs';

const GREY_INK = '#777d8a';

/** Switches one of the kit's buttons on, or off and grey. `tone` is the one that it was made in. */
export function enableButton(within: Node, name: string, isEnabled: boolean, tone: ToneName = 'green'): void {
  const button = componentIn(within, name, Button);
  const label = componentIn(button.node, 'Label', Label);
  button.interactable = isEnabled;
  button.node.ensure(Sprite).grey = !isEnabled;
  label.outline = label.outline && { ...label.outline, color: isEnabled ? toneInk[tone] : GREY_INK };
}
