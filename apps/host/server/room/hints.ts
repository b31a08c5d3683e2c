import { HINT_PUSH } from './hintPush';
import { type Member, type Room, tell } from './Room';

const REPEAT_MS = 20_000;

const lastHints = new WeakMap<Member, { text: string; at: number }>();

/**
 * Has a person's host say what to do next, where the game doesn't. Call it once a second for as long as it is due:
 * it is repeated now and then, since the first one may come while the game is still covered. An empty text takes it away.
 */
export function hint(room: Room, member: Member, text: string): void {
  const at = room.world.now();
  const last = lastHints.get(member) ?? { text: '', at };
  if (member.isCompanion || (last.text === text && (!text || at - last.at < REPEAT_MS))) return;
  lastHints.set(member, { text, at });
  tell(room, HINT_PUSH, { text, isRepeated: true }, [member]);
}
