import type { Component } from '#engine/scene/Component';

/** Puts a developer's tool on the global object, where the browser's console finds it, for as long as its owner lives. */
export function offerConsoleHook(owner: Component, name: string, hook: unknown): void {
  Object.assign(globalThis, { [name]: hook });
  owner.atEnd(() => Reflect.get(globalThis, name) === hook && Reflect.deleteProperty(globalThis, name));
}
