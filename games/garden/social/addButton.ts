import type { Node } from '#engine/scene/Node';
import type { NodeSpec } from '#engine/view/build';
import { enableButton } from '#framework/ui/kit/enableButton';
import { button } from '#framework/ui/kit/specs';
import { write } from '#framework/ui/write';
import { t } from '#games/garden/ui/words';

/** Asks a recommended member to be a playmate. */
export const addButton = (x: number, y: number, size: [number, number]): NodeSpec =>
  button('AddButton', '', { x, y, size, fontSize: 27, button: 0.96 });

export function drawAddButton(row: Node, isApplied: boolean): void {
  write(
    row,
    'AddButton/Label',
    t(isApplied ? 'daduzaru_butler_unlock_guide_applied' : 'daduzaru_butler_unlock_guide_add'),
  );
  enableButton(row, 'AddButton', !isApplied);
}
