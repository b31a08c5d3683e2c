/*
 * Renders a seat from state that the stage pushes in, and turns taps into actions. The setters
 * store their value and call _render, which redraws the seat from the fields; it does nothing
 * while the seat is hidden or not yet loaded, and onEnable catches up. Within a render the
 * relation button comes before the name, because the name's width and place depend on whether that
 * button shares its row. Taps go through _emit, which drops quick repeats before it calls
 * onAction.
 */
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/view/Sprite';
import { numberOf, recordOf } from '#framework/core/helpers/record';
import { sanitizeImageUrl } from '#framework/core/helpers/webAddress';
import { componentIn } from '#framework/ui/componentIn';
import { onTap } from '#framework/ui/onTap';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { setShown } from '#framework/ui/setShown';
import type { MicRelationAction } from '#games/mining/api/MiningRelationApi';
import { dataCenter } from '#games/mining/models';
import { miningLog } from '#games/mining/projectDef';
import { AvatarFrameView } from '#games/mining/room/mic/decor/AvatarFrameView';
import { MicNameDecorView, NAME_COLOR } from '#games/mining/room/mic/decor/MicNameDecorView';
import { MicReadyBadge } from '#games/mining/room/mic/decor/MicReadyBadge';
import { MicSpeakingView } from '#games/mining/room/mic/decor/MicSpeakingView';
import { DEFAULT_ROOM_MODE } from '#games/mining/room/mic/decor/namePieces';
import { guestEntryLog } from '#games/mining/room/mic/guestEntryLog';
import { type MicSeatInfo, MicState } from '#games/mining/room/mic/MicModel';
import type { SeatAction } from '#games/mining/room/mic/SeatAction';
import { MiningPhase } from '#games/mining/session/model/MiningPhase';
import { type GuestOffer, NO_OFFER, showGuestOffer } from './guestOffer';
import { showRelationAction } from './relationButton';
import { showTicketPill } from './ticketPill';

const DEBOUNCE_MS = 250;
/** The name's row, on a player seat and on a side seat. */
export const NAME_ROW = {
  big: { y: -74, maxWidth: 304, lineHeight: 30 },
  side: { y: -32, maxWidth: 104, lineHeight: 28 },
};
/** A small side seat's name: enlarged, so that it can still be read, and short enough for the screen's edge. */
const SMALL_NAME = { y: -38, maxWidth: 78, scale: 1.45 };
/** A side seat's relation button: under the name, or, where the larger name of a small seat takes that room, on top. */
export const SIDE_RELATION_Y = { normal: -48, small: 84 };
/** What the relation button beside a player's name takes of the row. */
const RELATION_ROOM = 100;

/** One seat of the stage: a player's large card or a small side seat. It shows what the stage binds and reports taps. */
export class MicSeatView extends Component {
  micNum = 4;
  big = true;
  onAction: ((micNum: number, action: SeatAction) => void) | null = null;

  private _seat: MicSeatInfo | null = null;
  private _selfMicNum = -1;
  private _offer = NO_OFFER;
  private _relationAction: MicRelationAction | null = null;
  private _chromeHidden = false;
  private _isSmall = false;
  private _boundBooth = false;
  private _cpBooth = false;
  private _nameRow: MicNameDecorView | null = null;
  private _readyBadge: MicReadyBadge | null = null;
  /**
   * Address and name of the face last shown, or empty for an empty seat. It spares a render from
   * loading the same face again.
   */
  private _avatarKey = '';
  /**
   * Infinitely long ago, so that the first tap passes the debounce.
   */
  private _lastTapAt = Number.NEGATIVE_INFINITY;
  private readonly _log = guestEntryLog('render');

  get occupied(): boolean {
    return this._seat?.state === MicState.Occupied;
  }

  override onLoad(): void {
    // _render returns while this row is null, so a seat bound before loading only keeps its values
    // until the first render after this.
    this._nameRow = new MicNameDecorView(this.node, this._rowLook);
    // A new layout can change the row's width, and the relation button's place is derived from
    // that width.
    this._nameRow.onLayout = () => this._placeNameRow();
    // Whether the seat is occupied is asked at the moment of the tap, since members come and go
    // after loading.
    onTap(this, this._part('Card'), () => this._emit(this.occupied ? 'profile' : 'upMic'));
    onTap(this, this._part('RelationButton'), () => this._relationAction?.enabled && this._emit('relation'));
    // A side seat has neither the guest buttons nor a ready badge, and _part would throw for the
    // missing names.
    if (!this.big) return;
    this._readyBadge = new MicReadyBadge(this.node);
    for (const name of ['GuestAction', 'FindAction']) onTap(this, this._part(name), () => this._takeOffer());
  }

  override onEnable(): void {
    this._render();
  }

  override onDisable(): void {
    this._nameRow?.stop();
  }

  bind(micNum: number, seat: MicSeatInfo | null, selfMicNum: number): void {
    this.micNum = micNum;
    this._seat = seat;
    this._selfMicNum = selfMicNum;
    this._render();
  }

  setSummon(offer: GuestOffer): void {
    // Compared by content, so that a new object with the same values costs no render.
    if (JSON.stringify(offer) === JSON.stringify(this._offer)) return;
    this._offer = offer;
    this._render();
  }

  /** The chrome is what has no use during a match: buttons, tickets and the ready badge. */
  setChromeVisible(visible: boolean): void {
    this._chromeHidden = !visible;
    this._render();
  }

  /** For a side seat that stands small at the edge of a match. */
  setSmall(isSmall: boolean): void {
    if (isSmall === this._isSmall) return;
    this._isSmall = isSmall;
    this._part('RelationButton').y = SIDE_RELATION_Y[isSmall ? 'small' : 'normal'];
    this._render();
  }

  /** A decor takes the place of the card; a bound pair needs no relation button; a couple's sofa is bright. */
  setBoothStyle(relationDecor: boolean, boundBooth: boolean, cpBooth: boolean): void {
    // Stands before the comparison because the decor can change while both booth flags stay as
    // they are.
    componentIn(this.node, 'Card', Sprite).enabled = !relationDecor;
    if (boundBooth === this._boundBooth && cpBooth === this._cpBooth) return;
    this._boundBooth = boundBooth;
    this._cpBooth = cpBooth;
    this._render();
  }

  setRelationAction(action: MicRelationAction | null): void {
    this._relationAction = action;
    this._render();
  }

  private get _rowLook() {
    if (this.big) return NAME_ROW.big;
    // The small look replaces y and maxWidth of the side row and adds a scale; the line height of
    // 28 stays.
    return this._isSmall ? { ...NAME_ROW.side, ...SMALL_NAME } : NAME_ROW.side;
  }

  private get _isSelf(): boolean {
    return this.occupied && this._selfMicNum === this.micNum;
  }

  private get _sharesRow(): boolean {
    // Reads the button's real state, so during a render the answer is right only after
    // showRelationAction has run.
    return this.big && this._part('RelationButton').active;
  }

  /** A hidden seat catches up when it is shown. */
  private _render(): void {
    // Leaving early loses nothing, because every value is already in a field when this is called.
    if (!this._nameRow || !this.node.activeInHierarchy) return;
    const member = this.occupied ? this._seat : null;
    const mayRelate = member !== null && !this._isSelf && !this._boundBooth && !this._chromeHidden;
    setShown(this.node, 'MicIcon', !member);
    setShown(this.node, 'Name', !member && !this._isSmall);
    this._renderAvatar(member);
    showRelationAction(this._part('RelationButton'), mayRelate ? this._relationAction : null);
    this._renderName(this._nameRow, member);
    if (this.big) this._renderPlayerChrome();
  }

  private _renderAvatar(member: MicSeatInfo | null): void {
    const avatar = this._part('Avatar');
    const [address, name] = [sanitizeImageUrl(member?.avatar), member?.nickname?.trim() || '矿'];
    const key = member ? `${address}|${name}` : '';
    avatar.active = member !== null;
    // The name is part of the key because it is passed to show as well. An empty seat resets the
    // key, so the same member is loaded again on coming back.
    if (member && key !== this._avatarKey) void avatar.ensure(RoundAvatar).show(address, name);
    this._avatarKey = key;
    const frame = componentIn(this.node, 'AvatarFrame', AvatarFrameView);
    frame.show(member?.svgaName ?? '', sanitizeImageUrl(member?.frameUrl));
    // Called for an empty seat too, so that the view forgets the key of the member who left.
    MicSpeakingView.attach(this.node, avatar, member);
  }

  private _renderName(row: MicNameDecorView, member: MicSeatInfo | null): void {
    const { canChangeRoomType, roomSnapshot } = dataCenter().mining;
    // The mode at the top of the snapshot comes first, then the one in its room record, then
    // DEFAULT_ROOM_MODE.
    const innerMode = numberOf(recordOf(roomSnapshot, 'room'), 'mode', DEFAULT_ROOM_MODE);
    // A player's name has 304, or 204 when the relation button stands beside it.
    const maxWidth = this._rowLook.maxWidth - (this._sharesRow ? RELATION_ROOM : 0);
    const color = this._cpBooth ? '#333333' : NAME_COLOR;
    row.setAppearance(maxWidth, color, canChangeRoomType, numberOf(roomSnapshot, 'mode', innerMode));
    row.bind(member);
    row.node.scale = this._isSmall ? SMALL_NAME.scale : 1;
    this._placeNameRow();
  }

  private _placeNameRow(): void {
    const row = this._nameRow;
    const y = this._rowLook.y + (this._cpBooth ? 12 : 0);
    // Name and button are centred as a pair. With a row 120 wide the name spans -110 to 10, and
    // the button's centre lies at 62, so that its 96 wide picture spans 14 to 110. The button sits
    // 29 lower than the name because its picture is 29 above its own centre.
    row?.node.setPosition(this._sharesRow ? -RELATION_ROOM / 2 : 0, y);
    if (row && this._sharesRow) this._part('RelationButton').setPosition(row.width / 2 + 2, y - 29);
  }

  private _renderPlayerChrome(): void {
    const { phase, readyByMic, selfReady } = dataCenter().mining;
    const { micNum, occupied, _chromeHidden: chromeHidden } = this;
    const isFree = !occupied && !chromeHidden;
    const isWaiting = phase === MiningPhase.Idle || phase === MiningPhase.Ready;
    showGuestOffer(this.node, isFree ? this._offer : NO_OFFER);
    showTicketPill(this._part('Ticket'), isFree, this._selfMicNum);
    // An entry for this seat wins even when it is false. Without one, only the own seat can count
    // as ready, through selfReady.
    const isReady = readyByMic[micNum] ?? (this._isSelf && selfReady);
    this._readyBadge?.render(occupied && !chromeHidden && isWaiting, isReady);
    const { text, enabled } = this._offer;
    const seat = this._seat?.state ?? 'missing';
    this._log({ mic: micNum, seat, text, enabled, chromeHidden, buttonActive: isFree && text !== '' });
  }

  private _takeOffer(): void {
    const { action, enabled } = this._offer;
    console.log('[MiningGuestEntry] tap', JSON.stringify({ mic: this.micNum, action, enabled }));
    if (enabled) this._emit(action);
  }

  private _emit(action: SeatAction): void {
    // All buttons of the seat share this wait: 200 ms after an accepted tap the next is dropped,
    // after 250 ms it passes. A dropped tap doesn't prolong the wait. The absolute value matters
    // when the clock is set back: a negative difference would block taps until the clock had
    // caught up.
    if (Math.abs(Date.now() - this._lastTapAt) < DEBOUNCE_MS) return;
    this._lastTapAt = Date.now();
    miningLog('[MicSeat] 点击麦位', this.micNum, this.occupied, this._selfMicNum, this._chromeHidden, action);
    this.onAction?.(this.micNum, action);
  }

  private _part(name: string): Node {
    const node = this.node.child(name);
    // Fails with the node's name at once, so that callers need no null check.
    if (!node) throw new Error(`The seat has no node "${name}"`);
    return node;
  }
}
