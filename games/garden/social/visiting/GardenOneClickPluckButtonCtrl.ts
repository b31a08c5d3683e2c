import { Component } from '#engine/scene/Component';
import { Button } from '#engine/view/Button';
import { Label } from '#engine/view/Label';
import { Sprite } from '#engine/view/Sprite';
import { App } from '#framework/core/App';
import { onTap } from '#framework/ui/onTap';
import { Toast } from '#framework/ui/Toast';

export interface PluckButtonState {
  visible: boolean;
  enabled: boolean;
  /** The text key that says why it is disabled. */
  disabledReasonKey?: string;
}

const BRIGHT = { color: '#ffffff', outline: { color: '#b8690c', width: 5 } };
const DIM = { color: '#b4b4b4', outline: { color: '#5f6068', width: 5 } };

const text = (key: string) => App.instance.i18nManager.t(key);

/** Plucks all ripe flowers of a friend's garden. When that isn't possible, a tap tells why. */
export class GardenOneClickPluckButtonCtrl extends Component {
  static readonly EVENT_ONE_CLICK_PLUCK_CLICKED = 'garden-visitor-one-click-pluck-clicked';

  private _enabled = true;
  private _disabledReasonKey = '';

  override onLoad(): void {
    onTap(this, this.node, () => {
      if (this._enabled) this.node.emit(GardenOneClickPluckButtonCtrl.EVENT_ONE_CLICK_PLUCK_CLICKED);
      else Toast.show(text(this._disabledReasonKey));
    });
  }

  refresh({ visible, enabled, disabledReasonKey }: PluckButtonState): void {
    this.node.active = visible;
    if (!visible) return;
    this._enabled = enabled;
    this._disabledReasonKey = disabledReasonKey ?? 'garden_steal_disabled_no_flower';
    this.node
      .child('TitleLabel')
      ?.getComponent(Label)
      ?.set({ text: text('garden_one_click_pluck'), ...(enabled ? BRIGHT : DIM) });
    this.node.ensure(Button).zoom = enabled ? 0.92 : 1;
    for (const name of ['Plate', 'Icon'])
      this.node.child(name)?.getComponent(Sprite)?.set({ grey: !enabled });
  }
}
