import { Component } from '#engine/scene/Component';
import { Skeleton } from '#engine/view/Skeleton';
import { minutesClock } from '#framework/core/helpers/format';
import { componentIn } from '#framework/ui/componentIn';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';

const COOK_SECONDS = 3;
/** The pot moves in fixed steps, which spares slow phones. */
const POT_STEP = 1 / 12;
/** The names under which a pot's loop may have been exported. */
const LOOP_NAMES = ['animation!', 'animation', 'animation ', 'animation  ', 'animation! '];

/** The guide's page with a pot that cooks and a clock that runs down. Both stand still once the page is turned. */
export class GuideCookStep extends Component {
  private _elapsed = 0;
  private _sincePotStep = 0;
  private _pot: Skeleton | null = null;

  override onEnable(): void {
    this._showClock();
    void this._startPot();
  }

  override update(seconds: number): void {
    this._elapsed += seconds;
    this._showClock();
    this._sincePotStep += seconds;
    if (this._sincePotStep < POT_STEP) return;
    this._sincePotStep = 0;
    this._pot?.advance(POT_STEP);
  }

  private _showClock(): void {
    const left = Math.max(0, COOK_SECONDS - Math.floor(this._elapsed));
    write(this.node, 'CookTimer', `正在烹饪 · ${minutesClock(left)}`);
  }

  private async _startPot(): Promise<void> {
    const pot = componentIn(this.node, 'CookLoopHost/Loop', Skeleton);
    await pot.load(pot.path);
    if (!this.isValid) return;
    if (LOOP_NAMES.some((name) => pot.hasAnimation(name) && pot.play(name))) this._pot = pot;
    else setShown(this.node, 'CookLoopHost', false);
  }
}
