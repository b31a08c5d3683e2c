import { Game } from '#engine/scene/Game';

/** What a match shows, in the order in which it is needed: how the resource paths begin. */
export const matchLooks = {
  choice: ['mining/ui/room/game-select/', 'mining/ui/room/countdown/', 'mining/spine/count_down'],
  stages: ['mining/ui/stack/', 'mining/spine/gravity/', 'mining/spine/miner'],
  notices: ['mining/ui/room/settle/', 'mining/ui/room/dialog/'],
};

/** Decodes what comes next, so that it can be drawn from its first moment on. */
export function decodeLooks(next: 'choice' | 'stages'): void {
  const { assets } = Game.running;
  const { pictures, skeletons } = assets.paths();
  const isNext = (path: string) => matchLooks[next].some((start) => path.startsWith(start));
  void assets.prepare([...pictures, ...skeletons].filter(isNext));
}
