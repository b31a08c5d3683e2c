import { App } from '#framework/core/App';
import { type Fields, toNumber } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { gradeFloatLabel } from '#games/fishing/core/FishingHitLogic';
import type { FishingModel, FishingPatch } from '#games/fishing/core/FishingModel';
import { FISH_HP_MAX_DEFAULT, FishingPhase } from '#games/fishing/core/FishingPhase';
import type { FishingStateMachine } from '#games/fishing/core/FishingStateMachine';
import type { FishingGrade } from '#games/fishing/core/FishingTypes';
import { toBarPosBp } from '#games/fishing/core/fishingFields';
import {
  DEFAULT_ROD_BONUS_BP,
  gradeAt,
  judgeCast,
  judgeHit,
  MATCH_SECONDS,
  NORMAL_FISH_COIN,
  RARE_FISH_COIN,
  rareLevelOf,
  silverOf,
} from './matchRules';

const FULL_HP = { hp: FISH_HP_MAX_DEFAULT, hpMax: FISH_HP_MAX_DEFAULT };
const NO_GRADES = { castRating: '', lastReelRating: '', lastResult: '' } as const;
const WARNING_SECONDS = [60, 30];

/** A developer's tool: plays the server's part of a match on the device alone. It acts only when called. */
export class FishingMockDriver {
  private readonly _timerManager = App.instance.timerManager;
  /** A phase has one next step at a time; the match's clock runs beside it. 0 for none. */
  private readonly _timers = { step: 0, clock: 0 };
  private _running = false;
  private _fishIndex = 0;
  private _reelStartedAt = 0;
  private _ver = 1;
  private _hitSeq = 0;

  constructor(private readonly _sm: FishingStateMachine) {}

  /** Opens a lobby in which this device plays both seats. */
  startIdleLobby(): void {
    this.dispose();
    this._fishIndex = 0;
    this._hitSeq = 0;
    this._ver = 1;
    this._sm.applyPhase(FishingPhase.Ready, {
      ...FULL_HP,
      ...NO_GRADES,
      roundId: `mock_${Date.now()}`,
      ver: 1,
      selfSeat: 3,
      mockSolo: true,
      ready2: false,
      ready3: false,
      rodBonusBp: DEFAULT_ROD_BONUS_BP,
      pondId: 'xihu',
      currentFishCoin: 0,
      roundFishCoin: 0,
      catchList: [],
      gameRemainSec: MATCH_SECONDS.match,
      statusText: 'Mock：单机可点双方操作，先点准备',
    });
  }

  setReady(seat: number, ready: boolean): void {
    const model = this._model;
    const flag = { [seat === 2 ? 'ready2' : 'ready3']: ready };
    if (model.phase === FishingPhase.Countdown && !ready) {
      this.clearTimers();
      this._sm.applyPhase(FishingPhase.Ready, { ...flag, statusText: '倒计时取消，已回到准备' });
      Toast.show('倒计时已取消');
    } else if (model.phase === FishingPhase.Ready || model.phase === FishingPhase.Countdown) {
      model.patch(flag);
      const word = (isReady: boolean) => (isReady ? '已准备' : '未准备');
      if (model.bothReady && model.phase === FishingPhase.Ready) this._countDown();
      else model.patch({ statusText: `准备中 2麦:${word(model.ready2)} / 3麦:${word(model.ready3)}` });
    }
  }

  readyBoth(): void {
    this._model.patch({ ready2: true, ready3: true });
    if (this._model.phase === FishingPhase.Ready) this._countDown();
  }

  cast(cursor: number): void {
    const model = this._model;
    if (model.phase !== FishingPhase.Cast) return;
    if (!model.canOperateCast) {
      Toast.show('当前不是抛竿者');
      return;
    }
    const grade = gradeAt(cursor);
    const payload = judgeCast({ ...this._stop(grade, cursor, model.casterId), hpMax: FISH_HP_MAX_DEFAULT });
    this._send('wait_hook', payload);
    model.patch({ statusText: `抛竿结果：${gradeFloatLabel(grade)}` });
    Toast.show(`抛竿：${gradeFloatLabel(grade)}`);
    this._next(MATCH_SECONDS.flight, () => this._awaitBite());
  }

  reel(cursor: number): void {
    if (this._model.phase !== FishingPhase.Reel) return;
    if (this._model.canOperateReel) this._hit(gradeAt(cursor), cursor);
    else Toast.show('当前不是拉杆者');
  }

  /** A hit of this grade, in any phase. */
  debugHit(grade: FishingGrade): void {
    if (this._model.phase !== FishingPhase.Reel) this._hook(this._model.hp);
    this._hit(grade, 0.5);
  }

  forceSettle(): void {
    this.dispose();
    const { roundFishCoin, catchList } = this._model;
    const statusText = `结算：本场鱼币 ${roundFishCoin}，共 ${catchList.length} 条`;
    this._sm.applyPhase(FishingPhase.Settle, { statusText });
    Toast.show('本局结束（Mock）');
  }

  clearTimers(): void {
    for (const id of Object.values(this._timers)) this._timerManager.clearTimer(id);
  }

  dispose(): void {
    this.clearTimers();
    this._running = false;
  }

  private get _model(): FishingModel {
    return this._sm.model;
  }

  private get _rodBonusBp(): number {
    return Math.max(0, this._model.rodBonusBp || Math.round(10_000 * this._model.rodBonus));
  }

  private _countDown(): void {
    this.clearTimers();
    const seconds = MATCH_SECONDS.countdown;
    const statusText = `游戏即将开始（${seconds}s）`;
    this._sm.applyPhase(FishingPhase.Countdown, { phaseDurationSec: seconds, statusText });
    Toast.show('游戏即将开始');
    this._next(seconds, () => this._startMatch());
  }

  private _startMatch(): void {
    this._running = true;
    const gameRemainSec = MATCH_SECONDS.match;
    this._model.patch({ gameRemainSec, roundFishCoin: 0, catchList: [], statusText: '对局开始' });
    this._timers.clock = this._timerManager.setInterval(() => this._tick(), 1);
    this._awaitCast();
  }

  private _tick(): void {
    const gameRemainSec = Math.max(0, this._model.gameRemainSec - 1);
    this._model.patch({ gameRemainSec });
    if (WARNING_SECONDS.includes(gameRemainSec)) Toast.show(`游戏剩余 ${gameRemainSec} 秒`);
    if (gameRemainSec === 0) this.forceSettle();
  }

  private _awaitCast(): void {
    if (!this._running) return;
    if (this._model.gameRemainSec <= 0) {
      this.forceSettle();
      return;
    }
    this._sm.applyPhase(FishingPhase.Cast, {
      ...NO_GRADES,
      phaseDurationSec: MATCH_SECONDS.cast,
      lastDamage: 0,
      statusText: '抛竿阶段：点击【抛竿】',
    });
    this._next(MATCH_SECONDS.cast, () => this.cast(0.5));
  }

  private _awaitBite(): void {
    const count = ++this._fishIndex;
    const rareLevel = rareLevelOf(count);
    this._sm.applyPhase(FishingPhase.WaitBite, {
      ...FULL_HP,
      phaseDurationSec: MATCH_SECONDS.bite,
      fishId: `mock_fish_${count}`,
      fishName: `${rareLevel ? '稀有鱼#' : '普通鱼#'}${count}`,
      rare: rareLevel !== '',
      rareLevel,
      fishCoinReward: rareLevel ? RARE_FISH_COIN : NORMAL_FISH_COIN,
      statusText: '等待鱼儿上钩…',
    });
    this._next(MATCH_SECONDS.bite, () => this._awaitHits());
  }

  private _awaitHits(): void {
    this._hook(this._model.hpMax, Date.now() + 1000 * MATCH_SECONDS.reel);
    Toast.show('拉！');
    this._next(MATCH_SECONDS.reel, () => this._showResult({ lastResult: 'escape', statusText: '' }));
  }

  private _hook(hp: number, deadlineMs = 0): void {
    const { hpMax, castBonusBp, rodBonusBp } = this._model;
    this._reelStartedAt = Date.now();
    this._hitSeq = 0;
    const bonuses = { cast_bonus_bp: castBonusBp, rod_bonus_bp: rodBonusBp || DEFAULT_ROD_BONUS_BP };
    this._send('reel', { hit_seq: 0, hp_max: hpMax, hp_left: hp, ...bonuses }, deadlineMs);
  }

  private _hit(grade: FishingGrade, cursor: number): void {
    const { castRating, hp, hpMax, reelerId } = this._model;
    const fight = { castGrade: castRating || 'normal', hp, hpMax, hitSeq: ++this._hitSeq };
    const payload = judgeHit({ ...this._stop(grade, cursor, reelerId), ...fight });
    this._send('reel', payload);
    if (payload.finished) this._land();
  }

  private _land(): void {
    const { fishName, fishCoinReward: fishCoin, fishIcon, rare, rareLevel, catchList } = this._model;
    const silverReward = silverOf(rareLevel);
    const order = catchList.length + 1;
    this._showResult({
      lastResult: 'catch',
      catchList: [...catchList, { order, fishName, fishCoin, rare, rareLevel, fishIcon, silverReward }],
      roundFishCoin: this._model.roundFishCoin + fishCoin,
      currentFishCoin: this._model.currentFishCoin + fishCoin,
      fishSilver: silverReward,
      reelDurationSec: Math.max(1, Math.round((Date.now() - this._reelStartedAt) / 1000)),
      statusText: `捕获 ${fishName} +${fishCoin} 鱼币`,
    });
    Toast.show(`捕获成功 +${fishCoin}`);
  }

  private _showResult(fields: FishingPatch): void {
    this._sm.applyPhase(FishingPhase.FishResult, { ...fields, phaseDurationSec: MATCH_SECONDS.result });
    this._next(MATCH_SECONDS.result, () => this._awaitCast());
  }

  private _stop(grade: FishingGrade, cursor: number, memberId: string) {
    return { grade, barPosBp: toBarPosBp(cursor), actorId: toNumber(memberId), rodBonusBp: this._rodBonusBp };
  }

  private _send(event: string, payload: Fields, deadlineMs = 0): void {
    // A room state may have set the model's version ahead of this one.
    this._ver = Math.max(this._ver, this._model.ver) + 1;
    const game_id = this._model.roundId;
    this._sm.applyImEvent({ event, ver: this._ver, game_id, phase_deadline_ms: deadlineMs, payload });
  }

  /** Plans the next step in place of the one that was planned. */
  private _next(seconds: number, step: () => void): void {
    this._timerManager.clearTimer(this._timers.step);
    this._timers.step = this._timerManager.setTimeout(step, seconds);
  }
}
