/*
 * Sets up three video players side by side, each as a component on a node above a coloured
 * picture, so that see-through parts of a film let the quarters show. The first player is given an
 * address, the other two the name of a clip.
 */
import { quarters } from '#apps/playground/painted';
import { Game } from '#engine/scene/Game';
import { type ComponentSpec, component, type NodeSpec } from '#engine/view/build';
import { EResourceType, VideoAlphaPlayer } from '#framework/core/legacy/video/VideoAlphaPlayer';
import { VideoAlphaPlayer2 } from '#framework/core/legacy/video/VideoAlphaPlayer2';
import { VideoAlphaPlayer3 } from '#framework/core/legacy/video/VideoAlphaPlayer3';

/** The three alpha-video players over a picture: from a zip archive, with stacked halves, and recorded. */
export default (): NodeSpec => {
  // Looked up inside the function because `main.ts` imports the exhibits before it has started a
  // game.
  const url = Game.running.assets.addressOf('playground/beatZipped') ?? '';
  const players: Record<string, ComponentSpec> = {
    Zipped: component(VideoAlphaPlayer, { showVideo: false, resourceType: EResourceType.REMOTE, url }),
    Stacked: component(VideoAlphaPlayer2, {
      showVideo: false,
      isHorizontal: false,
      videoClip: 'playground/beatStacked',
    }),
    Recorded: component(VideoAlphaPlayer3, { showVideo: false, videoClip: 'playground/beat' }),
  };
  // Centres lie 230 apart, which leaves gaps of 30 between pictures 200 wide.
  return {
    name: 'Videos',
    size: [720, 240],
    children: Object.entries(players).map(([name, player], i) => ({
      name: `Below${name}`,
      x: 230 * (i - 1),
      sprite: { frame: quarters(200) },
      children: [{ name, size: [200, 200], with: [player] }],
    })),
  };
};
