import { onDrag } from '#engine/input/onDrag';
import { Component } from '#engine/scene/Component';
import { build, type NodeSpec } from '#engine/view/build';
import { App } from '#framework/core/App';
import { clamp } from '#framework/core/helpers/numbers';
import { column, row } from '#framework/ui/kit/Layout';
import { words } from '#framework/ui/kit/specs';
import { onTap } from '#framework/ui/onTap';
import { UILayer } from '#framework/ui/UILayer';
import { write } from '#framework/ui/write';
import { sea } from '#games/fishing/ui/specs';
import { previews } from './previews';

const NAME = 'DebugCompressPanel';
const GAP = 8;

/** The developer's panel of previews. It starts folded, so that it covers nothing, and can be dragged out of the way. */
export class PreviewButtons extends Component {
  /** Puts it at the right edge, unless it is there already. */
  static show(): void {
    const layer = App.instance.uiManager.getLayerRoot(UILayer.Popup);
    if (!layer.child(NAME)) layer.addChild(build(panelSpec())).addComponent(PreviewButtons);
  }

  override onLoad(): void {
    const { node } = this;
    const buttons = node.child('Buttons')!;
    for (const [label, preview] of Object.entries(previews)) onTap(this, buttons.find(label), preview);
    onTap(this, node.child('Toggle'), () => {
      buttons.active = !buttons.active;
      write(node, 'Toggle/Label', buttons.active ? '隐藏' : 'Mock');
      this._moveTo(node.x, node.y);
    });
    onDrag(this, { move: (step) => this._moveTo(node.x + step.x, node.y + step.y) });
    this._moveTo(Infinity, node.height / 2);
  }

  /** Places its upper right corner, so that all of it stays in sight. */
  private _moveTo(x: number, y: number): void {
    const { node } = this;
    const { width, height } = node.parent!;
    node.setPosition(
      clamp(x, node.width - width / 2, width / 2),
      clamp(y, node.height - height / 2, height / 2),
    );
  }
}

const key = (name: string, text = name): NodeSpec => ({
  name,
  size: [100, 40],
  graphics: (pen) => pen.box(8).fill(sea.night, 200),
  children: [words('Label', [0, 0, 92, 36], 18, { text, color: '#ffffff' })],
});

function panelSpec(): NodeSpec {
  const keys = Object.keys(previews).map((label) => key(label));
  const columns = [0, 1].map((side) =>
    column(
      `Column${side}`,
      keys.filter((_, i) => i % 2 === side),
      { gap: GAP },
    ),
  );
  return column(
    NAME,
    [key('Toggle', 'Mock'), row('Buttons', columns, { gap: GAP, align: 'start', active: false })],
    { gap: GAP, align: 'end', anchor: [1, 1] },
  );
}
