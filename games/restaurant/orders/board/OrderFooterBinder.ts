import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { onTone } from '#framework/ui/kit/specs';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';

export interface OrderFooterState {
  canDelete: boolean;
  /** The viewer has no right to delete, and is told so. */
  showDeleteTip: boolean;
}

const { color, outline } = onTone('', 'red', 32);

/** The order board's two buttons. They take every tap, and one that can't be served is told why. */
export class OrderFooterBinder {
  private readonly _delete: Node;

  constructor(host: Component, handlers: { claim(): unknown; delete(): unknown }) {
    this._delete = nodeIn(host.node, 'BtnDelete')!;
    onTap(host, nodeIn(host.node, 'BtnClaim'), handlers.claim);
    onTap(host, this._delete, handlers.delete);
  }

  apply({ canDelete, showDeleteTip }: OrderFooterState): void {
    const node = this._delete;
    void setPicture(node, canDelete ? 'common/button_red' : 'common/button_off');
    componentIn(node, 'Label', Label).set(
      canDelete ? { color, outline } : { color: '#666666', outline: null },
    );
    setShown(node, 'TipLabel', showDeleteTip);
    for (const part of [node.child('Icon'), node.child('Label')]) if (part) part.y = showDeleteTip ? 16 : 2;
  }
}
