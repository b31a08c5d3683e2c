import type { ComponentClass } from '#engine/scene/Component';
import { BaseUI } from '#framework/ui/BaseUI';

/** Puts the records that files export into one. Two files must not name the same thing. */
export function merged<T>(files: Record<string, Record<string, T>>): Record<string, T> {
  const all: Record<string, T> = {};
  for (const [file, record] of Object.entries(files)) {
    for (const [name, value] of Object.entries(record)) {
      if (name in all) throw new Error(`${file} has "${name}", which another file has already`);
      all[name] = value;
    }
  }
  return all;
}

/** The screens among everything that files export, by class name. */
export function screensIn(files: Record<string, Record<string, unknown>>): Record<string, ComponentClass> {
  const exported = Object.values(files).flatMap((file) => Object.entries(file));
  return Object.fromEntries(
    exported.filter((entry): entry is [string, ComponentClass] => isScreen(entry[1])),
  );
}

function isScreen(value: unknown): boolean {
  return typeof value === 'function' && value.prototype instanceof BaseUI;
}
