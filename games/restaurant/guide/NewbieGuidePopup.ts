import type { Node } from '#engine/scene/Node';
import { BasePopup } from '#framework/ui/BasePopup';
import { nodeIn } from '#framework/ui/nodeIn';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { markNewbieGuideDone } from './newbieGuideDone';

declare module '#framework/ui/screens' {
  interface Screens {
    NewbieGuidePopup: NewbieGuidePopup;
  }
}

/** The analytics count the steps from this id on. */
const FIRST_STEP_ID = 201;
const COMPLETED_ID = 206;

const report = (step: number) => RestaurantBridge.reportSensors('varno_restaurant_guide', { step });

/** Five pages that explain the game, each turned by a tap. Closed in any other way than by its player, it comes again. */
export class NewbieGuidePopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.newbieGuidePopup;
  override requirePrefab = true;
  override showMask = false;
  override closeOnMaskClick = false;

  private _step = 0;

  override onOpen(): Promise<void> {
    this._layoutGuide();
    this._showStep(0);
    this.onTap('ClickArea', () => (this._isLastStep ? this._finish() : this._showStep(this._step + 1)));
    this.onTap('SkipBtn', () => this._finish());
    this.watchViewportResize(() => this._layoutGuide());
    return super.onOpen();
  }

  override async playOpenAnim(): Promise<void> {}

  override async playCloseAnim(): Promise<void> {}

  private get _steps(): readonly Node[] {
    return nodeIn(this.node, 'Steps')?.children ?? [];
  }

  private get _isLastStep(): boolean {
    return this._step === this._steps.length - 1;
  }

  private _showStep(index: number): void {
    this._step = index;
    for (const [i, step] of this._steps.entries()) step.active = i === index;
    report(FIRST_STEP_ID + index);
  }

  private _finish(): void {
    if (this._isLastStep) report(COMPLETED_ID);
    markNewbieGuideDone();
    this.closeSelf();
  }

  /** A page is as high as the screen, and grows with a wider one up to 9:16. */
  private _layoutGuide(): void {
    const { width, height } = this.node;
    const scale = Math.max(height / 1600, Math.min(width, (9 * height) / 16) / 720);
    for (const step of this._steps) step.scale = scale;
  }
}
