import type { TouchEvent } from '#engine/input/TouchEvent';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { LayoutMode } from '#framework/room/layout/LayoutMode';
import { LAYOUT_EVENT } from '#framework/room/layout/LayoutModel';
import { nodeIn } from '#framework/ui/nodeIn';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { OnlineAudienceEntryView } from '#games/restaurant/mic/audience/OnlineAudienceEntryView';
import { dataCenter } from '#games/restaurant/models';
import { FloatActionsView } from '#games/restaurant/shell/float/FloatActionsView';
import { shellRoot, sinkBelowSheet } from '#games/restaurant/shell/shellRoot';
import { STAGE, stageOn } from './stage';

/** The tap that opened the station may be a double one. */
const CLOSE_GUARD_MS = 600;
/** How far below the console's upper edge the close button stands. */
const CLOSE_BUTTON_DROP = 42;

/** The station's place in the room: below the chat sheet, fitted to the screen, and closed by a tap beside it. */
export class StationFrame {
  private readonly _station: CookStationPopup;
  private _formerMode: LayoutMode | null = null;
  private _closeGuardUntil = 0;

  constructor(station: CookStationPopup) {
    this._station = station;
  }

  /** In the full layout the room shows a strip of its own. */
  get hasStrip(): boolean {
    return dataCenter().layout.layoutMode !== LayoutMode.Full;
  }

  /** The parent of the cards that float over the bench. */
  get eventCards(): Node {
    return this._part('Content/Console/EventCards');
  }

  enter(): void {
    const station = this._station;
    this.makeRoom();
    sinkBelowSheet(station.node);
    station.syncFullscreenRootToVisibleSize();
    this._layOut();
    station.watchViewportResize(() => this._layOut());
    station.listen(dataCenter().layout, LAYOUT_EVENT, () => this._layOut());
    station.listen(Game.running.input, 'touch-end', (touch) => this._closeIfBeside(touch));
  }

  /** Shrinks the chat sheet, and hides the audience's pill that would lie over the bench. */
  makeRoom(): void {
    const { layout } = dataCenter();
    this._formerMode ??= layout.layoutMode;
    if (layout.layoutMode !== LayoutMode.Mini) layout.setLayoutMode(LayoutMode.Mini);
    tellAudienceEntry(true);
  }

  /** Lets the content run, still unseen. Until now it took no touches. */
  wake(): void {
    this._part('Content').active = true;
  }

  reveal(): void {
    this.wake();
    this._part('Content').opacity = 255;
    this._closeGuardUntil = Date.now() + CLOSE_GUARD_MS;
  }

  leave(): void {
    tellAudienceEntry(false);
    tellFloats(false);
    const { layout } = dataCenter();
    // Whoever has opened the sheet meanwhile wants it as it is.
    if (this._formerMode && layout.layoutMode === LayoutMode.Mini) layout.setLayoutMode(this._formerMode);
  }

  /** The cards over the bench give way to an open overlay. They reach further down than it does. */
  layOutEventCards(): void {
    const { eventCards } = this;
    const bench = this._station.bench.view;
    const isOverlayOpen = Boolean(bench?.activeOverlayKind);
    eventCards.opacity = isOverlayOpen ? 0 : 255;
    (isOverlayOpen ? eventCards : bench?.node)?.toBack();
    tellFloats(isOverlayOpen);
  }

  private _layOut(): void {
    if (this._station.isClosing) return;
    const { height, scale, y, backdropWidth, backdropRise } = stageOn(Game.running.screen, this.hasStrip);
    const content = this._part('Content');
    content.setSize(STAGE.width, height);
    content.scale = scale;
    content.setPosition(0, y);
    const consoleY = (STAGE.consoleHeight - height) / 2;
    this._part('Content/Console').y = consoleY;
    const backdrop = this._part('Content/ConsoleMask');
    backdrop.setSize(backdropWidth, height + backdropRise);
    backdrop.y = backdropRise / 2;
    this._part('Content/BtnClose').y = consoleY + STAGE.consoleHeight / 2 - CLOSE_BUTTON_DROP;
    const strip = this._part('Content/MicStripHost');
    strip.active = this.hasStrip;
    strip.y = (height - STAGE.stripHeight) / 2;
    this._station.micStrip.giveWay();
  }

  private _closeIfBeside({ x, y, startX, startY }: TouchEvent): void {
    if (!this._station.isReady || Date.now() < this._closeGuardUntil) return;
    const parts = ['Content/Console', 'Content/MicStripHost'].map((path) => this._part(path));
    // A drag of the fire slider or the strip may well end outside.
    const isOnStation = parts.some((part) => part.active && (part.hits(x, y) || part.hits(startX, startY)));
    // Closing moves the sheet, and what was tapped on it has yet to hear of the tap.
    if (!isOnStation) this._station.nextFrame(() => this._station.isReady && this._station.closeSelf());
  }

  private _part(path: string): Node {
    return nodeIn(this._station.node, path)!;
  }
}

function tellAudienceEntry(isOpen: boolean): void {
  const entry = shellRoot()?.child('OnlineAudienceEntry')?.getComponent(OnlineAudienceEntryView);
  entry?.setCookStationOpen(isOpen);
  entry?.applyLayoutMode(dataCenter().layout.layoutMode);
}

function tellFloats(isOverlayOpen: boolean): void {
  shellRoot()?.child('FloatActions')?.getComponent(FloatActionsView)?.setBenchOverlayOpen(isOverlayOpen);
}
