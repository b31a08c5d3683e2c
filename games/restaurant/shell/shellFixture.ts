import { findShown, textsIn } from '#engine/testing/shown';
import { App } from '#framework/core/App';
import { startRoom } from '#games/restaurant/testing/roomFixture';
import { RestaurantShellUI } from './RestaurantShellUI';

/** For tests: a made-up room with its shell, whose parts are found and read by their names. */
export async function startShell(...options: Parameters<typeof startRoom>) {
  const room = await startRoom(...options);
  const shell = await App.instance.uiManager.open(RestaurantShellUI);
  await room.game.play(0.2);
  const part = (name: string) => findShown(shell.node, name);
  return {
    ...room,
    shell,
    part,
    read: (name: string) => textsIn(part(name)!),
    press: (name: string) => room.game.tap(part(name)),
  };
}

export type ShellFixture = Awaited<ReturnType<typeof startShell>>;
