import { RenderMeter } from '#engine/render/RenderMeter';
import { Game } from '#engine/scene/Game';
import { AlphaPlayerBase } from '#framework/core/legacy/video/AlphaPlayerBase';
import { EResourceType } from '#framework/core/legacy/video/videoTypes';

/** Gives a player of the exhibit another address. */
export function playFrom(name: string, url: string): void {
  Game.running.root
    .find(name)!
    .getComponent(AlphaPlayerBase)!
    .set({ resourceType: EResourceType.REMOTE, url });
}

/** The video elements in the page, and the megabytes of all textures. */
export function held(): { elements: number; textures: number } {
  const meter = RenderMeter.of(Game.running.renderer)!;
  const textures = meter.textureMemory;
  meter.end();
  return { elements: document.querySelectorAll('video').length, textures };
}
