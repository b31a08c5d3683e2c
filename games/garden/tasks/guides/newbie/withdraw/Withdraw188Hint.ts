/*
 * Shows a one-step guide at the withdraw entry when the server says that the first tier can be
 * claimed. Each attempt passes through GuideAttempts with three checks, the middle one asking the
 * server, and then starts the step through GuideManager. A flag, set once the step is on screen,
 * keeps it from coming back until tryShowAgain clears it.
 */
import { dataCenter } from '#games/garden/models';
import { GuideAttempts } from '#games/garden/tasks/guides/GuideAttempts';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import type { GuideStep } from '#games/garden/tasks/guides/GuideStep';
import {
  DaDuzaruNewbieGuideV2I18nKeys,
  DaDuzaruNewbieGuideV2SkinPaths,
  DaDuzaruNewbieGuideV2TargetKeys,
  GuideV2TrackStep,
} from '#games/garden/tasks/guides/newbie/DaDuzaruNewbieGuideV2Types';
import { log, track } from '#games/garden/tasks/guides/newbie/newbieReports';
import { STEP_STYLES, STEP_TIMEOUT_MS } from '#games/garden/tasks/guides/newbie/stepLooks';
import { jumpWithdrawWithGuide } from './jumpWithdrawWithGuide';
import { RedPacketPreviewService } from './RedPacketPreviewService';

/** What the hint asks of the newbie guide: was its own withdraw step shown, and is that about to come? */
interface NewbieWithdraw {
  isOver(): boolean;
  isWithdrawDue(): boolean;
}

/** Reminds any owner whose first 1.88 yuan can be paid out, once each time the garden's tab comes into view. */
export class Withdraw188Hint {
  private readonly _newbie: NewbieWithdraw;
  private readonly _attempts = new GuideAttempts('[NewbieGuideV2] withdraw188');
  private _hasShownThisEnter = false;

  constructor(newbie: NewbieWithdraw) {
    this._newbie = newbie;
  }

  /**
   * For a new visit to the tab. The flag has to be cleared first, or _isWanted would still refuse.
   */
  tryShowAgain(): Promise<void> {
    this._hasShownThisEnter = false;
    return this.tryShow();
  }

  tryShow(): Promise<void> {
    const isWanted = () => this._isWanted();
    // _isWanted is asked again after the server's answer, because the player may have moved on or
    // the hint may have been shown during the wait. The retry goes to tryShow and not to
    // tryShowAgain, so it leaves the flag as it is.
    return this._attempts.make({
      reason: 'withdraw_188_resident',
      stages: [isWanted, isClaimable, isWanted],
      start: () => GuideManager.start('daduzaru_newbie_v2_withdraw_188_resident', [this._step()]),
      retry: () => this.tryShow(),
    });
  }

  private _isWanted(): boolean {
    const isNewbiesTurn = this._newbie.isOver() || this._newbie.isWithdrawDue();
    // The player may have left for a friend's garden, which has no withdraw badge to point at.
    const isWanted =
      !isNewbiesTurn && !this._hasShownThisEnter && !dataCenter().gardenSceneMode.isVisitorMode;
    if (!isWanted) log('withdraw188Skipped');
    return isWanted;
  }

  private _step(): GuideStep {
    const bubble = {
      textKey: DaDuzaruNewbieGuideV2I18nKeys.withdraw188Resident,
      text: '去提现<color=#FF488A>1.88</color>',
    };
    // Built anew for each start. The style keeps the withdraw step's highlight and hand and
    // replaces only its bubble.
    return {
      id: 'withdraw_188_resident',
      targetKey: DaDuzaruNewbieGuideV2TargetKeys.withdraw_entry,
      skinPrefabPath: DaDuzaruNewbieGuideV2SkinPaths.withdraw_entry,
      timeoutMs: STEP_TIMEOUT_MS,
      clickAnywhere: true,
      style: { ...STEP_STYLES.withdraw_entry, bubble },
      // The flag is set here and not at the start, so an attempt that never gets on screen doesn't
      // use up this visit's showing.
      onShow: () => {
        this._hasShownThisEnter = true;
        track(GuideV2TrackStep.withdrawShow);
        log('withdraw188Shown');
      },
      onTargetClick() {
        track(GuideV2TrackStep.withdrawClick);
        log('withdraw188Click');
        jumpWithdrawWithGuide({ type: 'withdraw_188' });
      },
    };
  }
}

/**
 * A preview that couldn't be had is null, and canClaim188 turns that into false, so the hint stays
 * away when the server fails.
 */
async function isClaimable(): Promise<boolean> {
  const preview = await RedPacketPreviewService.fetchPreview();
  const canClaim = RedPacketPreviewService.canClaim188(preview);
  log('withdraw188Check', {
    canClaim,
    red_packet: preview?.red_packet,
    stage: RedPacketPreviewService.findStage188(preview),
  });
  return canClaim;
}
