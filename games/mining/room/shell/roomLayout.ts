import type { Node } from '#engine/scene/Node';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { MIC_STAGE_HEIGHT } from '#games/mining/room/mic/MicStageView';
import { MINES_DEPTH } from '#games/mining/stack/view/hud/StackHudView';
import { DOUBLE_ENTRY_SIZE } from './entries/MiningDoubleEntryView';
import { INFO_CONTENT_HALF } from './infoBar/RoomInfoBarView';
import type { RoomViews } from './roomViews';

const { DESIGN_WIDTH, TOP_BAR_INSET, TOP_BAR_HEIGHT, INPUT_BAR_HEIGHT } = LayoutMetrics;
const DESIGN_HEIGHT = 1600;
const ENTRIES_HEIGHT = 128;
/** Of the pinned chat, above a match. */
const LOW_CHAT = { height: 230, share: 0.3 };

/** The room's bands from top to bottom, as heights above the canvas's middle. */
export function roomBands(width: number, height: number, safeBottom: number) {
  const scale = Math.min(1.15, width / DESIGN_WIDTH);
  const infoTop = height / 2 - TOP_BAR_INSET - TOP_BAR_HEIGHT - 60 * scale;
  const micTop = infoTop - 106 * scale;
  const inputHeight = INPUT_BAR_HEIGHT * scale + safeBottom;
  /** Board and chat share what lies between the stage and the input bar. */
  const top = micTop - (MIC_STAGE_HEIGHT + 6) * scale;
  const bottom = inputHeight - height / 2;
  const middle = (top + bottom) / 2;
  return { width, height, safeBottom, scale, infoTop, micTop, top, middle, bottom, inputHeight };
}

export type RoomBands = ReturnType<typeof roomBands>;

/** The scale at which a backdrop covers the canvas. */
export function backdropScale({ width, height }: { width: number; height: number }): number {
  return Math.max(width / DESIGN_WIDTH, height / DESIGN_HEIGHT);
}

/** Gives a node the board's place. */
export function fitToBoard(node: Node, { width, top, middle, bottom }: RoomBands): void {
  node.setSize(width, Math.max(1, top - bottom));
  node.setPosition(0, middle);
}

/** Places all that stands above the board. */
export function layOutRoom(views: RoomViews, bands: RoomBands, keyboardInset: number): void {
  const { width, height, safeBottom, scale, infoTop, micTop, top, middle, bottom, inputHeight } = bands;
  const [left, right] = [-width / 2, width / 2];
  const place = ({ node }: { node: Node }, x: number, y: number, ownScale = scale) => {
    node.setPosition(x, y);
    node.scale = ownScale;
  };
  views.root.setSize(width, height);
  fitToBoard(views.minerLayer, bands);

  const infoY = infoTop - (views.topBar.changeRoomButton.active ? 36 : 24) * scale;
  place(views.hostChip, left + 180 * scale, infoY);
  place(views.infoBar, right - (16 + INFO_CONTENT_HALF) * scale, infoY);
  views.micStage.applyLayout(width, scale);
  views.micStage.node.y = micTop - (MIC_STAGE_HEIGHT * scale) / 2;
  if (views.stackHud.node.active) views.stackHud.applyLayout(width, micTop, scale, height);
  place(views.prepare, 0, middle);
  // The chat's words begin below the row of its toggle.
  const toggleRow = top - 48 * scale;
  views.prepare.setHintY(views.chatDrawer.expanded ? (toggleRow - middle) / scale : null);
  if (views.countdown.view) place(views.countdown.view, 0, middle);
  views.gameSelect.view?.applyLayout(width, height, scale);

  const chatLeft = left + 8 * scale;
  const chatWidth = Math.min(width - 24 * scale, 0.66 * width);
  const chatBottom = bottom + (views.roomEntries.node.active ? ENTRIES_HEIGHT * scale : 0);
  const fullHeight = top - chatBottom;
  // On a short screen, the bar of the mines comes down to the chat.
  const lowTop = views.stackHud.node.active ? micTop - MINES_DEPTH * scale : top;
  const lowHeight = Math.min(LOW_CHAT.height * scale, LOW_CHAT.share * fullHeight, lowTop - chatBottom);
  const chatHeight = views.chatDrawer.isLow ? lowHeight : fullHeight;
  views.chat.node.setPosition(chatLeft + chatWidth / 2, chatBottom + chatHeight / 2);
  views.chat.applyLayout(chatWidth, chatHeight, scale, views.chatDrawer.isLow ? 0 : 96 * scale);
  // While stacking, the toggle makes room for the bar of the mines below it.
  place(views.chatDrawer, left + 48 * scale, views.stackHud.node.active ? top : toggleRow);
  const [entryWidth, entryHeight] = DOUBLE_ENTRY_SIZE;
  const entryScale = Math.min(scale, chatWidth / entryWidth);
  place(views.doubleEntry, chatLeft, chatBottom + 120 * scale + entryHeight * entryScale, entryScale);

  views.input.node.active = keyboardInset <= inputHeight;
  views.input.node.y = bottom - inputHeight / 2;
  views.input.applyLayout(width, safeBottom, scale);
  place(views.roomEntries, 0, bottom);
  views.roomEntries.applyLayout(width / scale);
}

/** Which of the parts show whose coming or going moves others. */
export function shownParts({ topBar, stackHud, chatDrawer, roomEntries, input }: RoomViews): boolean[] {
  const parts = [topBar.changeRoomButton, stackHud.node, chatDrawer.node, roomEntries.node];
  return [...parts.map(({ active }) => active), chatDrawer.expanded, chatDrawer.isLow, input.micVisible];
}
