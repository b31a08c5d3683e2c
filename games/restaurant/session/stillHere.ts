import { App } from '#framework/core/App';
import { dataCenter } from '#games/restaurant/models';

/** Call it before a request. What it gives tells afterwards whether the viewer is still in the same room. */
export function stillHere(): () => boolean {
  const { restaurant } = dataCenter();
  const { roomId } = restaurant;
  return () => App.isRunning && restaurant.roomId === roomId;
}
