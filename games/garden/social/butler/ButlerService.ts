import { guarded } from '#engine/scene/loop';
import { GFM } from '#framework/core/GFM';
import { FetchedState } from '#framework/core/helpers/FetchedState';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { asRecord, type Fields, firstOf, listOf, numberOf } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { DaDuzaruAPI, type GardenPath } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenApiCall, gardenGet } from '#games/garden/data/calls/GardenApiWrap';
import { GardenDataStatics } from '#games/garden/data/calls/GardenDataStatics';
import { gardenPost } from '#games/garden/data/calls/gardenPost';
import { QzGardenErrorCode } from '#games/garden/data/calls/QzGardenErrorCode';
import { type GardenLevelUpInfo, readLevelUp } from '#games/garden/data/records/GardenLevelUpInfo';
import { EWebGameEventBack, EWebSocketMessageType } from '#games/garden/messages';
import { dataCenter } from '#games/garden/models';
import { ButlerDataMapper } from './ButlerDataMapper';
import { ButlerRounds } from './ButlerRounds';
import {
  BUTLER_BATCH_SIZE,
  BUTLER_TRACK_KEY,
  type ButlerBatchHarvestResult,
  type ButlerInfo,
  type ButlerMicProgressItem,
  type ButlerPendingSummary,
  QUOTA_NOT_GIVEN,
} from './ButlerTypes';
import { loadPlaymateRecommend, requestAddPlaymate } from './playmates';
import { ButlerUnlocking } from './unlock/ButlerUnlocking';

/** What claiming the stored harvest brought besides its flowers. */
export interface ButlerClaim {
  exp_total: number;
  level_up?: GardenLevelUpInfo;
}

/** The `follow_type` of two members who follow each other. */
const MUTUAL_FOLLOW = 3;

/** For so long after a claim a push may still tell of what was claimed. */
const CLAIM_ECHO_MS = 15_000;

const {
  Butler5703: ALREADY_HOSTING,
  Butler5704: ALREADY_STOPPED,
  Butler5705: NOTHING_PENDING,
} = QzGardenErrorCode;

const butler = () => dataCenter().butler;
const levelAndQuota = () => ({ level: butler().info?.level ?? 0, quota_remain: butler().quotaRemain });

/** The butler's requests and pushes. Null means that a request failed and the player knows why, or that one is running. */
class ButlerRequests {
  readonly loadPlaymateRecommend = loadPlaymateRecommend;
  readonly requestAddPlaymate = requestAddPlaymate;

  /** The answers to his actions, and pushes about him, are news of it. */
  private readonly _info = new FetchedState(fetchInfo, (info) => butler().updateFromServer(info), {
    isMissing: () => !butler().info,
  });
  private _inited = false;
  private _starting = false;
  private _stopping = false;
  private _confirming = false;
  /** Kept until the claim succeeds, so that the server knows a retry from a second claim. */
  private _pendingRequestId = '';
  private _claimedAt = Number.NEGATIVE_INFINITY;
  private readonly _rounds = new ButlerRounds();
  private readonly _unlocking = new ButlerUnlocking(() => this.loadInfo());

  init(): void {
    if (this._inited) return;
    this._inited = true;
    GFM.EventMgr.on(EWebGameEventBack.WebSocketMessageTrans, (push: unknown) =>
      guarded(
        () => this._onPush(asRecord(push)),
        () => 'A push to the butler',
      ),
    );
  }

  async loadInfo(): Promise<ButlerInfo | null> {
    // Whoever asks may know of a change that came after a load under way had begun.
    this._info.noteNews();
    if (!(await this._info.refresh())) butler().updateFromServer(null);
    return butler().info;
  }

  /** The owner did something that may count towards unlocking the butler. */
  refreshUnlockProgressIfNeeded(reason = 'unknown'): void {
    void this._unlocking.refreshProgress(reason);
  }

  /** The owner planted: the first time is the moment to introduce the butler. */
  enqueueUnlockGuideAutoIfFirstPlant(): void {
    this._unlocking.introduce();
  }

  /** Also null when he was hosting already; the model tells whether he is now. */
  async start(): Promise<Fields | null> {
    if (this._starting) return null;
    this._starting = true;
    let wasHosting = false;
    const data = await gardenApiCall(
      this._post(DaDuzaruAPI.QZ_GARDEN_BUTLER_START, {}),
      '开启托管失败',
      (code) => {
        wasHosting = code === ALREADY_HOSTING;
        return wasHosting;
      },
    );
    this._starting = false;
    if (!data && !wasHosting) return null;
    butler().setHosting(true);
    GardenDataStatics.track(BUTLER_TRACK_KEY.START, levelAndQuota());
    // He has begun at once, which cost quota.
    if (firstOf(data, 'immediate_actions')) void this.loadInfo();
    return data ? asRecord(data) : null;
  }

  /** He stops on this device whatever the server says; the next load tells the truth. */
  async stop(): Promise<boolean> {
    if (this._stopping) return false;
    this._stopping = true;
    const request = this._post(DaDuzaruAPI.QZ_GARDEN_BUTLER_STOP, {});
    await gardenApiCall(request, '停止托管失败', (code) => code === ALREADY_STOPPED);
    this._stopping = false;
    butler().setHosting(false);
    GardenDataStatics.track(BUTLER_TRACK_KEY.STOP, levelAndQuota());
    return true;
  }

  /** Has the first sixteen lands harvested. It shows no toast and leaves the plots as they are. */
  async batchHarvest(landIds: readonly number[]): Promise<ButlerBatchHarvestResult> {
    const land_ids = landIds.filter((landId) => landId > 0).slice(0, BUTLER_BATCH_SIZE);
    if (land_ids.length === 0) return ButlerDataMapper.toBatchHarvestResult(null, -1);
    const answer = await this._post(DaDuzaruAPI.LAND_BUTLER_BATCH_HARVEST, { land_ids });
    const code = numberOf(answer, 'code', -1);
    const result = ButlerDataMapper.toBatchHarvestResult(code === 0 ? firstOf(answer, 'data') : null, code);
    const { pending, quotaRemain, quotaExhausted, lands } = result;
    if (code === 0) {
      butler().updateFromPush(pending, quotaRemain, result.hosting ?? (quotaExhausted ? false : null));
      this.markLandsHandled(lands.map(({ landId }) => landId));
    } else {
      const why = maskCredentials(firstOf(answer, 'error', 'msg'));
      console.warn('[ButlerService] batchHarvest rejected, code:', code, why);
    }
    if (quotaExhausted) butler().setQuotaRemain(0);
    return result;
  }

  /** Settles when the harvested lands have been played as a round. */
  async applyBatchHarvestResult({ lands }: ButlerBatchHarvestResult): Promise<void> {
    if (lands.length > 0) await this._rounds.play(lands);
  }

  isRoundPlaying(): boolean {
    return this._rounds.isPlaying;
  }

  /** Whether the butler has harvested a land in a round that isn't over yet. Its flower may still look ripe. */
  isLandInRound(landId: number): boolean {
    return this._rounds.has(landId);
  }

  /** Pushes about these lands are ignored for a while. */
  markLandsHandled(landIds: readonly number[]): void {
    this._rounds.markLandsHandled(landIds);
  }

  isLandRecentlyHandled(landId: number): boolean {
    return this._rounds.isLandRecentlyHandled(landId);
  }

  /** What the butler harvested while the owner was away; also null if that is nothing. */
  async loadPending(): Promise<ButlerPendingSummary | null> {
    const isOvertaken = this._info.watch();
    const request = gardenGet(DaDuzaruAPI.QZ_GARDEN_BUTLER_PENDING);
    const data = await gardenApiCall(request, '暂存收益加载失败', (code) => code === NOTHING_PENDING);
    if (isOvertaken()) return this.loadPending();
    const pending = ButlerDataMapper.toPendingSummary(firstOf(data, 'pending_summary') ?? data);
    butler().updateFromPush(pending, QUOTA_NOT_GIVEN);
    return pending;
  }

  async confirmPending(): Promise<ButlerClaim | null> {
    if (this._confirming) return null;
    this._confirming = true;
    const isRetry = this._pendingRequestId !== '';
    this._pendingRequestId ||= `butler_confirm_${Date.now()}`;
    const request = this._post(DaDuzaruAPI.QZ_GARDEN_BUTLER_PENDING_CONFIRM, {
      request_id: this._pendingRequestId,
    });
    const data = await gardenApiCall(request, '领取失败，可重试');
    this._confirming = false;
    this._claimedAt = performance.now();
    if (!data) return null;
    this._pendingRequestId = '';
    butler().clearPending();
    // The first try may have claimed what was there then, and he has harvested more since.
    if (isRetry) void this.loadInfo();
    const counts = listOf(data, 'granted_flowers').map((flower) => numberOf(flower, 'count'));
    const flower_count = counts.reduce((sum, count) => sum + count, 0);
    const exp_total = numberOf(data, 'exp_total');
    GardenDataStatics.track(BUTLER_TRACK_KEY.PENDING_CONFIRM, { flower_count, exp_total });
    const levelUp = firstOf(data, 'level_up');
    return { exp_total, level_up: readLevelUp(levelUp) };
  }

  async loadMicProgress(): Promise<ButlerMicProgressItem[] | null> {
    const data = await gardenApiCall(
      gardenGet(DaDuzaruAPI.QZ_GARDEN_BUTLER_MIC_PROGRESS),
      '上麦进度加载失败',
    );
    if (!data) return null;
    GardenDataStatics.track(BUTLER_TRACK_KEY.MIC_PROGRESS_SHOW, { level: butler().info?.level ?? 0 });
    return ButlerDataMapper.toMicProgressItems(listOf(data, 'items'));
  }

  private async _post(path: GardenPath<'json'>, body: Fields): Promise<unknown> {
    const isOvertaken = this._info.watch();
    const answer = await gardenPost(path, body);
    // If news of him came while this answer was on its way, what it says of him may be stale.
    const isReloadDue = isOvertaken();
    this._info.noteNews();
    if (isReloadDue) void this._info.refresh();
    return answer;
  }

  private async _onPush(push: Fields): Promise<void> {
    switch (firstOf(push, 'msgType', 'msg_type')) {
      case EWebSocketMessageType.QZ_GARDEN_BUTLER_HOSTED: {
        this._info.noteNews();
        const { hosting, pending, quotaRemain } = butler();
        const round = ButlerDataMapper.toHostedRound(push);
        if (round) this._rounds.takePushed(round);
        // The push may have been sent before the owner's stop or claim, or before a harvest whose answer came first; a
        // load tells. During a start it is the report of his first round, which often comes before the answer.
        const mayBeOld =
          (!hosting && butler().hosting) ||
          (!pending && butler().pending && performance.now() < this._claimedAt + CLAIM_ECHO_MS) ||
          quotaRemain < butler().quotaRemain;
        if (mayBeOld && !this._starting) void this._info.refresh();
        break;
      }
      case EWebSocketMessageType.PAID_BUILD_RELATION_APPLYING:
        if (push.is_friend === true || push.isFriend === true) await this._unlocking.onPlaymateAgreed(push);
        break;
      case EWebSocketMessageType.MEMBER_FOLLOW:
        if (numberOf(push, ['follow_type', 'followType']) === MUTUAL_FOLLOW)
          this.refreshUnlockProgressIfNeeded('ws:bothFollow');
        break;
      case EWebSocketMessageType.ROOM_RELATION_BIND:
        this.refreshUnlockProgressIfNeeded('ws:relationBind');
    }
  }
}

async function fetchInfo(): Promise<ButlerInfo | null> {
  const request = gardenGet(DaDuzaruAPI.QZ_GARDEN_BUTLER_INFO);
  return ButlerDataMapper.toInfo(await gardenApiCall(request, '管家信息加载失败'));
}

export let ButlerService: ButlerRequests;
eachProgram(() => {
  ButlerService = new ButlerRequests();
});
