import type { Component } from '#engine/scene/Component';
import { Button } from '#engine/view/Button';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { onTone } from '#framework/ui/kit/specs';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';

export interface OrderFooterState {
  canClaim: boolean;
  canDelete: boolean;
  /** The viewer has no right to delete, and is told so. */
  showDeleteTip: boolean;
}

const { color, outline } = onTone('', 'red', 32);

/** The order board's two buttons. */
export class OrderFooterBinder {
  private readonly _claim: Button;
  private readonly _delete: Button;

  constructor(host: Component, handlers: { claim(): unknown; delete(): unknown }) {
    this._claim = componentIn(host.node, 'BtnClaim', Button);
    this._delete = componentIn(host.node, 'BtnDelete', Button);
    onTap(host, this._claim.node, handlers.claim);
    onTap(host, this._delete.node, handlers.delete);
  }

  apply({ canClaim, canDelete, showDeleteTip }: OrderFooterState): void {
    this._claim.interactable = canClaim;
    this._delete.interactable = canDelete;
    const { node } = this._delete;
    void setPicture(node, canDelete ? 'common/button_red' : 'common/button_off');
    componentIn(node, 'Label', Label).set(
      canDelete ? { color, outline } : { color: '#666666', outline: null },
    );
    setShown(node, 'TipLabel', showDeleteTip);
    for (const part of [node.child('Icon'), node.child('Label')]) if (part) part.y = showDeleteTip ? 16 : 2;
  }
}
