import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { Sprite } from '#engine/view/Sprite';
import { componentIn } from '#framework/ui/componentIn';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';

/** What an empty player seat offers for finding a guest. Without a text it offers nothing. */
export interface GuestOffer {
  text: string;
  enabled: boolean;
  action: 'summon' | 'findGuest';
  /** The task points that it earns. */
  score: number;
}

export const NO_OFFER: GuestOffer = { text: '', enabled: false, action: 'findGuest', score: 0 };

/** Shows an offer on a player seat's summon button ("GuestAction") or on its find-guest button ("FindAction"). */
export function showGuestOffer(seat: Node, { text, enabled, action, score }: GuestOffer): void {
  setShown(seat, 'GuestAction', text !== '' && action === 'summon');
  setShown(seat, 'FindAction', text !== '' && action === 'findGuest');
  if (!text) return;
  const name = action === 'summon' ? 'GuestAction' : 'FindAction';
  write(seat, `${name}/Text`, text);
  write(seat, `${name}/Score/Text`, `+${score}分`);
  setShown(seat, `${name}/Score`, enabled && score > 0);
  if (action === 'findGuest') {
    setShown(seat, 'FindAction/Cooldown', !enabled);
    return;
  }
  componentIn(seat, name, Sprite).enabled = enabled;
  for (const part of ['Text', 'Icon']) setShown(seat, `${name}/${part}`, enabled);
  for (const part of ['SummonCooldown', 'SummonCountdown']) setShown(seat, `${name}/${part}`, !enabled);
  componentIn(seat, 'SummonCountdown', Label).set({ text, fontSize: text.startsWith('冷却中') ? 28 : 30 });
}
