import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { EdgePinner } from './EdgePinner';

export const MAX_NAME_WIDTH = 168;
const PEN_GAP = 4;

type SharedAction = 'familyInfo' | 'share' | 'more';

/**
 * What the top bars of all live rooms share: the room's name and id with a pen, share and more. It shows what its
 * owner gives it and hands taps to the owner as named actions. Its prefab is made with `topBarSpec`.
 */
export abstract class RoomTopBar<OwnAction extends string> extends Component {
  /** The game's own controls by node name, each with its action. */
  protected abstract readonly controls: Record<string, OwnAction>;

  private _onAction: ((action: SharedAction | OwnAction) => void) | null = null;
  private readonly _edges = new EdgePinner();

  override onLoad(): void {
    const controls = {
      Info: 'familyInfo',
      ShareButton: 'share',
      MoreButton: 'more',
      ...this.controls,
    } as const;
    for (const [name, action] of Object.entries(controls)) {
      onTap(this, this.part(name), () => this._onAction?.(action));
      this._edges.remember([this.part(name)]);
    }
    this.listen(this.node, 'resized', this.pinEdges);
    this.pinEdges();
  }

  setActionHandler(handler: (action: SharedAction | OwnAction) => void): void {
    this._onAction = handler;
  }

  setFamilyInfo(name: string | null | undefined, id?: string | null): void {
    const node = this.part('FamilyName');
    const label = node.ensure(Label).set({ text: name ?? '', overflow: 'none' });
    if (node.width > MAX_NAME_WIDTH) {
      label.overflow = 'clamp';
      node.width = MAX_NAME_WIDTH;
    }
    this.part('IdLabel').ensure(Label).text = `ID:${id || '--'}`;
    this._placePen();
  }

  setEditVisible(isVisible: boolean): void {
    this.part('EditButton').active = isVisible;
    this._placePen();
  }

  /** Moves the controls outward on a screen that is wider than the design. */
  pinEdges(): void {
    this._edges.apply();
  }

  /** The bar looks the same in every mode. */
  applyLayoutMode(_mode?: unknown): void {
    this.node.active = true;
    this.pinEdges();
  }

  protected part(name: string): Node {
    const node = nodeIn(this.node, name);
    if (!node) throw new Error(`The top bar has no node "${name}"`);
    return node;
  }

  private _placePen(): void {
    const [name, pen] = [this.part('FamilyName'), this.part('EditButton')];
    pen.setPosition(name.x + Math.max(1, name.width) + PEN_GAP + pen.width * pen.anchorX, name.y);
  }
}
