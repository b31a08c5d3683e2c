/*
 * Routes a tap on the input bar by what is there to take it: the bridge if it is available,
 * otherwise a toast, or in local mode a composer whose lines go straight into the chat model. The
 * choice is made anew at each tap.
 */
import type { Node } from '#engine/scene/Node';
import { Toast } from '#framework/ui/Toast';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { dataCenter } from '#games/mining/models';
import { createMiningLocalComposer } from './createMiningLocalComposer';
import type { InputAction } from './MiningInputBarView';

const HOST_ACTIONS: Record<InputAction, () => void> = {
  text: () => MiningBridge.openInput(),
  chat: () => MiningBridge.openChat(),
  gift: () => MiningBridge.openGift(),
  mic: () => MiningBridge.toggleMic(),
};

/** Takes the input bar's taps to the host. Without one, chat lines can still be typed, for this device alone. */
export class InputActions {
  private readonly _room: Node;
  private readonly _isLocal: boolean;
  private _composer: Node | null = null;
  /**
   * Keeps the ids of two lines apart even if both are sent within one millisecond.
   */
  private _linesTyped = 0;

  constructor(room: Node, isLocal: boolean) {
    this._room = room;
    this._isLocal = isLocal;
    // The welcome is added to an empty chat alone, so a second instance does not repeat it while
    // messages are there.
    if (isLocal && dataCenter().chat.messages.length === 0)
      addLocalLine('mining-local-welcome', '直播间', '欢迎来到Brannoxa直播间');
  }

  run(kind: InputAction): void {
    if (MiningBridge.available) HOST_ACTIONS[kind]();
    else if (!this._isLocal) Toast.show('请在手机直播间使用');
    else if (kind === 'text') this._toggleComposer();
    else Toast.show(kind === 'mic' ? '本地预览仅切换图标，语音由手机直播间控制' : '请在手机直播间打开该功能');
  }

  private _toggleComposer(): void {
    // The composer destroys itself after sending, but this field still points to it. `isValid`
    // tells such a leftover from an open composer, so the next tap opens a new one instead of
    // closing nothing.
    if (this._composer?.isValid) {
      this._composer.destroy();
      return;
    }
    this._composer = createMiningLocalComposer(this._room, this._room.width, (text) => {
      this._linesTyped += 1;
      addLocalLine(`mining-local-${Date.now()}-${this._linesTyped}`, '我', text);
    });
    this._composer.y = 222 - this._room.height / 2;
  }
}

function addLocalLine(id: string, name: string, text: string): void {
  dataCenter().chat.append({ id, name, text, local: true });
}
