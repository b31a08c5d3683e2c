import { Component } from '#engine/scene/Component';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';

const ACTIONS = {
  InputField: 'focus',
  BtnImage: 'image',
  BtnEmoji: 'emoji',
  BtnGift: 'gift',
  BtnHub: 'hub',
  BtnSpeaker: 'speaker',
  BtnMic: 'mic',
} as const;
export type InputAction = (typeof ACTIONS)[keyof typeof ACTIONS];

const art = RestaurantUiPaths.input;
/** From the right edge inwards. */
const BUTTONS = ['BtnMic', 'BtnSpeaker', 'BtnHub', 'BtnGift', 'BtnEmoji'];
const MIC_SLOT_DX = 88;
/** From the right edge to the first button's middle. */
const BUTTON_EDGE = 50;
/** At each end of the field. */
const FIELD_MARGIN = 20;

/** The bar along the bottom edge. It only reports taps: the host does the typing, the gifts and the voice. */
export class InputBarView extends Component {
  private _onAction: ((action: InputAction) => void) | null = null;
  private _guestMode = false;
  private _micVisible = false;
  private _micOn = true;
  private _speakerOn = true;

  get guestMode(): boolean {
    return this._guestMode;
  }

  get micOn(): boolean {
    return this._micOn;
  }

  /** Follows the taps; the host never says whether the speaker is on. */
  get speakerOn(): boolean {
    return this._speakerOn;
  }

  override onLoad(): void {
    for (const [name, action] of Object.entries(ACTIONS)) {
      onTap(this, nodeIn(this.node, name), () => {
        if (action === 'speaker') this.setSpeakerOn(!this._speakerOn);
        if (action === 'mic') this.setMicOn(!this._micOn);
        this._onAction?.(action);
      });
    }
  }

  setActionHandler(handler: (action: InputAction) => void): void {
    this._onAction = handler;
  }

  /** Guests can't write in another family's chat. */
  setGuestMode(guest: boolean): void {
    this._guestMode = guest;
    setShown(this.node, 'InputField', !guest);
  }

  setMicVisible(visible: boolean): void {
    if (visible === this._micVisible) return;
    this._micVisible = visible;
    setShown(this.node, 'BtnMic', visible);
    this.applySafeArea();
  }

  setMicOn(isOn: boolean): void {
    this._micOn = isOn;
    void setPicture(nodeIn(this.node, 'BtnMic'), isOn ? art.voice : art.voiceOff);
  }

  setSpeakerOn(isOn: boolean): void {
    this._speakerOn = isOn;
    void setPicture(nodeIn(this.node, 'BtnSpeaker'), isOn ? art.speaker : art.speakerOff);
  }

  /** Lays the controls out above the safe area. The field takes the width that the buttons leave. */
  applySafeArea(): void {
    const { visibleWidth: width, bottomSafeInset, inputBarTotalHeight } = LayoutMetrics;
    const y = bottomSafeInset / 2;
    this.node.setSize(width, inputBarTotalHeight);
    const buttons = BUTTONS.slice(this._micVisible ? 0 : 1);
    for (const [i, name] of buttons.entries())
      nodeIn(this.node, name)?.setPosition(width / 2 - BUTTON_EDGE - MIC_SLOT_DX * i, y);
    const field = nodeIn(this.node, 'InputField');
    field?.setSize(width - MIC_SLOT_DX * buttons.length - 2 * FIELD_MARGIN, field.height);
    field?.setPosition(FIELD_MARGIN + (field.width - width) / 2, y);
  }
}
