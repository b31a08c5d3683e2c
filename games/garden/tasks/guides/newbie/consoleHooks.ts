/*
 * Hangs the step list and three functions on globalThis and takes them away when the owner ends.
 * Step jumps go through the given guide, withdraw jumps straight to jumpWithdrawWithGuide.
 */
import type { Component } from '#engine/scene/Component';
import { DaDuzaruNewbieGuideV2Steps, type GuideV2StepId } from './DaDuzaruNewbieGuideV2Types';
import { FIRST_TIER, jumpWithdrawWithGuide } from './withdraw/jumpWithdrawWithGuide';

/** Lets a developer call up the guide's steps from the console, for as long as the owner lives. */
export function installConsoleHooks(
  owner: Component,
  guide: { jumpTo(stepId: GuideV2StepId): unknown; showWithdraw188(): unknown },
): void {
  const hooks = {
    __daDuzaruGuideV2Steps: DaDuzaruNewbieGuideV2Steps,
    __daDuzaruGuideV2JumpTo(wanted: unknown) {
      // Console input is untyped; the search turns it into a known step id, and anything else only
      // warns.
      const stepId = DaDuzaruNewbieGuideV2Steps.find((step) => step === wanted);
      if (stepId) guide.jumpTo(stepId);
      else console.warn('[NewbieGuideV2] unknown stepId', wanted, 'valid:', DaDuzaruNewbieGuideV2Steps);
    },
    __daDuzaruGuideV2JumpWithdraw: (type = FIRST_TIER) =>
      jumpWithdrawWithGuide({ type, highlight_first_tier: type === FIRST_TIER }),
    __daDuzaruGuideV2ShowWithdraw188: guide.showWithdraw188,
  };
  Object.assign(globalThis, hooks);
  owner.atEnd(() => {
    // A later install may have replaced a hook under the same name, and that one has to stay.
    for (const [name, hook] of Object.entries(hooks))
      if (Reflect.get(globalThis, name) === hook) Reflect.deleteProperty(globalThis, name);
  });
}
