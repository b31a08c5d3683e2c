/*
 * Turns each sampled view of the server's round, and its effects for catches and returns, into
 * poses and cargo for the hooks on the stage. The server's trip can be over while the rope on
 * screen is still out, so a return waits in a list that these methods share until its hook is at
 * rest. In a running round RemoteRound calls completeArrived, then follow, then plays the effects,
 * so that a gain is shown before its hook takes the next pose.
 */
import type { MiningHookView } from '#games/mining/core/MiningHookMotion';
import type { MiningRemoteSession } from '#games/mining/core/MiningRemoteSession';
import type { MiningRoundFx, MiningRoundView } from '#games/mining/core/MiningRoundView';
import { oreKindFromWire } from '#games/mining/match/MiningOreConfig';
import { RARE_ORE_KINDS } from '#games/mining/match/miningSettleTexts';
import type { BoardStage } from './BoardStage';
import { type HookController, HookPhase } from './hook/HookController';
import { hookSwingAngleAt, SERVER_HOOK_SWING } from './hook/HookSwing';

type Fx<Type> = Extract<MiningRoundFx, { type: Type }>;

const PHASE_OF_STATE = { swing: HookPhase.Aim, extend: HookPhase.Shoot, retract: HookPhase.Pull } as const;

/**
 * Moves the board's hooks as the server's move. Where the server is ahead, a hook catches up quickly, and its gain
 * is shown when it has arrived.
 */
export class RemoteHooks {
  /** The returns whose hooks are still on their way up. */
  private _pendingReturns: Fx<'returned'>[] = [];
  private _noHookWarned = false;

  constructor(
    private readonly _session: MiningRemoteSession,
    private readonly _stage: BoardStage,
  ) {}

  get isCatchingUp(): boolean {
    return this._stage.hooks.some((hook) => hook.remoteReturning);
  }

  /** The keys of the ores that are still seen in a claw, though the server has counted them. */
  get lateCargo(): string[] {
    return this._stage.hooks.flatMap(({ remoteReturning, caught }) =>
      remoteReturning && caught ? [caught.key] : [],
    );
  }

  dropPending(): void {
    this._pendingReturns = [];
  }

  /**
   * A hook in its catch-up counts as busy until the rope is back at rest length, so its gain waits
   * just as long.
   */
  completeArrived(): void {
    for (const [slot, hook] of this._stage.hooks.entries()) if (!hook.busy) this._completePending(slot);
  }

  follow(view: MiningRoundView): void {
    for (const [slot, hook] of this._stage.hooks.entries()) {
      const pose = view.hooks.find((other) => other.slot === slot);
      if (pose) this._takePose(hook, pose, view);
      else if (view.phase === 'playing') this._fallbackSwing(hook, slot, view);
    }
  }

  showCaught({ slot, oreId, position }: Fx<'caught'>, view: MiningRoundView): void {
    const [hook, ore] = [this._stage.hooks[slot], this._stage.ores.get(oreId)];
    if (!hook || !ore) return;
    // The whole trip came at once, so the hook was never seen to leave.
    if (view.hooks.some((pose) => pose.slot === slot && pose.state === 'swing'))
      hook.applyRemotePose(hook.angle, this._stage.layout.fieldToWorld(position), HookPhase.Pull, true);
    hook.attachCaught(ore);
    hook.playBiteFx(ore.kind);
  }

  showReturned(fx: Fx<'returned'>, view: MiningRoundView): void {
    const hook = this._stage.hooks[fx.slot];
    if (!hook) return;
    const ore = fx.success && fx.harvest ? this._stage.ores.get(fx.harvest.oreId) : null;
    // The message of the catch was lost, but the ore is still seen to come up.
    if (ore && !hook.caught) {
      hook.applyRemotePose(hook.angle, ore.worldPos, HookPhase.Pull, true);
      hook.attachCaught(ore);
    }
    // A rope that is still out begins its quick retraction here, which sets remoteReturning. A
    // hook already at rest is left alone, and its return is completed at once.
    this._callBack(hook, view.hooks.find(({ slot }) => slot === fx.slot)?.angle);
    if (hook.remoteReturning) this._pendingReturns.push(fx);
    else this._completeReturn(fx);
  }

  callAllBack(): void {
    for (const hook of this._stage.hooks) this._callBack(hook);
  }

  private _callBack(hook: HookController, angle = hook.angle): void {
    if (hook.busy) hook.applyRemotePose(angle, null, HookPhase.Aim, false);
  }

  private _takePose(hook: HookController, pose: MiningHookView, view: MiningRoundView): void {
    const { ores, layout } = this._stage;
    const phase = PHASE_OF_STATE[pose.state];
    // The server has fired again before the rope came home. The new pose ends the catch-up, so the
    // old return must first empty the claw and show its gain.
    if (phase === HookPhase.Shoot) this._completePending(pose.slot);
    const target = phase === HookPhase.Aim ? null : layout.fieldToWorld(pose.position);
    const carried = view.carriedOres.find(({ ownerMemberId }) => ownerMemberId === pose.memberId);
    // Only a pulling hook has cargo. The pose's own target goes first, then the ore that the view
    // lists as carried by the same member.
    const cargoKey = phase === HookPhase.Pull ? pose.targetOreId || carried?.oreId || '' : '';
    hook.applyRemotePose(pose.angle, target, phase, cargoKey !== '', pose.speed);
    // An aiming pose names no cargo, so going on would take the ore out of the claw halfway up.
    if (hook.remoteReturning) return;
    const former = hook.caught;
    hook.attachCaught(ores.get(cargoKey));
    // Letting go puts the ore back onto the field, so one that has come home must also be removed,
    // or it would lie there again.
    if (former && phase === HookPhase.Aim) ores.removeByKey(former.key);
  }

  private _fallbackSwing(hook: HookController, slot: number, view: MiningRoundView): void {
    const periodMs = view.motionRule.swingPeriodMs;
    // Slot 1 runs half a period ahead of slot 0: with a period of 2000 ms that is 1000 ms.
    const angle = hookSwingAngleAt(view.elapsedMs + (slot * periodMs) / 2, {
      ...SERVER_HOOK_SWING,
      periodMs,
    });
    hook.applyRemotePose(angle, null, HookPhase.Aim, false);
    // Before the first snapshot there is nothing to complain of.
    if (view.hooks.length > 0 || view.mapRevision <= 0 || this._noHookWarned) return;
    this._noHookWarned = true;
    console.warn(
      '[MiningGameBoard] 服务端未下发钩子姿态（hooks 为空或 member_id 不匹配），已按冻结曲线本地兜底摆动；请查快照 hooks 字段',
      { elapsedMs: Math.round(view.elapsedMs), mySlot: this._session.mySlot },
    );
  }

  private _completePending(slot: number): void {
    const due = this._pendingReturns.filter((fx) => fx.slot === slot);
    // Taken off the list first, so that no return is completed twice.
    this._pendingReturns = this._pendingReturns.filter((fx) => fx.slot !== slot);
    for (const fx of due) this._completeReturn(fx);
  }

  private _completeReturn({ slot, success, harvest }: Fx<'returned'>): void {
    const { hooks, ores, hud } = this._stage;
    // The slot has a hook, since both callers start from one.
    const hook = hooks[slot]!;
    hook.attachCaught(null);
    if (slot === this._session.mySlot) hud.tipOnReturn(success && harvest ? harvest.coin : null);
    if (!success || !harvest) return;
    const { oreId, coin, silver, category, spec, kind } = harvest;
    // A hook that arrived in time has lost its ore already.
    const oreKind = ores.get(oreId)?.kind ?? oreKindFromWire(category, spec, kind === 'chest');
    ores.removeByKey(oreId);
    this._stage.showGain(slot, hook.oreGripWorld, { coin, silver, rare: RARE_ORE_KINDS.has(oreKind) });
  }
}
