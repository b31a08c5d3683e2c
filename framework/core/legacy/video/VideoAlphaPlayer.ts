import { AlphaPlayerBase } from './AlphaPlayerBase';

export { EEventType, EResourceType } from './videoTypes';

/** The plain alpha-video player: it uploads the video's frame about 31 times a second. */
export class VideoAlphaPlayer extends AlphaPlayerBase {
  protected readonly tag = 'VideoMeshRenderer';
  protected readonly events = ['preparing', 'loaded', 'completed'] as const;

  protected override trace(line: string): void {
    console.log(line);
  }
}
