import type { Node } from '#engine/scene/Node';
import type { ScreenClass, UIManager } from '#framework/ui/UIManager';
import { GuideOverlayUI } from '#games/garden/tasks/guides/overlay/GuideOverlayUI';
import { log } from './newbieReports';
import { NewbieGuideV2FlowerSelectPanel } from './screens/NewbieGuideV2FlowerSelectPanel';
import { NewbieGuideV2FountainBuildCard } from './screens/NewbieGuideV2FountainBuildCard';
import { NewbieGuideV2SessionMask } from './screens/NewbieGuideV2SessionMask';
import { NewbieRedPacketProgressBar } from './screens/NewbieRedPacketProgressBar';

const PANELS: ScreenClass[] = [NewbieGuideV2FlowerSelectPanel, NewbieGuideV2FountainBuildCard];

/**
 * The newbie guide's screens. From back to front: the mask that keeps the garden dimmed between the steps, a step's
 * overlay, its panel, and the progress bar.
 */
export class GuideSession {
  private readonly _ui: UIManager;
  /** Null while no session lasts. */
  private _mask: Promise<NewbieGuideV2SessionMask> | null = null;
  private _ended: Promise<void> = Promise.resolve();
  private _isBarWanted = false;

  constructor(ui: UIManager) {
    this._ui = ui;
  }

  get isActive(): boolean {
    return this._mask !== null;
  }

  get plantPanel(): NewbieGuideV2FlowerSelectPanel | null {
    return this._ui.getUI(NewbieGuideV2FlowerSelectPanel);
  }

  get buildCard(): NewbieGuideV2FountainBuildCard | null {
    return this._ui.getUI(NewbieGuideV2FountainBuildCard);
  }

  /** Dims and blocks the garden, if that isn't so yet. Gives the layer on which the session's screens stand. */
  async begin(): Promise<Node | null> {
    if (!this._mask) log('sessionMask', { action: 'open' });
    this._mask ??= this._ended.then(() => this._ui.open(NewbieGuideV2SessionMask));
    const mask = await this._mask;
    if (!this._ui.isOpen(GuideOverlayUI)) mask.setDimVisible(true, 0);
    return mask.node.parent;
  }

  /** Gives the garden back to the player. */
  end(): void {
    const opened = this._mask;
    if (!opened) return;
    this._mask = null;
    log('sessionMask', { action: 'close' });
    this.closePanels();
    this.hideProgress();
    this._ended = opened.then(async (mask) => {
      await mask.fadeOutAndWait();
      if (!mask.isClosing) await this._ui.close(mask);
    });
  }

  /** Mask and overlay fade in opposite directions, so that the screen stays evenly dim. */
  onOverlayVisible(isVisible: boolean): void {
    if (this.isActive) this._ui.getUI(NewbieGuideV2SessionMask)?.setDimVisible(!isVisible);
    if (!isVisible) return;
    this.plantPanel?.adoptFromGuideSkin();
    for (const screen of [...PANELS, NewbieRedPacketProgressBar]) this._ui.getUI(screen)?.node.toFront();
  }

  closePanels(): void {
    for (const panel of PANELS) this._ui.getUI(panel)?.closeSelf();
  }

  async showProgress(completedCount: number): Promise<void> {
    this._isBarWanted = true;
    const bar = this._bar ?? (await this._ui.open(NewbieRedPacketProgressBar));
    bar.applyData({ completedCount, titleMode: 'with188', showFinalRewardIcon: true });
    if (!this._isBarWanted) this.hideProgress();
  }

  refreshProgress(completedCount: number): void {
    this._bar?.setCompletedCount(completedCount);
  }

  hideProgress(): void {
    this._isBarWanted = false;
    if (this._bar) log('progressBarHidden');
    this._bar?.closeSelf();
  }

  private get _bar(): NewbieRedPacketProgressBar | null {
    return this._ui.getUI(NewbieRedPacketProgressBar);
  }
}
