/*
 * Keeps the seat views in step with the mic model and dresses the player seats with the pair's
 * decor and invitation offers. Model events lead to `sync`, which binds the seats and then works
 * out side list, pair and offers. Invitation messages and a tick each second go to `_invitations`,
 * which holds `_syncOffers` as its callback. Match state, hidden player seats and the two mocks
 * are flags that the `_sync` methods read, so a setter changes its flag first. Taps travel the
 * other way, through `onSeatAction`.
 */
import { Component } from '#engine/scene/Component';
import { GFM } from '#framework/core/GFM';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { setShown } from '#framework/ui/setShown';
import { MiningMessageBack } from '#games/mining/messages';
import { dataCenter } from '#games/mining/models';
import { MINING_EVENT, MINING_TICKET_EVENT } from '#games/mining/session/model/MiningModel';
import { MIC_EVENT, type MicSeatInfo, MicState } from './MicModel';
import type { SeatAction } from './SeatAction';
import { MicSeatView } from './seat/MicSeatView';
import { isPlayerSeat } from './seatNumbers';
import { GuestInvitations } from './stage/GuestInvitations';
import { PairDecor } from './stage/PairDecor';
import { RelationButtons } from './stage/RelationButtons';
import { mockNamedSeat, mockOffer } from './stage/stageMocks';

export const MIC_STAGE_HEIGHT = 364;

/** The top of the side seats' column. During a match it is small and at the edge, clear of ores and drop button. */
const SIDE_LIST = { x: 288, y: -316, scale: 1 };
const SIDE_LIST_IN_MATCH = { width: 76, y: -290, scale: 0.66 };

/**
 * `onLoad` looks the seat views up by these names, so they must match the nodes of the stage.
 */
const SEAT_NODES = ['Seat2', 'Seat3', 'SideSeat1', 'SideSeat2', 'SideSeat3'];

export function buildEmptySeats(micNums: readonly number[] = [2, 3, 4]): MicSeatInfo[] {
  return micNums.map((micNum) => ({ micNum, state: MicState.Empty }));
}

/** The room's seats: two for the players and three at the side. The host's seat 1 is shown by the host chip. */
export class MicStageView extends Component {
  onSeatAction: ((micNum: number, action: SeatAction) => void) | null = null;

  private _seats: MicSeatView[] = [];
  private _isPlaying = false;
  private _bigSeatsHidden = false;
  private _guestMock: string | null = null;
  private _namingMock = false;
  private readonly _invitations = new GuestInvitations(() => this._syncOffers());
  /**
   * Should the decor call back after the stage is destroyed, the check keeps `_syncPair` away from
   * dead nodes.
   */
  private readonly _decor = new PairDecor(() => this.isValid && this._syncPair());
  private readonly _relations = new RelationButtons();

  /** Whether both player seats are taken. */
  get bothReady(): boolean {
    return this._playerSeats.filter((seat) => seat.occupied).length === 2;
  }

  override onLoad(): void {
    this._seats = SEAT_NODES.map((name) => componentIn(this.node, name, MicSeatView));
    for (const seat of this._seats) {
      seat.onAction = (micNum, action) => {
        // While a mock is on, the player seats show made-up content, but an action would reach the
        // real room. Taps on all seats are therefore dropped.
        if (!this._guestMock && !this._namingMock) this.onSeatAction?.(micNum, action);
      };
    }
    const { mic, mining } = dataCenter();
    this.listen(mic, MIC_EVENT, this.sync);
    this.listen(mining, MINING_EVENT, this.sync);
    this.listen(mining, MINING_TICKET_EVENT, this.sync);
    const invitations = this._invitations;
    this.listen(GFM.EventMgr, MiningMessageBack.GC_MiningFindGuestState, (state) =>
      invitations.onFindState(state),
    );
    this.listen(GFM.EventMgr, MiningMessageBack.GC_GameSummonInfo, (info) => invitations.onSummonInfo(info));
    this.listen(GFM.EventMgr, MiningMessageBack.GC_GameSummonState, (state) =>
      invitations.onSummonState(state),
    );
    this.listen(GFM.EventMgr, MiningMessageBack.MINING_GAME_SUMMON_STATE, (push) =>
      invitations.onSummonPush(push),
    );
    this.every(1, () => invitations.tick());
    // The models may have been filled before the listeners were added, so the first drawing does
    // not wait for an event.
    this.sync();
  }

  sync(): void {
    const { mic } = dataCenter();
    // Binding comes first, because the side list then reads `occupied` from the views.
    for (const view of this._seats) view.bind(view.micNum, this._recordFor(view), mic.selfMicNum);
    this._syncSideList();
    this._syncPair();
    this._syncOffers();
  }

  applyLayout(width: number, scale: number): void {
    this.node.setSize(width, MIC_STAGE_HEIGHT);
    this.node.scale = scale;
    // Size and scale must both be set by now, as the list's place at the edge is computed from
    // them.
    this._syncSideList();
  }

  /** During a match the player seats lose their buttons and badges, and the pair's decor is the compact one. */
  setPlaying(playing: boolean): void {
    this._isPlaying = playing;
    for (const seat of this._playerSeats) seat.setChromeVisible(!playing);
    this._syncSideList();
    this._syncPair();
  }

  setBigSeatsVisible(visible: boolean): void {
    this._bigSeatsHidden = !visible;
    for (const seat of this._playerSeats) seat.node.active = visible;
    this._syncPair();
  }

  setSideListVisible(visible: boolean): void {
    setShown(this.node, 'SideList', visible);
  }

  /** For developers: shows the guest buttons as "find", "inviting", "cooldown" or "summon"; null ends it. */
  setGuestMock(mode: string | null): void {
    // The two mocks exclude each other: turning one on ends the other, while turning one off
    // leaves the other as it is.
    this._guestMock = mode;
    if (mode) this._namingMock = false;
    this.sync();
  }

  /** For developers: seats two made-up members with namings. */
  setNamingMock(isOn: boolean): void {
    this._namingMock = isOn;
    if (isOn) this._guestMock = null;
    this.sync();
  }

  private get _playerSeats(): MicSeatView[] {
    return this._seats.filter((seat) => seat.big);
  }

  /**
   * Mocks replace the records of the player seats only; side seats keep showing the model's. The
   * guest mock yields null, an empty seat, to which its offers can be attached.
   */
  private _recordFor({ big, micNum }: MicSeatView): MicSeatInfo | null {
    if (big && this._namingMock) return mockNamedSeat(micNum);
    return big && this._guestMock ? null : dataCenter().mic.seatAt(micNum);
  }

  private _syncSideList(): void {
    // `width` serves the calculation only and is split off, so that it is not assigned to the
    // node.
    const { width, ...inMatch } = SIDE_LIST_IN_MATCH;
    // Dividing by the scale gives the stage's width in its own units. At width 750 and scale 1, x
    // is (750 - 76) / 2 = 337, so a list 76 wide ends at 375, the stage's edge.
    const atEdge = (this.node.width / this.node.scale - width) / 2;
    Object.assign(nodeIn(this.node, 'SideList')!, this._isPlaying ? { ...inMatch, x: atEdge } : SIDE_LIST);
    // A tap that is meant for the hook must not move a player to a free seat, which would forfeit the match.
    const isPlayer = this._isPlaying && isPlayerSeat(dataCenter().mic.selfMicNum);
    for (const seat of this._seats.filter(({ big }) => !big)) {
      // Taken seats stay visible to everyone. Free ones disappear only for a player in a match;
      // onlookers can still use them.
      seat.node.active = seat.occupied || !isPlayer;
      seat.setSmall(this._isPlaying);
    }
  }

  private _syncPair(): void {
    const { mic } = dataCenter();
    // A pair counts as bound only with both player seats occupied in the model and a relation
    // other than "none".
    const isBound = Boolean(mic.occupantAt(2) && mic.occupantAt(3)) && mic.relation.type !== 'none';
    // With the player seats hidden the decor gets null and goes too, although `isBound` stays true
    // for the seats and buttons.
    const relation = isBound && !this._bigSeatsHidden ? mic.relation : null;
    // The booths' style follows what `show` reports, not the relation alone, so this has to run
    // before the loop.
    const hasDecor = this._decor.show(this.node, relation, this._isPlaying);
    for (const seat of this._playerSeats)
      seat.setBoothStyle(hasDecor, isBound, hasDecor && relation?.type === 'cp');
    this._relations.resolve(this._seats, isBound || this._isPlaying || this._bigSeatsHidden);
  }

  private _syncOffers(): void {
    const mock = this._guestMock;
    // A mock leaves the real invitations untouched. Otherwise they are brought up to date before
    // `offerFor` is asked about each seat.
    if (!mock) this._invitations.sync(!this._bigSeatsHidden);
    for (const seat of this._playerSeats)
      seat.setSummon(mock ? mockOffer(mock, seat.micNum) : this._invitations.offerFor(seat.micNum));
  }
}
