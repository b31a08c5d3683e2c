import type { Component } from '#engine/scene/Component';
import type { ShellViews } from './RestaurantShellBuilder';

/** What the shell's collaborators share. Their listeners and timers end with `owner`. */
export interface ShellContext {
  readonly owner: Component;
  readonly views: ShellViews;
  /** False while the viewer visits another family's room. */
  isOwnFamily: boolean;
}
