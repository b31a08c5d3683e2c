/*
 * Runs a one-step guide that points at the sign-in pavilion and opens the sign-in popup on a
 * click. It can be asked for on entering the scene, a moment after the newbie withdrawal, or by
 * developers, and all three end in tryShow. That passes the checks, the search for the pavilion,
 * the start and the retry to GuideAttempts. A forced run leaves out refusal but still needs the
 * pavilion.
 */
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { App } from '#framework/core/App';
import { eachProgram } from '#framework/core/program';
import { DEV_SHOW_SIGN_PAVILION_GUIDE_ON_ENTER } from '#games/garden/farmDef';
import { dataCenter } from '#games/garden/models';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { SignMicService } from '#games/garden/social/signIn/SignMicService';
import { bringIntoView } from '#games/garden/tasks/guides/bringIntoView';
import { GuideAttempts } from '#games/garden/tasks/guides/GuideAttempts';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import type { GuideStep } from '#games/garden/tasks/guides/GuideStep';
import { GuideTargetRegistry } from '#games/garden/tasks/guides/GuideTargetRegistry';
import { GUIDE_DIM } from '#games/garden/tasks/guides/guideStyles';
import { DaDuzaruNewbieGuideV2Storage } from '#games/garden/tasks/guides/newbie/DaDuzaruNewbieGuideV2Storage';
import { GuideV2TrackStep } from '#games/garden/tasks/guides/newbie/DaDuzaruNewbieGuideV2Types';
import { track } from '#games/garden/tasks/guides/newbie/newbieReports';
import { RedPacketPreviewService } from '#games/garden/tasks/guides/newbie/withdraw/RedPacketPreviewService';

export const SIGN_PAVILION_GUIDE_TARGET = 'map.signPavilion';
export const SIGN_PAVILION_GUIDE_SKIN = 'prefab/daduzaru/guide_v2/skin/05_SignPavilionGuideSkin';

const FEMALE = 1;

let attempts: GuideAttempts;
/**
 * Starts as a function that does nothing, so it can be called before anything has been scheduled.
 */
let cancelScheduled: () => void;
eachProgram(() => {
  attempts = new GuideAttempts('[SignPavilionGuide]');
  cancelScheduled = () => {};
});

const step: GuideStep = {
  id: 'sign_pavilion',
  targetKey: SIGN_PAVILION_GUIDE_TARGET,
  skinPrefabPath: SIGN_PAVILION_GUIDE_SKIN,
  clickAnywhere: true,
  style: {
    highlight: { shape: 'circle', padding: 48, dimColor: GUIDE_DIM, softEdge: { width: 40, steps: 18 } },
    bubble: { text: '每日<color=#FF488A>花园签到</color>，领红包' },
  },
  onTargetClick() {
    console.log('[SignPavilionGuide] click → open GardenSignInPopup');
    track(GuideV2TrackStep.signPavilionClick);
    return App.instance.uiManager.open('GardenSignInPopup');
  },
};

/** Points a member who may sign in today at the sign-in pavilion. */
export class SignPavilionGuideController {
  static tryShowOnEnter(reason = 'enter_scene'): Promise<void> {
    return tryShow(reason, {});
  }

  /**
   * Does nothing without a garden scene. A new call drops the one still waiting, so repeated calls
   * lead to one attempt, counted from the last of them.
   */
  static tryShowAfterNewbieWithdraw(delayMs = 1000): void {
    const scene = GardenScene.instance;
    if (!scene) return;
    cancelScheduled();
    console.log('[SignPavilionGuide] schedule after newbie withdraw', { delayMs });
    // The scene's timer takes seconds, so the default of 1000 ms becomes 1. The option leaves out
    // the check for a claimable first tier, which would otherwise hold this guide back.
    cancelScheduled = scene.after(delayMs / 1000, () =>
      tryShow('after_newbie_withdraw', { ignore188Mutex: true }),
    );
  }

  /** For developers. */
  static tryShowForTest(reason = 'force_test'): Promise<void> {
    return tryShow(reason, { force: true });
  }
}

function tryShow(reason: string, options: { force?: boolean; ignore188Mutex?: boolean }): Promise<void> {
  // The developer switch counts only where the caller leaves `force` out; tryShowForTest passes
  // true and so overrides it.
  const { force = DEV_SHOW_SIGN_PAVILION_GUIDE_ON_ENTER, ignore188Mutex = false } = options;
  const check = async () => attempts.allows(reason, await refusal(ignore188Mutex));
  // The map is moved first, as the pavilion may lie out of view, and then up to 3 seconds are
  // allowed for its target to be registered.
  const findPavilion = async () => {
    await bringIntoView(GuideTargetRegistry.get(SIGN_PAVILION_GUIDE_TARGET), 80);
    if (await GuideTargetRegistry.waitFor(SIGN_PAVILION_GUIDE_TARGET, 3000)) return true;
    console.warn('[SignPavilionGuide] 签到亭目标未注册，跳过', { reason });
    return false;
  };
  if (force) console.log('[SignPavilionGuide] force show');
  return attempts.make({
    reason,
    insists: ignore188Mutex,
    stages: force ? [findPavilion] : [check, findPavilion],
    start() {
      console.log('[SignPavilionGuide] start', { reason, forceShow: force });
      track(GuideV2TrackStep.signPavilionShow);
      return GuideManager.start('sign_pavilion_guide', [step]);
    },
    // Passes on the same options, so a retry stays forced or keeps ignoring the first tier as the
    // first attempt did.
    retry: () => tryShow(`${reason}:idle`, options),
  });
}

/**
 * Gives the first reason against showing the guide, or undefined when there is none. What is known
 * locally comes first, so visitors and members who don't qualify cause no requests.
 */
async function refusal(ignore188Mutex: boolean): Promise<string | undefined> {
  const { garden, gardenSceneMode, signMic } = dataCenter();
  if (gardenSceneMode.isVisitorMode) return 'visitor_mode';
  if (ApiConfig.sex !== FEMALE) return 'not_female';
  // While the newbie gift box is there, the guide waits until the newbie guide's withdraw step is
  // on record as shown.
  if (garden.newbieGiftbox && !DaDuzaruNewbieGuideV2Storage.hasShown('withdraw_entry'))
    return 'newbie_guide_period';
  // Loaded only when there is no data yet. The sign-in flags below are read after the wait, so
  // that they can reflect what was loaded.
  if (!signMic.data) await SignMicService.loadInfo();
  if (!signMic.hasSignMicActivity) return 'no_sign_mic_activity';
  if (signMic.isSevenDaySignCompleted) return 'seven_day_sign_completed';
  if (signMic.isSignFlag) return 'already_signed_today';
  if (ignore188Mutex) return undefined;
  // Leaves the screen to the withdraw hint when the first tier can be claimed. A failed preview
  // gives null, counts as not claimable and so doesn't hold this guide back.
  const preview = await RedPacketPreviewService.fetchPreview();
  return RedPacketPreviewService.canClaim188(preview) ? 'withdraw_188_will_show' : undefined;
}
