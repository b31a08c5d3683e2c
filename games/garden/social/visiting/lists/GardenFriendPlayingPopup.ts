import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { clamp } from '#framework/core/helpers/numbers';
import { componentIn } from '#framework/ui/componentIn';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { GardenDataStatics } from '#games/garden/data/calls/GardenDataStatics';
import { drawAddButton } from '#games/garden/social/addButton';
import { PlaymateOffers } from '#games/garden/social/PlaymateOffers';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';
import type { GardenStealFriend } from '#games/garden/social/visiting/GardenStealTypes';
import { PLAYMATE_RECOMMEND_SCENE_PLAYMATE_LIST } from '#games/garden/social/visiting/PlaymateRecommendTypes';
import { writeTexts } from '#games/garden/ui/words';
import { GardenMemberListPopup } from './GardenMemberListPopup';

export const PLAYMATE_HEADING_HEIGHT = 100;

const TRACKED_AS = 'friend_playing_popup';
/** By `intimacyRelation`, from 1. */
const RELATIONS = ['cp', 'bestie', 'zabuzo', 'zhiji'];
/** The room for a name and its tags, up to the button. */
const NAME_ROW = 372;

/** Lists the friends whose gardens can be visited, and below them members who might become playmates. */
export class GardenFriendPlayingPopup extends GardenMemberListPopup {
  override prefabPath = 'prefab/daduzaru/popup/friends/GardenFriendPlayingPopup';
  override closeOnBackKey = true;

  private _friends: readonly GardenStealFriend[] = [];
  private readonly _playmates = new PlaymateOffers(TRACKED_AS);

  override onLoad(): void {
    this._list.set({
      headroom: (index) => (index === this._friends.length ? PLAYMATE_HEADING_HEIGHT : 0),
      show: (cell, index) => this._drawCell(cell, index),
    });
    this._playmates.followHost(this, (index) => this._list.refresh(this._friends.length + index));
  }

  /** Given `items` are shown without asking the server. */
  override async onOpen(data?: { items?: GardenStealFriend[] }): Promise<void> {
    GardenDataStatics.trackCommonPopupExpose(TRACKED_AS);
    writeTexts(this.node, { TitleLabel: 'daduzaru_friend_playing_title' });
    await super.onOpen(data);
    const friends = data?.items ?? (await GardenStealService.fetchFriends());
    if (!this.isValid) return;
    this.refreshFriends(friends ?? []);
    await this._playmates.load(PLAYMATE_RECOMMEND_SCENE_PLAYMATE_LIST);
    if (this.isValid) this.refreshPlaymates();
  }

  refreshFriends(friends: readonly GardenStealFriend[]): void {
    this._friends = friends;
    this._list.fill(friends.length + this._playmates.items.length);
  }

  refreshPlaymates(): void {
    this.refreshFriends(this._friends);
    setShown(this.node, 'EmptyLabel', this._list.count === 0);
  }

  /** The list's cells are all alike: each holds both kinds of row, and shows one. */
  private _drawCell(cell: Node, index: number): void {
    const friend = this._friends[index];
    setShown(cell, 'FriendItem', friend !== undefined);
    setShown(cell, 'PlaymateItem', friend === undefined);
    if (friend) this._drawFriend(cell.child('FriendItem')!, friend);
    else this._drawPlaymate(cell.child('PlaymateItem')!, index - this._friends.length);
  }

  private _drawFriend(row: Node, friend: GardenStealFriend): void {
    const relation = RELATIONS[friend.intimacyRelation - 1];
    this._drawMember(row, friend, !friend.todayAlreadyStolen);
    drawBadges(row, friend.gender, friend.wealthLevel, friend.wealthClass);
    setShown(row, 'RelationTag', relation !== undefined);
    if (relation) showTag(row, 'RelationTag', `relation_${relation}`);
    writeName(row, friend.nickname);
  }

  private _drawPlaymate(row: Node, index: number): void {
    const item = this._playmates.items[index];
    if (!item) return;
    setShown(row, 'Heading', index === 0);
    writeTexts(row, {
      SectionTitleLabel: 'daduzaru_friend_playing_playmate_section',
      SectionSubtitleLabel: 'daduzaru_friend_playing_playmate_subtitle',
    });
    void componentIn(row, 'AvatarIcon', RoundAvatar).show(item.avatarUrl, item.nickname);
    setShown(row, 'Live', item.isLive);
    writeName(row, item.nickname || String(item.memberId));
    drawBadges(row, item.sex, item.gardenLevel, 1);
    write(row, 'IdentityTag', item.identity);
    setShown(row, 'IdentityTag', item.identity !== '');
    drawAddButton(row, item.applied);
    this.onTap(row.child('AddButton'), () => this._playmates.ask(index));
  }
}

/** Cuts a name only where its tags would reach the button. */
function writeName(row: Node, name: string): void {
  const label = componentIn(row, 'NameLabel', Label);
  label.set({ text: name, overflow: 'none' });
  const excess = label.node.parent!.width - NAME_ROW;
  if (excess <= 0) return;
  label.overflow = 'clamp';
  label.node.width -= excess;
}

function drawBadges(row: Node, gender: number, level: number, wealthClass: number): void {
  showTag(row, 'GenderTag', gender === 1 ? 'gender_female' : 'gender_male');
  showTag(row, 'LevelBadge', `wealth_level_${clamp(Math.floor(wealthClass), 1, 7)}`);
  setShown(row, 'LevelBadge', level > 0);
  write(row, 'LevelLabel', `Lv.${level}`);
}

function showTag(row: Node, name: string, picture: string): void {
  void showPicture(row.find(name), '', `daduzaru/friends/garden_friend_${picture}`);
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenFriendPlayingPopup: GardenFriendPlayingPopup;
  }
}
