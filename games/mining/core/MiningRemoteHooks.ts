import {
  angleOf,
  DEFAULT_MINING_MOTION_RULE,
  directionOf,
  hookReturnSpeed,
  type MotionRule,
  type Point,
} from '#games/mining/match/MiningMath';
import {
  hookSwingAngle,
  type MiningHookView,
  type MiningRemoteHook,
  movingHookView,
  ropeBetween,
  SWING_ANCHORS,
  swingingHookView,
} from './MiningHookMotion';
import {
  type HookFired,
  type HookReturned,
  MiningHook,
  type MiningState,
  type OreCaught,
} from './MiningMessages';
import type { MiningOreMap } from './MiningOreMap';
import type { MirrorLog } from './MirrorLog';
import { NO_SLOT, slotOf } from './slotOf';

/** How long a shot is shown that the server hasn't confirmed. */
const PREDICTION_MS = 2000;

const ORIGIN: Point = { x: 0, y: 0 };
const BLANK_HOOK = MiningHook.read(undefined);

/**
 * The two hooks of a mirrored round: as the server last told, and with the local player's shot ahead of it. An
 * event may come without the state of its hook, which is then worked out from what the event does say.
 */
export class MiningRemoteHooks {
  motionRule: Readonly<MotionRule> = DEFAULT_MINING_MOTION_RULE;
  private _bySlot: (MiningRemoteHook | undefined)[] = [];
  private readonly _warnedSlots = new Set<number>();

  constructor(
    private readonly _players: readonly string[],
    private readonly _ores: MiningOreMap,
    private readonly _log: MirrorLog,
  ) {}

  get count(): number {
    return this._known.length;
  }

  isSwinging(slot: number): boolean {
    return this._bySlot[slot]?.state === 'swing';
  }

  /** Where the hooks are at that time. A shot that has waited too long for the server is taken back. */
  sample(elapsedMs: number): MiningHookView[] {
    return this._known.map((hook) => {
      if (hook.predictedAtElapsedMs !== undefined && !isFreshShot(hook, elapsedMs)) bringHome(hook);
      return hook.state === 'swing'
        ? swingingHookView(hook, this._swingAngleOf(hook, elapsedMs))
        : movingHookView(hook, elapsedMs);
    });
  }

  predictShot(slot: number, elapsedMs: number): void {
    const hook = this._bySlot[slot];
    if (!hook) return;
    const angle = this._swingAngleOf(hook, elapsedMs);
    this._bySlot[slot] = {
      ...hook,
      state: 'extend',
      angle,
      direction: directionOf(angle),
      speed: this.motionRule.extendSpeed,
      targetOreId: '',
      captureId: '',
      segmentEndsNs: 0,
      position: hook.anchor,
      positionElapsedNs: elapsedMs * 1e6,
      predictedAtElapsedMs: elapsedMs,
    };
  }

  cancelPredictedShot(slot: number): void {
    const hook = this._bySlot[slot];
    if (hook?.predictedAtElapsedMs !== undefined) bringHome(hook);
  }

  /**
   * Takes over the hooks of a snapshot. Where it has one swinging on as before, it may just not have seen a shot
   * yet; `isNewer` says whether the hook known here stays then.
   */
  takeState(state: MiningState, isNewer: (known: MiningRemoteHook) => boolean): void {
    const periodNs = this.motionRule.swingPeriodMs * 1e6;
    const old = this._bySlot;
    this._bySlot = [];
    for (const hook of state.hooks) {
      const known = old[slotOf(this._players, hook.memberId, hook.anchor)];
      const swingsOn =
        known &&
        hook.state === 'swing' &&
        Math.abs((hook.swingStartedNs - known.swingStartedNs) % periodNs) < 1;
      if (swingsOn && isNewer(known)) this._bySlot[known.slot] = known;
      else this._takeHook(hook, state.elapsedNs);
    }
    for (const { state, targetOreId, memberId } of this._known) {
      if (state === 'retract' && targetOreId) this._ores.carry(targetOreId, memberId);
    }
  }

  /** Confirms the player's shot, also when the hook that comes along names nobody. */
  takeFired(slot: number, { hook, memberId, anchor, direction, speed, effectiveElapsedNs }: HookFired): void {
    if (hook) this._takeHook(hook, effectiveElapsedNs);
    else {
      const angle = angleOf(direction.x, direction.y);
      const shot = { ...BLANK_HOOK, memberId, anchor, position: anchor, angle, direction };
      this._put(slot, { ...shot, state: 'extend' }, effectiveElapsedNs);
    }
    const shown = this._bySlot[slot];
    if (!shown) return;
    if (speed > 0 && !(hook && hook.speed > 0)) shown.speed = speed;
    shown.predictedAtElapsedMs = undefined;
  }

  takeCaught(slot: number, caught: OreCaught): void {
    const { hook, memberId, position, oreId, captureId, retractSpeed, contactElapsedNs } = caught;
    const pulling = {
      state: 'retract',
      position,
      targetOreId: oreId,
      captureId,
      speed: retractSpeed > 0 ? retractSpeed : (hook?.speed ?? 0),
    } as const;
    if (hook) this._takeHook({ ...hook, ...pulling }, contactElapsedNs);
    else if (slot !== NO_SLOT) {
      const { anchor = SWING_ANCHORS[slot]!, swingStartedNs = 0 } = this._bySlot[slot] ?? {};
      const angle = angleOf(position.x - anchor.x, position.y - anchor.y);
      const made = { ...BLANK_HOOK, memberId, anchor, angle, swingStartedNs };
      this._put(slot, { ...made, ...pulling }, contactElapsedNs);
    }
  }

  takeReturned(slot: number, { hook, returnedAtNs }: HookReturned): void {
    const known = this._bySlot[slot];
    if (hook) this._takeHook(hook, returnedAtNs);
    else if (known) bringHome(known);
  }

  private get _known(): MiningRemoteHook[] {
    return this._bySlot.filter((hook) => hook !== undefined);
  }

  /** Takes over a hook as the server had it at that time. */
  private _takeHook(hook: MiningHook, atNs: number): void {
    const { memberId } = hook;
    if (!memberId) return;
    const slot = slotOf(this._players, memberId);
    if (slot === NO_SLOT) this._log.skip('hook', 'unknown_member', { memberId });
    else this._put(slot, hook, atNs);
  }

  /** Fills in what the record leaves out, so that the hook can be moved on from it. */
  private _put(slot: number, hook: MiningHook, atNs: number): void {
    const { memberId, state } = hook;
    const anchor = isFinitePoint(hook.anchor) ? hook.anchor : SWING_ANCHORS[slot]!;
    const position = isFinitePoint(hook.position) ? hook.position : anchor;
    const aim = directionOf(Number.isFinite(hook.angle) ? hook.angle : 0);
    const { direction } =
      state === 'retract' ? ropeBetween(anchor, position, aim) : ropeBetween(ORIGIN, hook.direction, aim);

    const cargo = this._ores.cargoOf(memberId, hook.targetOreId);
    let { targetOreId, captureId } = hook;
    if (state === 'retract') {
      const old = this._bySlot[slot];
      targetOreId ||= cargo?.oreId ?? (old?.state === 'retract' ? old.targetOreId : '');
      captureId ||= old?.targetOreId === targetOreId ? old.captureId : '';
    }
    const usualSpeed = state === 'extend' ? this.motionRule.extendSpeed : hookReturnSpeed(cargo?.weight ?? 0);
    this._bySlot[slot] = {
      memberId,
      slot,
      anchor,
      state,
      angle: Number.isFinite(hook.angle) ? hook.angle : angleOf(direction.x, direction.y),
      direction,
      speed: hook.speed > 0 ? hook.speed : usualSpeed,
      targetOreId,
      captureId,
      swingStartedNs: hook.swingStartedNs,
      segmentEndsNs: hook.segmentEndsNs,
      position,
      positionElapsedNs: atNs || hook.segmentStartedNs,
    };
  }

  /** A swing that is said to begin in the future would stand still until then, so it counts from 0. */
  private _swingAngleOf({ slot, swingStartedNs }: MiningRemoteHook, elapsedMs: number): number {
    const elapsedNs = elapsedMs * 1e6;
    const ahead = swingStartedNs > elapsedNs + 1e6;
    if (ahead && !this._warnedSlots.has(slot)) {
      this._warnedSlots.add(slot);
      this._log.skip('hook', 'swing_anchor_ahead', { slot, startedNs: swingStartedNs, elapsedNs });
    }
    return hookSwingAngle(slot, elapsedMs, ahead ? 0 : swingStartedNs, this.motionRule.swingPeriodMs);
  }
}

/** Whether the hook shows a local shot that the server may yet confirm. */
export function isFreshShot({ predictedAtElapsedMs }: MiningRemoteHook, elapsedMs: number): boolean {
  return predictedAtElapsedMs !== undefined && elapsedMs - predictedAtElapsedMs <= PREDICTION_MS;
}

/** The hook swings again, in the swing's old phase. */
function bringHome(hook: MiningRemoteHook): void {
  hook.state = 'swing';
  hook.speed = 0;
  hook.targetOreId = '';
  hook.captureId = '';
  hook.position = hook.anchor;
  hook.predictedAtElapsedMs = undefined;
}

function isFinitePoint({ x, y }: Point): boolean {
  return Number.isFinite(x) && Number.isFinite(y);
}
