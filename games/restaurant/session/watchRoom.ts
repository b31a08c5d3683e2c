import { App } from '#framework/core/App';
import { resolveOrderSessionIds } from './resolveOrderSessionIds';

/** For work that takes a while: the check says whether the viewer is still in the room that they are in now. */
export function watchRoom(): () => boolean {
  const { familyId } = resolveOrderSessionIds();
  return () => App.isRunning && familyId === resolveOrderSessionIds().familyId;
}
