import { Component } from '#engine/scene/Component';
import { LayoutMode } from '#framework/room/layout/LayoutMode';

/** What stands between the top bar and the sheet. It gives way to the strip when the sheet covers the map. */
export class MicStageView extends Component {
  applyLayoutMode(mode: LayoutMode): void {
    this.node.active = mode !== LayoutMode.Full;
  }
}
