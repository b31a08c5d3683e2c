/*
 * Offers the kinds of seat in a room and asks the server for the one chosen. onOpen first finds
 * out which stove the viewer's order needs, then derives the cells, the footer and the button's
 * kind from that. Taps on cells go through _select and those on footer buttons through _act; both
 * end in _sitDown, which sends the request, tells the caller and closes the popup. The rules for
 * matching, counting and choosing live in seatChoice, so this class mostly wires them to the
 * nodes.
 */
import { Button } from '#engine/view/Button';
import { toCount } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { enableButton } from '#framework/ui/kit/enableButton';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import type { CookSeatEntry } from '#games/restaurant/cook/seatCell/CookSeatCellView';
import { resolveIsOwnFamilyFromRestaurant } from '#games/restaurant/core/FamilyRole';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { inviteArriveSubtitle } from '#games/restaurant/mic/InviteFriend';
import { kindToMicCookType, type MicCookKind } from '#games/restaurant/mic/MicCookType';
import { openUnlockTipCard } from '#games/restaurant/mic/tiers/UnlockTipCard';
import { dataCenter } from '#games/restaurant/models';
import { openOrderPopup } from '#games/restaurant/orders/board/openOrderPopup';
import { resolveSelfCanDeleteOrder } from '#games/restaurant/orders/resolveSelfCanDeleteOrder';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { LoadFirstPopupBase } from '#games/restaurant/ui/LoadFirstPopupBase';
import { CookSeatGridView } from './CookSeatGridView';
import type { CookSeatFooterMode, CookSeatPopupOptions, InviteArriveInfo } from './openCookSeatPopup';
import { entryOfKind, footerModeOf, freeStoves, resolveMatchedKind, seatEntries } from './seatChoice';
import { SEAT_FOOTERS, type SeatAction } from './seatFooters';

/** Lets the viewer take a seat by its kind: a stove for their order, or a chat seat. */
export class CookSeatPopup extends LoadFirstPopupBase {
  override prefabPath = RestaurantPrefabPaths.cookSeatPopup;
  override maskOpacity = 128;
  override panelFit = { height: 0.8, min: 1 };

  private _options: CookSeatPopupOptions = {};
  /**
   * Kept for the footer buttons, which know only a kind and have to look up its entry.
   */
  private _entries: CookSeatEntry[] = [];
  /** What the footer's cook button asks for. */
  private _cookKind: MicCookKind = 'pan';

  /**
   * The order matters: the match decides the lit cells, the footer and the button's kind, so it is
   * awaited before anything is filled in. The base class's onOpen comes last, when the content is
   * complete.
   */
  override async onOpen(options: CookSeatPopupOptions = {}): Promise<void> {
    this._options = options;
    const matched = await this.hiddenWhile(resolveMatchedKind(options));
    // The match may need an answer from the server, and a popup that was closed meanwhile must not
    // be filled or opened.
    if (this.isClosing) return;
    // For an order of kind boil this is boil whatever was preselected. The preselection counts
    // only without a match, and the pan only without either.
    this._cookKind = matched ?? options.selectedCookKind ?? 'pan';
    this._showSeats(seatEntries(options.seats, matched));
    this._showFooter(footerModeOf(options, matched), options.inviteFrom);
    await super.onOpen(options);
  }

  /**
   * Changes the footer and title of an open popup but leaves the cells and the kind behind the
   * cook button as they are. The default inviter matters only in the invite mode.
   */
  setFooterMode(
    mode: CookSeatFooterMode,
    inviter: InviteArriveInfo = { nick: '好友', relation: 'friend' },
  ): void {
    this._showFooter(mode, inviter);
  }

  /**
   * Counts given in the options win over those of the entries, even a 0, because a default applies
   * only to undefined.
   */
  private _showSeats(entries: CookSeatEntry[]): void {
    const {
      gameRemain = freeStoves(entries),
      hangRemain = entries.find(({ kind }) => kind === 'hang')?.remain,
    } = this._options;
    this._entries = entries;
    write(this.node, 'Content/StatGame/Num', toCount(gameRemain));
    write(this.node, 'Content/StatHang/Num', toCount(hangRemain));
    const grid = componentIn(this.node, 'SeatGrid', CookSeatGridView);
    grid.setSelectHandler((entry) => this._select(entry));
    grid.setData(entries);
  }

  private _showFooter(mode: CookSeatFooterMode, inviter?: InviteArriveInfo): void {
    const { name, primary, secondary } = SEAT_FOOTERS[mode];
    // The footers lie on top of each other, so all but the chosen one have to be hidden.
    for (const footer of Object.values(SEAT_FOOTERS)) setShown(this.node, footer.name, footer.name === name);
    const path = `Content/FooterModes/${name}`;
    this.onTap(`${path}/BtnPrimary`, () => this._act(primary));
    if (secondary) this.onTap(`${path}/BtnSecondary`, () => this._act(secondary));
    // An explicit false in the options holds; the room is consulted only if the option is missing.
    const isOwnFamily =
      this._options.isOwnFamily ?? resolveIsOwnFamilyFromRestaurant(dataCenter().restaurant);
    if (!isOwnFamily && primary !== 'takeOrder') {
      // Grey for a guest, but alive: the server's refusal tells them why they can't cook here.
      enableButton(this.node, `${path}/BtnPrimary`, false);
      // Must follow enableButton, which would otherwise leave the button dead as well as grey.
      componentIn(this.node, `${path}/BtnPrimary`, Button).interactable = true;
    }
    // An inviter is dropped in the other modes, and an invite mode without one keeps the plain
    // title.
    this._showTitle(mode === 'invite' ? inviter : undefined);
  }

  private _showTitle(inviter: InviteArriveInfo | undefined): void {
    setShown(this.node, 'TitleNormal', !inviter);
    setShown(this.node, 'TitleInvite', inviter !== undefined);
    if (!inviter) return;
    write(this.node, 'Nick', inviter.nick);
    write(this.node, 'Subtitle', inviteArriveSubtitle(inviter));
    const avatar = componentIn(this.node, 'Content/TitleInvite/Avatar', RoundAvatar);
    void avatar.show(inviter.avatarUrl ?? '', inviter.nick);
  }

  /**
   * Cooking on the mic and switching seats are the same request here, for the kind in _cookKind.
   * Unlike _select, this path doesn't check for a free seat, so a full stove is still asked for
   * and the server decides.
   */
  private async _act(action: SeatAction): Promise<void> {
    if (action === 'takeOrder') {
      // Closes first, so that the order popup doesn't open over this one.
      this.closeSelf();
      await openOrderPopup({ isLeader: resolveSelfCanDeleteOrder() });
    } else if (action === 'leaveMic') {
      void RestaurantBridge.leaveMic();
      this.closeSelf();
    } else {
      const kind = action === 'hangOnMic' ? 'hang' : this._cookKind;
      this._sitDown(kind, entryOfKind(this._entries, kind));
    }
  }

  /**
   * A tap that arrives while the popup closes is ignored, or a quick second tap could ask for
   * another seat. Locked is checked before the count because a locked kind may have no seats left
   * and must still explain itself. Chat seats pass the order check, as seatEntries marks them as
   * matched.
   */
  private _select(entry: CookSeatEntry): void {
    if (this.isClosing) return;
    if (entry.locked) void openUnlockTipCard('mic_seat');
    else if (entry.remain > 0 && entry.hasMatchedOrder) this._sitDown(entry.kind, entry);
  }

  /** Doesn't wait for the answer: a refusal comes as a toast. */
  private _sitDown(kind: MicCookKind, entry: CookSeatEntry | undefined): void {
    const micCookType = kindToMicCookType(kind);
    if (micCookType === null) {
      console.warn('[CookSeat] unknown kind', kind);
      return;
    }
    // A seat number of 0 counts as none, hence || and not ??. The first empty seat of the kind is
    // tried next; if there is none either, the number stays undefined and only the kind is
    // certain.
    const micNum = entry?.micNum || (dataCenter().mic.firstEmptyMicNum(kind) ?? undefined);
    void RestaurantBridge.upMic({ micCookType, micNum });
    // Without an entry of the kind the seat is still asked for, but the caller hears nothing, as
    // there is no seat to hand over.
    if (entry) this._options.onSeated?.(entry);
    // The callback may have closed the popup itself, so this is checked again.
    if (!this.isClosing) this.closeSelf();
  }
}

/**
 * Adds the popup to the shared Screens interface under the name that openCookSeatPopup passes to
 * the UI manager; the two must stay the same.
 */
declare module '#framework/ui/screens' {
  interface Screens {
    CookSeatPopup: CookSeatPopup;
  }
}
