import { ApiConfig } from '#framework/bridge/ApiConfig';
import { App } from '#framework/core/App';
import { closeScreen } from '#framework/ui/closeScreen';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import {
  FishingMainActionBtn,
  type FishingReadyMode,
} from '#games/fishing/screens/ready/FishingMainActionBtn';
import { openScreen } from './openScreen';

const READY_STAGE = [FishingPhase.Idle, FishingPhase.Ready, FishingPhase.Settle];

/** Shows the ready button in the mode that the member's seat calls for, and sends its taps. */
export class ReadyButtonDriver {
  private _warnedNoMember = false;

  static isReadyStage({ phase }: FishingModel): boolean {
    return READY_STAGE.includes(phase);
  }

  static isSelfReady({ selfSeat, ready2, ready3 }: FishingModel): boolean {
    return selfSeat === 2 ? ready2 : ready3;
  }

  /** Does nothing for a spectator, or during a match. */
  static async toggleReady(model: FishingModel): Promise<void> {
    if (model.isPlayerSeat && ReadyButtonDriver.isReadyStage(model))
      await FishingSessionService.instance.toggleReady(model.selfSeat);
  }

  async sync(model: FishingModel): Promise<void> {
    const mode = this._modeOf(model);
    const button = App.instance.uiManager.getUI(FishingMainActionBtn);
    if (button) {
      button.node.active = mode !== null;
      if (mode) button.setMode(mode);
    } else if (mode) {
      const onClick = () => ReadyButtonDriver.toggleReady(model);
      const outcome = await openScreen(FishingMainActionBtn, 'MainActionBtn 打开失败', { mode, onClick });
      // The model may have moved on while the pictures loaded.
      if (outcome === 'opened') await this.sync(model);
    }
  }

  closeAll(): Promise<void> {
    return closeScreen(FishingMainActionBtn);
  }

  /** Null hides the button. */
  private _modeOf(model: FishingModel): FishingReadyMode | null {
    if (!ReadyButtonDriver.isReadyStage(model)) return null;
    if (model.isPlayerSeat) return ReadyButtonDriver.isSelfReady(model) ? 'ready_done' : 'ready';
    if (!ApiConfig.memberId && !this._warnedNoMember) {
      this._warnedNoMember = true;
      console.error(
        '[FishingShellUi] memberId 未注入，无法判定座位，按观众渲染。 检查 PL_GetUserInfo / GC_GetUserInfoBack 是否回传 member_id',
      );
    }
    return model.bothSeatsFilled && !model.bothReady ? 'wait_hint' : null;
  }
}
