/*
 * Shows the score and the mine it leads to, then gives way to the mining stage. Locally it counts
 * down three seconds and closes itself, or closes on a tap. Under a server it takes the remaining
 * time from the mining model, redraws on the model's events, and closes when the room has moved
 * on. Opening draws everything once before the base class's opening is awaited, and the room is
 * followed after that.
 */
import { toCount } from '#framework/core/helpers/record';
import { hideHostControls } from '#framework/room/host/hideHostControls';
import { BasePopup } from '#framework/ui/BasePopup';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { showFace } from '#framework/ui/pictures/showFace';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import {
  MINING_CHALLENGE_TIERS,
  type MineTier,
  miningTierForScore,
  nextMiningTier,
} from '#games/mining/match/MiningChallengePolicy';
import { dataCenter } from '#games/mining/models';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { MINING_EVENT } from '#games/mining/session/model/MiningModel';
import { ServerPhase } from '#games/mining/session/model/MiningPhase';
import { TIER_SLOTS } from '#games/mining/stack/view/hud/tierSlots';
import type { StackResultData } from './StackResultData';

const LOCAL_SECONDS = 3;

/** What the tower scored and the mine that it opens, for a few seconds before the mining stage. */
export class StackResultPopupView extends BasePopup {
  override prefabPath: string = MiningUiPaths.prefabStackResultPopup;
  override panelFit = { height: 0.75, min: 1 };
  override closeOnMaskClick = false;

  private _data: StackResultData | null = null;
  private _remain = LOCAL_SECONDS;
  /**
   * Keeps the request to one per popup, although the timer is drawn on every update.
   */
  private _awaitingRefreshRequested = false;

  override async onOpen(data: StackResultData): Promise<void> {
    hideHostControls(this, 'StackResultPopup');
    this._data = data;
    this._drawStats(data);
    this._drawPlayers(data);
    // Draws the timer at once without spending any time. If the server's deadline has already
    // passed, this makes the request too.
    this.update(0);
    this.onTap('Content', () => data.serverControlled || this.closeSelf());
    await super.onOpen(data);
    // The popup may have begun to close during the wait, by a tap or the countdown.
    if (!data.serverControlled || this.isClosing) return;
    this.listenModel(dataCenter().mining, MINING_EVENT, () => this._followRoom(data));
    // The event tells of changes from now on; this call catches what changed while the popup was
    // opening.
    this._followRoom(data);
  }

  override update(seconds: number): void {
    if (!this._data || this.isClosing) return;
    if (this._data.serverControlled) {
      // Reaching zero here changes the text but closes nothing, since the server decides when to
      // go on.
      this._drawTimer(dataCenter().mining.stackingResultRemainingMs / 1000);
      return;
    }
    this._remain -= seconds;
    if (this._remain > 0) this._drawTimer(this._remain);
    else this.closeSelf();
  }

  private _followRoom(data: StackResultData): void {
    if (this.isClosing) return;
    const { sessionId, roomGamePhase, selectionStage, stackingResult, mineTiers, mineId } =
      dataCenter().mining;
    // Over means another session, the mining phase reached, or a selection gone back to idle. Any
    // one is enough.
    const isOver =
      sessionId !== data.sessionId || roomGamePhase === ServerPhase.mining || selectionStage === 'idle';
    if (isOver) this.closeSelf();
    else this._drawStats({ ...data, ...stackingResult, mineTiers, mineId });
  }

  private _drawStats(data: StackResultData): void {
    const { node } = this;
    const tiers = data.mineTiers ?? MINING_CHALLENGE_TIERS;
    // With a server the mine is looked up by id and the score plays no part. Until the id and the
    // list are both there, no tier is found and the loading text shows.
    const tier = data.serverControlled
      ? data.mineTiers?.find(({ mineId }) => mineId === data.mineId)
      : miningTierForScore(toCount(data.score), tiers);
    write(node, 'ScoreValue', toCount(data.score));
    write(node, 'ComboValue', toCount(data.maxCombo));
    write(node, 'ComboScoreValue', toCount(data.comboScore));
    write(node, 'UnlockText', tier ? '已解锁' : '矿区加载中');
    write(node, 'TierName', tier?.name ?? '');
    write(node, 'TierRange', tier ? rangeOf(tier, tiers) : '');
    // The icon goes by the tier's place in the list, not by its id, so the order of the tiers must
    // match that of the slots.
    void setPicture(nodeIn(node, 'OreIcon'), tier && TIER_SLOTS[tiers.indexOf(tier)]?.icon, {
      meanwhile: null,
    });
  }

  private _drawPlayers({ names = [], avatars = [] }: StackResultData): void {
    ['Left', 'Right'].forEach((side, i) => {
      // A name that is missing or just spaces gives way to the letter.
      for (const slot of [`Avatar${side}`, `MiniAvatar${side}`])
        showFace(nodeIn(this.node, slot), avatars[i], names[i]?.trim() || '矿');
    });
  }

  private _drawTimer(seconds: number): void {
    const isAwaiting = seconds <= 0;
    setShown(this.node, 'TimerNumber', !isAwaiting);
    // Rounded up, so 2.6 reads 3 and 0.2 reads 1; a 0 never shows, as the label is hidden by then.
    write(this.node, 'TimerNumber', Math.ceil(seconds));
    write(this.node, 'TimerText', isAwaiting ? '等待进入矿区' : 's后自动进入矿区');
    if (!isAwaiting || this._awaitingRefreshRequested) return;
    // Set before the call, so a callback that leads to another drawing can't make a second
    // request.
    this._awaitingRefreshRequested = true;
    this._data?.onAwaitingServer?.();
  }
}

/**
 * A tier ends one point below the next: 20 followed by 40 gives 20-39. The last tier has no upper
 * end and says so in words.
 */
function rangeOf(tier: MineTier, tiers: readonly MineTier[]): string {
  const next = nextMiningTier(tier, tiers);
  return `得分${tier.minScore}${next ? `-${next.minScore - 1}` : '及以上'}可进入`;
}

declare module '#framework/ui/screens' {
  interface Screens {
    StackResultPopupView: StackResultPopupView;
  }
}
