import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';

/** The way from a member's row into their garden: a basket where there is something to pluck, else a plain button. */
export class GardenGuestEntryActionUtil {
  static applyActionStyle(row: Node, showSteal: boolean): void {
    setShown(row, 'StealIcon', showSteal);
    setShown(row, 'VisitButton', !showSteal);
  }

  /** Sets what a tap on the row's action does. It replaces the former one, as rows are reused. */
  static bindActionClick(popup: Component, row: Node, enter: () => void): void {
    for (const name of ['StealIcon', 'VisitButton']) onTap(popup, row.child(name), enter);
  }
}
