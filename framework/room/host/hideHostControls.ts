import type { Component } from '#engine/scene/Component';
import { eachProgram } from '#framework/core/program';
import { NativeUiGuard } from './NativeUiGuard';

let countsByName: Map<string, number>;
eachProgram(() => {
  countsByName = new Map();
});

/** Hides the host's controls for as long as a screen lives. Owners are numbered, since two of a kind can overlap. */
export function hideHostControls(screen: Component, name: string): void {
  const count = (countsByName.get(name) ?? 0) + 1;
  countsByName.set(name, count);
  const owner = `${name}:${count}`;
  NativeUiGuard.acquire(owner);
  screen.atEnd(() => NativeUiGuard.release(owner));
}
