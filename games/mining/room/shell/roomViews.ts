/*
 * Loads the room's prefabs and then builds its view tree from them. Loading gives either the full
 * set or null, so the builder can rely on having each one. The builder puts the views under one
 * root in drawing order and returns them as a record, which the layout code takes as it is. The
 * countdown and the game selection are wrapped in OnDemand instead of being added here, so users
 * of the record must expect them to have no view.
 */
import type { Component, ComponentClass } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { PrepareButtonView } from '#games/mining/flow/prepare/PrepareButtonView';
import { CountdownOverlayView } from '#games/mining/popups/countdown/CountdownOverlayView';
import { GameSelectPopupView } from '#games/mining/popups/gameSelect/GameSelectPopupView';
import { MiningChatOverlayView } from '#games/mining/room/chat/overlay/MiningChatOverlayView';
import { MicStageView } from '#games/mining/room/mic/MicStageView';
import { StackHudView } from '#games/mining/stack/view/hud/StackHudView';
import { ChatDrawer, chatDrawerSpec } from './ChatDrawer';
import { MiningDoubleEntryView } from './entries/MiningDoubleEntryView';
import { MiningRoomEntriesView } from './entries/MiningRoomEntriesView';
import { HostChip, hostChipSpec } from './hostChip/HostChip';
import { RoomInfoBarView } from './infoBar/RoomInfoBarView';
import { MiningInputBarView } from './input/MiningInputBarView';
import { OnDemand } from './OnDemand';
import { RoomTopBarView } from './topBar/RoomTopBarView';

/**
 * The ends of the prefab paths: `chat` is loaded from prefab/mining/room/chat/ChatOverlay. The
 * keys also become the fields of RoomPrefabs, so a line added here is loaded, checked and typed
 * without further changes.
 */
const PREFABS = {
  chat: 'chat/ChatOverlay',
  chatRow: 'chat/ChatMessageItem',
  input: 'input/InputBar',
  topBar: 'shell/RoomTopBar',
  infoBar: 'shell/RoomInfoBar',
  micStage: 'mic/MicStage',
  prepare: 'shell/PrepareButton',
  countdown: 'shell/CountdownOverlay',
  gameSelect: 'shell/GameSelectPopup',
  roomEntries: 'shell/RoomSideEntries',
  mentorEntry: 'mic/MentorEntry',
};

export type RoomPrefabs = Record<keyof typeof PREFABS, NodeSpec>;
/**
 * Taken from what the builder returns, so a view added there is known to the layout code at once.
 */
export type RoomViews = ReturnType<typeof buildRoomViews>;

/** Null if one of them can't be had. */
export async function loadRoomPrefabs(): Promise<RoomPrefabs | null> {
  // Each callback runs up to its await before the next one begins, so the loads are under way
  // together rather than one after another.
  const loads = Object.entries(PREFABS).map(async ([name, end]) => {
    const path = `prefab/mining/room/${end}`;
    const prefab = await Game.running.assets.loadPrefab(path);
    if (!prefab) console.error('[MiningLiveRoomShell] prefab load failed', path);
    return [name, prefab] as const;
  });
  // A load that yields nothing is logged and the others still finish, so one run reports the path
  // of each missing prefab. A load that throws rejects the whole call instead.
  const prefabs = await Promise.all(loads);
  // The cast rests on this check, since a missing prefab would otherwise pass as a NodeSpec.
  return prefabs.every(([, prefab]) => prefab) ? (Object.fromEntries(prefabs) as RoomPrefabs) : null;
}

/** Builds the room above all else on the canvas. The board finds "MiningLiveRoom" and "MinerLayer" by their names. */
export function buildRoomViews(canvas: Node, prefabs: RoomPrefabs) {
  const root = canvas.addChild(new Node('MiningLiveRoom'));
  root.setSize(canvas.width, canvas.height);
  // `ensure` is given the wanted type, so this also serves specs that list no component under
  // `with`, such as the one for the stack HUD.
  const add = <T extends Component>(type: ComponentClass<T>, spec: NodeSpec) =>
    root.addChild(build(spec)).ensure(type);
  // In the order of drawing.
  const views = {
    root,
    topBar: add(RoomTopBarView, prefabs.topBar),
    infoBar: add(RoomInfoBarView, prefabs.infoBar),
    hostChip: add(HostChip, hostChipSpec),
    micStage: add(MicStageView, prefabs.micStage),
    stackHud: add(StackHudView, { name: 'StackHud', active: false }),
    minerLayer: root.addChild(new Node('MinerLayer')),
    chat: add(MiningChatOverlayView, { ...prefabs.chat, name: 'PublicScreen' }),
    // Above the chat, which would take its touches and can't be folded away by those who run the room.
    prepare: add(PrepareButtonView, { ...prefabs.prepare, name: 'PrepareButton' }),
    chatDrawer: add(ChatDrawer, chatDrawerSpec),
    input: add(MiningInputBarView, prefabs.input),
    roomEntries: add(MiningRoomEntriesView, prefabs.roomEntries),
    countdown: new OnDemand(root, CountdownOverlayView, prefabs.countdown),
    gameSelect: new OnDemand(root, GameSelectPopupView, prefabs.gameSelect),
    doubleEntry: add(MiningDoubleEntryView, { name: 'MiningDoubleEntry', active: false }),
  };
  // The row is no view of its own in the record. Its prefab goes to the chat, which is the one
  // that needs it.
  views.chat.initialize(prefabs.chatRow);
  // Only now, so that it has loaded and keeps the first mode that it is given.
  views.prepare.node.active = false;
  const seat3 = views.micStage.node.child('Seat3');
  // Without that seat no mentor entries are built, and HostChip then skips them when it syncs.
  if (seat3) views.hostChip.addMentorEntries(prefabs.mentorEntry, seat3);
  return views;
}
