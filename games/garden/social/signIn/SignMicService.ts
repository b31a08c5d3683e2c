import { eachProgram } from '#framework/core/program';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenApiCall, gardenGet } from '#games/garden/data/calls/GardenApiWrap';
import { gardenPost } from '#games/garden/data/calls/gardenPost';
import { dataCenter } from '#games/garden/models';
import type { SignMicData } from './SignMicTypes';

/** Loads the sign-in and mic activity, and signs the day. */
class SignMicRequests {
  private _loading = false;
  /** Somebody asked during the load that runs, whose answer may be older than what they want to know. */
  private _isReloadDue = false;
  private _signing = false;
  private _hasLoadFailed = false;

  /** Whether the model is empty because the server refused or didn't answer, and not for lack of an activity. */
  get hasLoadFailed(): boolean {
    return this._hasLoadFailed;
  }

  /** While another load runs, it gives what the model holds at once, and that load is followed by one more. */
  async loadInfo(): Promise<SignMicData | null> {
    const { signMic } = dataCenter();
    this._isReloadDue = this._loading;
    if (this._loading) return signMic.data;
    this._loading = true;
    let isRefused = false;
    const request = gardenGet(DaDuzaruAPI.SIGN_MIC_ACTIVITY_INFO);
    const answer = await gardenApiCall(request, '签到信息加载失败', () => {
      isRefused = true;
      return false;
    });
    this._loading = false;
    this._hasLoadFailed = isRefused;
    // The model may know better by now, as after a signing.
    if (!this._isReloadDue || !signMic.data) signMic.updateFromServer(answer);
    return this._isReloadDue ? this.loadInfo() : signMic.data;
  }

  /** The server decides which day it is. Null when it failed, or while another is on its way. */
  async sign(): Promise<SignMicData | null> {
    if (this._signing) return null;
    this._signing = true;
    try {
      const answer = await gardenApiCall(gardenPost(DaDuzaruAPI.SIGN_MIC_ACTIVITY_SIGN, {}), '签到失败');
      if (!answer) return null;
      dataCenter().signMic.updateFromServer(answer);
      return await this.loadInfo();
    } finally {
      this._signing = false;
    }
  }
}

export let SignMicService: SignMicRequests;
eachProgram(() => {
  SignMicService = new SignMicRequests();
});
