/*
 * Shows a seat's relation button for an action and picks its look by kind and state; a disabled
 * action stays visible with faint words.
 */
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import type { MicRelationAction } from '#games/mining/api/MiningRelationApi';

export const RELATION_ART = 'mining/ui/room/mic/relation';

/** Shows on a seat's "RelationButton" how one can get closer to its member; null hides it. */
export function showRelationAction(button: Node, action: MicRelationAction | null): void {
  // Set even for null, because MicSeatView reads this flag to decide whether the name shares its
  // row.
  button.active = action !== null;
  if (!action) return;
  // The suffix joins kind and state: a disabled intimacy action gives "_v2_unable".
  const { text, enabled, kind } = action;
  const look = `${kind === 'intimacy' ? '_v2' : ''}${enabled ? '' : '_unable'}`;
  void setPicture(button.child('Background'), `${RELATION_ART}/public_live_ic_add_friend6_bg${look}`);
  componentIn(button, 'Text', Label).set({ text }).node.opacity = enabled ? 255 : 77;
}
