/*
 * Shows what a match brought in, first from the data it is opened with and then from the server's
 * settlement for the same session. Opening merges a settlement that has already arrived before the
 * first drawing, then listens to the mining model and draws again when a new one comes. The
 * buttons appear after a delay, and closing or offering a relation is left to them.
 */
import { hideHostControls } from '#framework/room/host/hideHostControls';
import { offerRelation } from '#framework/room/host/offerRelation';
import { BasePopup } from '#framework/ui/BasePopup';
import { nodeIn } from '#framework/ui/nodeIn';
import { buildDemoSettleData } from '#games/mining/match/demoSettleData';
import {
  applyMiningSessionSettlement,
  normalizeMiningSettleData,
} from '#games/mining/match/MiningSettleData';
import type { MiningSessionSettlement, MiningSettleData } from '#games/mining/match/MiningSettleTypes';
import { dataCenter } from '#games/mining/models';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { MINING_EVENT } from '#games/mining/session/model/MiningModel';
import { MiningSfx } from '#games/mining/sound/MiningSfx';
import { drawHarvest, drawPlayerCard } from './drawHarvest';
import { drawRewards } from './drawRewards';

/** For so long, the last shots still come. */
const LATE_SHOTS_SECONDS = 0.8;

/** The result of a match. It opens with the board's figures and takes the server's as soon as they are there. */
export class MiningSettlePopup extends BasePopup {
  override prefabPath: string = MiningUiPaths.prefabSettle;
  override ignoresStrayTaps = true;

  private _data = buildDemoSettleData();
  /**
   * Compared by identity, so a model event that brings no new settlement doesn't rebuild the
   * lists.
   */
  private _lastSessionSettlement: MiningSessionSettlement | null = null;

  override onOpen(data?: MiningSettleData): Promise<void> {
    hideHostControls(this, 'MiningSettlePopup');
    if (data) this._data = normalizeMiningSettleData(data);
    this._mergeSettlement();
    this._draw();
    this.listenModel(dataCenter().mining, MINING_EVENT, () => {
      // The check for closing comes first, so a popup on its way out neither merges nor draws.
      if (!this.isClosing && this._mergeSettlement()) this._draw();
    });
    // They lie where the mine was tapped, and would take a late shot for an answer.
    this.after(LATE_SHOTS_SECONDS, () => {
      // The drawing has already placed the buttons and chosen between them. They are fully opaque
      // one second after opening, 0.8 + 0.2.
      const buttons = nodeIn(this.node, 'Buttons')!;
      buttons.active = true;
      void this.tween(buttons).to(0.2, { opacity: 255 }).run();
    });
    this._bind('CloseBtn', () => this.closeSelf());
    this._bind('ConfirmBtn', () => this.closeSelf());
    // Reads the data at the time of the tap, so figures merged since opening count. The popup
    // stays open.
    this._bind('DoubleBtn', () => offerRelation(this._data, 'MiningSettlePopup'));
    return super.onOpen(data);
  }

  override async playOpenAnim(): Promise<void> {}

  /** True if the server had something new to say. */
  private _mergeSettlement(): boolean {
    const settlement = dataCenter().mining.getSessionSettlement(this._data.sessionId);
    if (!settlement || settlement === this._lastSessionSettlement) return false;
    this._lastSessionSettlement = settlement;
    // Builds on the data as last merged, not on the opening data, and normalizes the result again
    // before it is drawn.
    this._data = normalizeMiningSettleData(applyMiningSessionSettlement(this._data, settlement));
    return true;
  }

  private _draw(): void {
    const { node, _data: data } = this;
    drawPlayerCard(nodeIn(node, 'CasterCard')!, data.caster);
    drawPlayerCard(nodeIn(node, 'ReelerCard')!, data.reeler);
    drawHarvest(nodeIn(node, 'Section')!, data.ores);
    drawRewards(node, data);
  }

  private _bind(name: string, work: () => void): void {
    this.onTap(name, () => {
      MiningSfx.instance.play('ui_button');
      work();
    });
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    MiningSettlePopup: MiningSettlePopup;
  }
}
