import type { Component } from '#engine/scene/Component';
import { Node } from '#engine/scene/Node';
import { Skeleton } from '#engine/view/Skeleton';
import { App } from '#framework/core/App';
import { AudioID } from '#games/garden/AudioID';

export const BUILD_EFFECT_SPINE = 'spine/daduzaru/effects/build_upgrade/buildUpgrade';
const ANIMATION = 'buildUpgrade';
/** Seconds before the effect's end at which its flash hides the building. */
const SWITCH_LEAD = 0.28;

/**
 * Plays hammer and dust over a building, and calls `switchLook` once: behind the flash, or at once where the effect
 * can't be had. It runs on the owner's timers, so it also ends when the effect's node is destroyed.
 */
export async function playBuildEffect(
  owner: Component,
  building: Node,
  switchLook: () => void,
): Promise<void> {
  const effect = building.addChild(new Node('BuildUpgradeEffect')).addComponent(Skeleton);
  await effect.loadInTime(BUILD_EFFECT_SPINE);
  const animation = effect.hasAnimation(ANIMATION) ? ANIMATION : (effect.animations[0] ?? '');
  if (effect.play(animation, false)) {
    void App.instance.audioManager.playSFX(AudioID.SFX_BuildingBuild);
    const seconds = effect.durationOf(animation);
    const lead = seconds > SWITCH_LEAD ? SWITCH_LEAD : 0;
    await owner.wait(seconds - lead);
    if (owner.isValid) switchLook();
    await owner.wait(lead);
  } else if (owner.isValid) {
    console.warn('[GardenBuildingArea] build upgrade spine has no playable animation');
    switchLook();
  }
  if (effect.isValid) effect.node.destroy();
}
