/*
 * Plays the fish's escape once and then takes the overlay away. `show` resolves when the animation
 * has started, not when it has ended, and gives null if the overlay went away before that. Loading
 * takes time, so `_play` checks that it is still wanted before it touches anything further.
 */
import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { Skeleton } from '#engine/view/Skeleton';
import { eachProgram } from '#framework/core/program';
import { loadAnimation } from '#framework/ui/loadAnimation';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { FishingSfxService } from '#games/fishing/core/sound/FishingSfxService';
import { Overlay } from '#games/fishing/ui/Overlay';

export const ESCAPE_PREFAB = 'prefab/fishing/FishingEscapeOverlay';
const WIDEST_SHARE = 0.86;
/** For an animation that has no length. */
const FALLBACK_SECONDS = 3;

let overlay: Overlay;
eachProgram(() => {
  overlay = new Overlay(ESCAPE_PREFAB);
});

/** The fish that got away swims off, once; then the overlay removes itself. */
export class FishingEscapeOverlay extends Component {
  static async show(): Promise<FishingEscapeOverlay | null> {
    const escaping = (await overlay.show())?.getComponent(FishingEscapeOverlay);
    if (escaping?.isValid) await escaping._play();
    return escaping?.isValid ? escaping : null;
  }

  static hide(): void {
    overlay.hide();
  }

  private async _play(): Promise<void> {
    // Only ever shrinks: on a screen 720 wide the limit is 619, so the 653 of the prefab is scaled
    // by about 0.95.
    this.node.scale = Math.min(1, (WIDEST_SHARE * Game.running.screen.width) / this.node.width);
    const spine = this.node.child('Spine')!.ensure(Skeleton);
    const name = await loadAnimation(spine, FishingUiPaths.spineFishRun, ['fishRun'], 'FishingEscapeOverlay');
    if (!this.isValid) return;
    // Without an animation to play there is nothing to wait for, so the overlay goes at once and
    // without a sound.
    if (!spine.play(name, false)) return overlay.hide();
    FishingSfxService.instance.play('fish_escape');
    // A length of 0 would end the overlay immediately, hence the fallback.
    this.after(spine.durationOf(name) || FALLBACK_SECONDS, () => overlay.hide());
  }
}
