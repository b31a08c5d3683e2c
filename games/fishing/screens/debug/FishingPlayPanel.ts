/*
 * Drives a match by hand: buttons call the session, and the session's model reports back through
 * events. Each event runs `_refresh`, which rewrites the labels and, when the phase has changed,
 * lets `followPhase` open and close the screens that belong to it. Apart from that, `update`
 * swings a cursor along the bar, and its place from 0 to 1 is what a cast or a pull is judged by.
 */
import { Game } from '#engine/scene/Game';
import { build } from '#engine/view/build';
import { App } from '#framework/core/App';
import { clamp } from '#framework/core/helpers/numbers';
import { BaseUI } from '#framework/ui/BaseUI';
import { closeScreen } from '#framework/ui/closeScreen';
import { nodeIn } from '#framework/ui/nodeIn';
import { UILayer } from '#framework/ui/UILayer';
import { write } from '#framework/ui/write';
import { FISHING_EVENT } from '#games/fishing/core/FishingModel';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import { dataCenter } from '#games/fishing/models';
import {
  COUNTDOWN_SECONDS,
  FishingCountdownOverlay,
} from '#games/fishing/screens/countdown/FishingCountdownOverlay';
import { turnOf } from '#games/fishing/screens/hud/hudRules';
import { FishingMainActionBtn } from '#games/fishing/screens/ready/FishingMainActionBtn';
import { FishingSettlePopup } from '#games/fishing/screens/settle/FishingSettlePopup';
import {
  buildDemoSettleData,
  type FishingSettleInput,
} from '#games/fishing/screens/settle/FishingSettleTypes';
import { openScreen } from '#games/fishing/screens/shell/openScreen';
import { panelTexts } from './panelTexts';
import { playPanelSpec } from './playPanelSpec';

/** Bar lengths per second. */
const CURSOR_SPEED = 0.55;

/** A developer's panel for driving a match by hand. Nothing in the game opens it: `uiManager.open('FishingPlayPanel')`. */
export class FishingPlayPanel extends BaseUI {
  override layer: UILayer = UILayer.Scene;

  private _cursor = 0.5;
  private _cursorDir = 1;
  /**
   * Null until the first refresh, which therefore counts as a change: a panel opened in the middle
   * of a countdown opens the countdown too.
   */
  private _lastPhase: FishingPhase | null = null;

  override onOpen(): void {
    void super.onOpen();
    const session = FishingSessionService.instance;
    // Comes before the taps are wired, as these find their buttons by name in the built panel.
    this.node.addChild(build(playPanelSpec(Game.running.screen)));
    this.onTap('ReadyBoth', () => session.readyBothForMock());
    this.onTap('Ready3', () => session.toggleReady(3));
    this.onTap('Ready2', () => session.toggleReady(2));
    this.onTap('Cast', () => session.doCast(this._cursor));
    // Touching down only shows a hint. The pull is made by the tap below, with the cursor where it
    // stands at that moment.
    this.listen(nodeIn(this.node, 'Hold')!, 'touch-start', () => this.showToast('拉杆中…松手结算'));
    this.onTap('Hold', () => session.doReel(this._cursor));
    this.onTap('ForceSettle', () => session.mock.forceSettle());
    this.onTap('ShowSettle', () => openSettlement(matchSoFar()));
    // With nothing passed in, the popup shows the demo's figures alone.
    this.onTap('ShowDemo', () => openSettlement({}));
    this.listenModel(session.sm.model, FISHING_EVENT, this._refresh);
    // Events tell only of later changes, so the present state is shown once by hand.
    this._refresh();
    this._showCursor();
  }

  override async onClose(): Promise<void> {
    void super.onClose();
    // `followPhase` may have opened the countdown or the settlement, and they would outlive the
    // panel.
    await Promise.all([FishingMainActionBtn, FishingCountdownOverlay, FishingSettlePopup].map(closeScreen));
  }

  override update(seconds: number): void {
    // The cursor rests where it is while `turnOf` finds no turn.
    if (!this.isOpened || !turnOf(dataCenter().fishing)) return;
    // A full crossing takes 1 / 0.55, about 1.8 seconds. The clamp lands exactly on 0 or 1, which
    // the next line needs to turn round: from 0.98, a step of 0.055 gives 1, not 1.035.
    this._cursor = clamp(this._cursor + this._cursorDir * seconds * CURSOR_SPEED, 0, 1);
    if (this._cursor === 0 || this._cursor === 1) this._cursorDir = this._cursor === 0 ? 1 : -1;
    this._showCursor();
  }

  private _showCursor(): void {
    const bar = nodeIn(this.node, 'Bar')!;
    // The cursor's x counts from the bar's middle: on a bar 600 wide, 0.25 lies at -150.
    nodeIn(bar, 'Cursor')!.x = (this._cursor - 0.5) * bar.width;
    write(this.node, 'CursorText', `光标 ${Math.round(100 * this._cursor)}%`);
  }

  private _refresh(): void {
    const model = dataCenter().fishing;
    for (const [name, text] of Object.entries(panelTexts(model))) write(this.node, name, text);
    // Many events leave the phase as it is; without this test each would open the phase's screen
    // again. `_lastPhase` is updated afterwards, since the phase being left is needed here.
    if (model.phase !== this._lastPhase) followPhase(this._lastPhase, model.phase);
    this._lastPhase = model.phase;
  }
}

/**
 * Screens of the phase that ends are closed before those of the new one open. The ready button is
 * only shown or hidden if it is already open.
 */
function followPhase(from: FishingPhase | null, to: FishingPhase): void {
  const readyButton = App.instance.uiManager.getUI(FishingMainActionBtn);
  if (readyButton) readyButton.node.active = to === FishingPhase.Ready;
  if (to === FishingPhase.Ready) readyButton?.setMode('ready');
  if (from === FishingPhase.Countdown) void closeScreen(FishingCountdownOverlay);
  if (from === FishingPhase.Settle) void closeScreen(FishingSettlePopup);
  if (to === FishingPhase.Countdown)
    void openScreen(FishingCountdownOverlay, '倒计时打开失败', { seconds: COUNTDOWN_SECONDS });
  if (to === FishingPhase.Settle) void openSettlement(matchSoFar());
}

const openSettlement = (input: FishingSettleInput) =>
  openScreen(FishingSettlePopup, '结算弹窗打开失败', buildDemoSettleData(input));

/** What the match has brought; the demo's figures stand in for the rest. */
function matchSoFar(): FishingSettleInput {
  // Spreading `false` adds nothing, so figures still at zero are left out and the demo's take
  // their place. With 120 coins, no silver and no catch, the result is just `{ roundFishCoin: 120
  // }`.
  const { roundFishCoin, selfFishSilver, catchList } = dataCenter().fishing;
  return {
    ...(roundFishCoin > 0 && { roundFishCoin }),
    ...(selfFishSilver > 0 && { roundFishSilver: selfFishSilver }),
    ...(catchList.length > 0 && { catches: catchList }),
  };
}

/**
 * Adds the panel to the names known to the type checker.
 */
declare module '#framework/ui/screens' {
  interface Screens {
    FishingPlayPanel: FishingPlayPanel;
  }
}
