import type { Component } from '#engine/scene/Component';
import { offerConsoleHook } from '#framework/core/helpers/consoleHook';
import { asRecord, type Fields, numberOf } from '#framework/core/helpers/record';

/** Offers a console hook that takes a record of changes, or nothing. The pond's README lists them. */
export function offerTuning(owner: Component, name: `__${string}`, tune: (changes: Fields) => unknown): void {
  offerConsoleHook(owner, name, (changes: unknown) => tune(asRecord(changes)));
}

/** Takes over the numbers that `changes` has for these settings. */
export function takeNumbers<Key extends string>(
  settings: Record<Key, number>,
  changes: Fields,
  keys: readonly Key[] = Object.keys(settings) as Key[],
): void {
  for (const key of keys) settings[key] = numberOf(changes, key, settings[key]);
}

/** One line such as "x=1 y=2". */
export const summaryOf = (values: object): string =>
  Object.entries(values)
    .map(([key, value]) => `${key}=${value}`)
    .join(' ');
