import { Component } from '#engine/scene/Component';
import { onTap } from '#framework/ui/onTap';

/** The banner in the cook's own station that says the fish have run out, with a button to put the order back. */
export class CookStockEmptyTipView extends Component {
  private _onPutBack: (() => unknown) | null = null;

  override onLoad(): void {
    onTap(this, this.node.child('BtnPutBack'), () => this._onPutBack?.());
  }

  get visible(): boolean {
    return this.node.active;
  }

  setOnPutBack(handler: (() => unknown) | null): void {
    this._onPutBack = handler;
  }

  show(): void {
    this.node.active = true;
  }

  hide(): void {
    this.node.active = false;
  }
}
