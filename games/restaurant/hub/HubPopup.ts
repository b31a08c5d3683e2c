/*
 * Slides a page in from the side and fills it twice through the same method: first with the
 * figures of an empty answer, then with the answers of three requests sent together. The opening
 * slide doesn't wait for the requests, so placeholder figures show until they are in. A tap on a
 * button closes the page, opens a web page or another popup, or closes the page and hands a
 * shortcut to the callback that the opener gave.
 */
import type { Easing } from '#engine/tween/easing';
import { stopTweens } from '#engine/tween/tweens';
import { ScrollView } from '#engine/view/ScrollView';
import { textOf } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { showFace } from '#framework/ui/pictures/showFace';
import { write } from '#framework/ui/write';
import { RestaurantHubApi } from '#games/restaurant/api/RestaurantHubApi';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { openHubScaleHelpPopup } from '#games/restaurant/mic/tiers/HubScaleHelpPopup';
import { dataCenter } from '#games/restaurant/models';
import { restaurantLog } from '#games/restaurant/projectDef';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { HubH5Urls } from './HubH5Urls';
import { HubUiFormat } from './HubUiFormat';
import { type HubAnswers, hubFigures, topThreeAvatars } from './hubFigures';
import { type HubOpenData, type HubShortcut, openHubOrderHistoryPopup } from './openHub';

declare module '#framework/ui/screens' {
  interface Screens {
    HubPopup: HubPopup;
  }
}

const SLIDE_SECONDS = 0.2;
/**
 * A longer family name keeps its first six characters on the badge and gets "..." after them.
 */
const BADGE_LETTERS = 6;

/** A page over the room with the figures of the family and the viewer, the rankings, and ways to all else. */
export class HubPopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.hubPopup;
  override requirePrefab = true;
  override closeOnMaskClick = false;
  override closeOnBackKey = true;
  override maskOpacity = 180;

  /**
   * Undefined where the opener gave no callback; a shortcut then just closes the page.
   */
  private _onShortcut: HubOpenData['onShortcut'];

  override onLoad(): void {
    const { openWebView } = RestaurantBridge;
    this.onTap('BtnBack', () => this.closeSelf());
    this.onTap('BtnInfo', () => openHubScaleHelpPopup());
    this.onTap('BtnOrderHistory2', () => openHubOrderHistoryPopup());
    // The second argument asks the host for a title bar, which the other web pages go without.
    this.onTap('BtnRankCenter', () => openWebView(HubH5Urls.rankCenter, true));
    // The number picks the tab of the ranking page: 1 for families, 2 for persons.
    this.onTap('BtnRankFamily', () => openWebView(HubH5Urls.dayRank(1)));
    this.onTap('BtnRankPersonal', () => openWebView(HubH5Urls.dayRank(2)));
    this.onTap('BtnRules', () => openWebView(HubH5Urls.rules));
    this.onTap('BtnCook', () => this._shortcut('cook'));
    this.onTap('BtnFish', () => this._shortcut('fish'));
    this.onTap('BtnOrder', () => this._shortcut('order'));
  }

  override async onOpen(data: HubOpenData = {}): Promise<void> {
    this._onShortcut = data.onShortcut;
    this._layoutHubShell();
    this.watchViewportResize(() => this._layoutHubShell());
    this._showProfile(data);
    // Writes zeros and "not ranked" texts at once, so the labels hold sensible figures even if
    // there are no ids to ask with or the requests fail.
    this._show({});
    // Both start together, but the promise settles after both, so whoever awaits the opening also
    // gets the loaded figures.
    await Promise.all([this._loadData(), super.onOpen(data)]);
  }

  override playOpenAnim(): Promise<void> {
    // Starts one page width aside, the same place to which the closing slide returns.
    this.node.x = this.node.width;
    return this._playPageSlide(0, 'sineInOut');
  }

  override playCloseAnim(): Promise<void> {
    return this._playPageSlide(this.node.width, 'quadIn');
  }

  private _playPageSlide(x: number, easing: Easing): Promise<void> {
    // A close during the opening slide would otherwise leave two tweens pulling x towards
    // different ends.
    stopTweens(this.node);
    return this.tween(this.node).to(SLIDE_SECONDS, { x }, easing).run();
  }

  /** The page is as wide as the screen, and scrolls where that makes it too high. */
  private _layoutHubShell(): void {
    const scroll = componentIn(this.node, 'PageScroll', ScrollView);
    // A content 720 wide on a page 1080 wide gets the scale 1.5. The house front takes the same
    // scale, so that the two keep fitting each other.
    const scale = this.node.width / scroll.content.width;
    scroll.content.scale = scale;
    // Comes after the new scale, so that the scroll reckons with the content's new height.
    scroll.refresh();
    const front = nodeIn(this.node, 'HouseFront')!;
    front.scale = scale;
    front.y = this.node.height / 2;
  }

  private _showProfile({ familyName, myName }: HubOpenData): void {
    const { roomSnapshot, nickname, avatar } = dataCenter().restaurant;
    // An empty name counts as absent here and falls back to the room's data. If that is empty too,
    // the labels keep the text they have.
    const family = familyName || textOf(roomSnapshot, 'title_theme', 'family_name');
    const me = myName || nickname;
    if (family) {
      write(this.node, 'TvFamilyName', family);
      write(this.node, 'TvBadgeName', HubUiFormat.ellipsis(family, BADGE_LETTERS));
    }
    if (me) write(this.node, 'TvMyName', me);
    showFace(nodeIn(this.node, 'MyAvatar'), avatar, '');
  }

  private async _loadData(): Promise<void> {
    const { familyId, memberId } = resolveOrderSessionIds();
    // One of the two ids is enough to ask with; without both, the placeholder figures stay.
    if (!familyId && !memberId) return;
    const [center, family, personal] = await Promise.all([
      RestaurantHubApi.fetchHubCenter({ familyId, memberId }),
      RestaurantHubApi.fetchRankPreview({ type: 'family', size: 3, memberId }),
      RestaurantHubApi.fetchRankPreview({ type: 'personal', size: 3, memberId }),
    ]);
    // The page may have been closed while the requests ran, and its nodes must not be written
    // then.
    if (this.isClosing) return;
    // A failed center is logged but doesn't stop the filling: its figures read as zeros, and the
    // rankings still show what they got.
    if (!center.ok) restaurantLog('[HubPopup] center fail', center.error);
    this._show({ center: center.data, familyRanking: family.data, personalRanking: personal.data });
  }

  private _show(answers: HubAnswers): void {
    // The keys are node names, so a new figure needs a label of the same name in the prefab.
    for (const [name, text] of Object.entries(hubFigures(answers))) write(this.node, name, text);
    // The letter starts the node's name: FAvatar1 to FAvatar3 for families, PAvatar1 to PAvatar3
    // for persons. Three avatars come back even for a missing ranking, so the empty places are set
    // too.
    for (const [kind, ranking] of Object.entries({ F: answers.familyRanking, P: answers.personalRanking }))
      for (const [i, avatar] of topThreeAvatars(ranking).entries())
        showFace(nodeIn(this.node, `${kind}Avatar${i + 1}`), avatar, '');
  }

  /** The hub is off the screen stack by the time that the shortcut opens something. */
  private _shortcut(action: HubShortcut): void {
    this.closeSelf();
    // The microtask runs after the synchronous part of the closing, and before any timer or frame.
    queueMicrotask(() => this._onShortcut?.(action));
  }
}
