import type { Dice } from './Dice';
import type { Damage } from './script';

const valueAt = (whole: object, keys: string[]) => keys.reduce<unknown>((at, key) => Object(at)[key], whole);
const shapeOf = (value: unknown) => (Array.isArray(value) ? 'list' : typeof value);

function pathsIn(value: unknown, path: string): string[] {
  const inner = value && typeof value === 'object' ? Object.entries(value) : [];
  return [path, ...inner.flatMap(([key, member]) => pathsIn(member, `${path}.${key}`))];
}

/** Picks a field of an answer to be dropped, or to become null or something of another type. */
export function inventDamage(dice: Dice, answer: { data?: unknown }): Damage {
  // Each field is as likely as any other, however long the lists are.
  const paths = pathsIn(answer.data, 'data');
  const fieldOf = (path: string) => path.replace(/\.\d+/g, '.*');
  const field = dice.oneOf([...new Set(paths.map(fieldOf))]);
  const path = dice.oneOf(paths.filter((other) => fieldOf(other) === field));
  const old = valueAt(answer, path.split('.'));
  const wrong = [typeof old === 'number' ? String(old) : 7, 'x', true, [], {}].filter(
    (value) => shapeOf(value) !== shapeOf(old),
  );
  return dice.oneOf<Damage>([[path], [path, null], [path, dice.oneOf(wrong)]]);
}

export function spoil(answer: object, [path, ...value]: Damage): void {
  const keys = path.split('.');
  const last = keys.pop()!;
  const holder = valueAt(answer, keys);
  if (!holder || typeof holder !== 'object') return;
  if (value.length > 0) Reflect.set(holder, last, structuredClone(value[0]));
  else if (Array.isArray(holder)) holder.splice(Number(last), 1);
  else Reflect.deleteProperty(holder, last);
}
