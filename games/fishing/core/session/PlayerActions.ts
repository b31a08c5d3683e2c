import { numberOf, textOf } from '#framework/core/helpers/record';
import { RoomStay } from '#framework/room/RoomStay';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import type { FishingStateMachine } from '#games/fishing/core/FishingStateMachine';
import { toBarPosBp } from '#games/fishing/core/fishingFields';
import type { FishingMockDriver } from '#games/fishing/core/mock/FishingMockDriver';
import { FishingApi } from '#games/fishing/core/net/FishingApi';
import { envelopeOfAnswer } from '#games/fishing/core/net/FishingImEnvelope';
import { isOffline } from './isOffline';
import type { RoomLoader } from './RoomLoader';

type Gesture = FishingPhase.Cast | FishingPhase.Reel;

/** What the two players do, as requests. A gesture shows at once; what it earns is the server's word. */
export class PlayerActions {
  /** The gesture requests in flight, by their phase. A stop waits for its gesture, so the server sees them in order. */
  private readonly _gestureTasks = new Map<Gesture, Promise<unknown>>();

  constructor(
    private readonly _sm: FishingStateMachine,
    private readonly _mock: FishingMockDriver,
    private readonly _room: RoomLoader,
  ) {}

  async toggleReady(seat: number): Promise<void> {
    const { model } = this._sm;
    const flag = seat === 2 ? 'ready2' : 'ready3';
    const ready = !model[flag];
    if (isOffline(model)) return this._mock.setReady(seat, ready);
    const reply = await this._inThisStay(FishingApi.ready(ready));
    if (!reply) return;
    const ver = numberOf(reply, 'ver');
    const isOvertaken = ver > 0 && ver < model.ver;
    if (!isOvertaken) model.patch({ [flag]: ready });
    const phase = textOf(reply, 'phase');
    if (phase) this._sm.applyImEvent({ ...envelopeOfAnswer(phase, reply), ver: reply.ver });
  }

  beginCastGesture(): void {
    const { model } = this._sm;
    const { canOperateCast, selfSeat: seat, phase } = model;
    const pending = this._gestureTasks.has(FishingPhase.Cast);
    if (!canOperateCast || phase !== FishingPhase.Cast || pending) {
      console.warn('[FishingSession] 跳过 cast_gesture', { canOperateCast, seat, phase, pending });
      return;
    }
    model.emitGesture({ kind: 'cast_start', local: true });
    this._sendGesture(phase, FishingApi.castGesture);
  }

  async doCast(position: number): Promise<void> {
    const { model } = this._sm;
    if (isOffline(model)) return this._mock.cast(position);
    await this._gestureTasks.get(FishingPhase.Cast);
    const { phase, roundId, roundNo } = model;
    if (phase !== FishingPhase.Cast) return;
    const reply = await this._inThisStay(FishingApi.cast(toBarPosBp(position), undefined, roundId));
    // In a later round it would take the player's turn away.
    if (model.roundId === roundId && model.roundNo === roundNo) this._sm.applyCastWriteback(reply);
  }

  beginReelGesture(): void {
    const { model } = this._sm;
    const { canOperateReel, selfSeat: seat, phase } = model;
    if (!canOperateReel || phase !== FishingPhase.Reel) {
      console.warn('[FishingSession] 跳过 reel_gesture', { canOperateReel, seat, phase });
      return;
    }
    model.emitGesture({ kind: 'reel_press', local: true, hitSeq: 0 });
    if (!this._gestureTasks.has(phase)) this._sendGesture(phase, FishingApi.reelGesture);
    else console.warn('[FishingSession] 上一次 reel_gesture 未回包，只播表现不重复请求', { seat });
  }

  endReelGestureVisual(barPosBp: number): void {
    this._sm.model.emitGesture({ kind: 'reel_release', local: true, barPosBp });
  }

  async doReel(position: number): Promise<void> {
    const { model } = this._sm;
    const barPosBp = toBarPosBp(position);
    this.endReelGestureVisual(barPosBp);
    if (isOffline(model)) return this._mock.reel(position);
    await this._gestureTasks.get(FishingPhase.Reel);
    if (model.phase !== FishingPhase.Reel) {
      console.warn('[FishingSession] 松手时已离开 reel 阶段，跳过 /reel', model.phase);
      return;
    }
    this._sm.applyReelWriteback(await this._inThisStay(FishingApi.reel(barPosBp, undefined, model.roundId)));
  }

  /** A request that outlasts its phase runs on, but holds up no later gesture. */
  forgetGesturesOutside(phase: FishingPhase): void {
    for (const gesture of this._gestureTasks.keys())
      if (gesture !== phase) this._gestureTasks.delete(gesture);
  }

  /** Null for an answer that comes after the room was left: its phase and version aren't the next room's. */
  private async _inThisStay<T>(request: Promise<T>): Promise<T | null> {
    const stay = RoomStay.current;
    const reply = await request;
    if (stay.isOver) return null;
    this._room.noteAnswer();
    return reply;
  }

  private _sendGesture(gesture: Gesture, send: typeof FishingApi.castGesture): void {
    const { model } = this._sm;
    if (isOffline(model)) return;
    const task = send(undefined, model.roundId).then(() => {
      if (this._gestureTasks.get(gesture) === task) this._gestureTasks.delete(gesture);
    });
    this._gestureTasks.set(gesture, task);
  }
}
