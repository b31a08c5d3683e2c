import { App } from '#framework/core/App';
import { LayoutMode, SheetContentTab } from '#framework/room/layout/LayoutMode';
import { currentCookStation } from '#games/restaurant/cook/openCookStationPopup';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { openHubPopup } from '#games/restaurant/hub/openHub';
import { MicState } from '#games/restaurant/mic/MicState';
import { openSheetAt } from '#games/restaurant/sheet/openSheetAt';
import { logFailure } from '#games/restaurant/shell/entries/logFailure';
import type { ShellEntries } from '#games/restaurant/shell/entries/ShellEntries';
import { ownSeat } from '#games/restaurant/shell/order/ownSeat';
import type { ShellContext } from '#games/restaurant/shell/ShellContext';
import type { InputAction } from './InputBarView';

/** How long the mic's icon stays as a tap has left it, while the host's word is on its way. */
const MIC_ICON_HOLD_MS = 1600;

/** Takes the input bar's taps to the host, and keeps its mic button true. */
export class InputActions {
  private readonly _shell: ShellContext;
  private _onMic = false;
  private _micIconHoldUntil = 0;

  constructor(shell: ShellContext, entries: ShellEntries) {
    this._shell = shell;
    const actions: Record<InputAction, () => void> = {
      focus: () => this._write(() => RestaurantBridge.openInput('text')),
      image: () => this._write(() => RestaurantBridge.openInput('image')),
      emoji: () => this._write(RestaurantBridge.openChat),
      hub: () => logFailure(openHubPopup({ onShortcut: (shortcut) => entries.open(shortcut) })),
      gift: RestaurantBridge.openGift,
      speaker: RestaurantBridge.toggleSpeaker,
      mic: () => this._toggleMic(),
    };
    shell.views.inputBar.setActionHandler((action) => actions[action]());
  }

  syncMic(onMic: boolean): void {
    const { inputBar } = this._shell.views;
    this._onMic = onMic;
    inputBar.setMicVisible(onMic);
    if (!onMic) this._micIconHoldUntil = 0;
    if (Date.now() >= this._micIconHoldUntil)
      inputBar.setMicOn(!onMic || ownSeat()?.micState !== MicState.Off);
  }

  private _toggleMic(): void {
    const until = Date.now() + MIC_ICON_HOLD_MS;
    this._micIconHoldUntil = until;
    // A host that refuses says nothing, and the icon must not go on showing a muted mic that is open.
    this._shell.owner.after(MIC_ICON_HOLD_MS / 1000, () => {
      if (this._micIconHoldUntil === until) this._micIconHoldUntil = 0;
      this.syncMic(this._onMic);
    });
    RestaurantBridge.toggleMic();
  }

  /** Before the host's input opens, brings the chat into sight, in place of a cook station that it would hide. */
  private _write(openInput: () => void): void {
    if (!this._shell.isOwnFamily) return;
    openSheetAt(SheetContentTab.Family, LayoutMode.Full);
    App.instance.uiManager.cancelPendingOpens('CookStationPopup');
    currentCookStation()?.closeSelf();
    openInput();
  }
}
