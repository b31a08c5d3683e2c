import { Component } from '#engine/scene/Component';
import type { Tween } from '#engine/tween/Tween';
import type { Label } from '#engine/view/Label';
import { App } from '#framework/core/App';
import { clamp } from '#framework/core/helpers/numbers';
import { CountingLabel } from '#framework/ui/CountingLabel';
import { componentIn } from '#framework/ui/componentIn';
import { ProgressBar } from '#framework/ui/kit/ProgressBar';
import { onTap } from '#framework/ui/onTap';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { write } from '#framework/ui/write';
import { levelAfterGain } from '#games/garden/data/model/levelAfterGain';
import type { GardenLevelUpInfo } from '#games/garden/data/records/GardenLevelUpInfo';
import type { GardenHomeData, GardenLevel } from '#games/garden/data/records/GardenTypes';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';

const isGain = (cents: number) => Number.isFinite(cents) && cents > 0;

/**
 * The strip at the top of a garden: level and balances, or in a friend's garden who lives there. It shows what it
 * is handed and skips what its nodes have no place for.
 */
export class GardenTopHudCtrl extends Component {
  static readonly EVENT_FLOWER_COIN_CLICKED = 'garden-top-hud-flower-coin-clicked';
  static readonly EVENT_RED_PACKET_CLICKED = 'garden-top-hud-red-packet-clicked';
  static readonly EVENT_USER_INFO_CLICKED = 'garden-top-hud-user-info-clicked';
  static readonly EVENT_LEVEL_INFO_CLICKED = 'garden-top-hud-level-info-clicked';

  /** Set by the owner of this strip, if its layout has a place for the name. */
  nicknameLabel: Label | null = null;

  private _level: GardenLevel = { level: 0, currentExp: 0, currentLevelExp: 0, nextLevelExp: 100 };
  private _filling: Tween<ProgressBar> | null = null;
  /** In cents, without what still flies here. */
  private _redPacketBalance = 0;
  private _pendingRedPacketFlyCents = 0;

  override onLoad(): void {
    for (const [name, event] of [
      ['FlowerCoinInfo', GardenTopHudCtrl.EVENT_FLOWER_COIN_CLICKED],
      ['RedPacketInfo', GardenTopHudCtrl.EVENT_RED_PACKET_CLICKED],
      ['UserInfo', GardenTopHudCtrl.EVENT_USER_INFO_CLICKED],
      ['LevelInfo', GardenTopHudCtrl.EVENT_LEVEL_INFO_CLICKED],
    ] as const) {
      // The owner's header and a visitor's each have only some of them.
      const part = this.node.child(name);
      if (part) onTap(this, part, () => this.node.emit(event));
    }
    const withdraw = this.node.child('RedPacketInfo/WithdrawBadge');
    withdraw?.ensure(GuideTarget).setTargetKey('hud.redPacket.withdrawBadge');
    if (withdraw) write(withdraw, 'Label', App.instance.i18nManager.t('garden_hud_withdraw'));
  }

  refresh({ user, level, resource }: GardenHomeData): void {
    this.nicknameLabel?.set({ text: user.nickname });
    void this.node.child('UserInfo')?.ensure(RoundAvatar).show(user.avatar);
    this._showLevel({ ...level, nextLevelExp: Math.max(level.currentLevelExp + 1, level.nextLevelExp) });
    this._counter('FlowerCoinInfo/FlowerCoinLabel')?.countTo(resource.flowerCoin);
    this._redPacketBalance = Math.max(0, resource.redPacketBalance - this._pendingRedPacketFlyCents);
    this._counter('RedPacketInfo/RedPacketLabel')?.countTo(this._redPacketBalance);
  }

  /** Experience has flown to the level bar. */
  applyExpGained(gained: number, levelUp?: GardenLevelUpInfo | null): void {
    const level = levelAfterGain(this._level, gained, levelUp);
    if (level) this._showLevel(level);
  }

  /** Money, in cents, begins to fly here: the balance leaves it out until it has landed. */
  prepareRedPacketRewardFly(cents: number): void {
    if (!isGain(cents)) return;
    this._pendingRedPacketFlyCents += cents;
    this._redPacketBalance = Math.max(0, this._redPacketBalance - cents);
    this._counter('RedPacketInfo/RedPacketLabel')?.jumpTo(this._redPacketBalance);
  }

  applyRedPacketGained(cents: number): void {
    if (!isGain(cents)) return;
    this._pendingRedPacketFlyCents = Math.max(0, this._pendingRedPacketFlyCents - cents);
    this._redPacketBalance += cents;
    this._counter('RedPacketInfo/RedPacketLabel')?.countTo(this._redPacketBalance);
  }

  private _showLevel(level: GardenLevel): void {
    const isFirst = this._level.level === 0;
    const isRise = !isFirst && level.level > this._level.level;
    this._level = level;
    write(this.node, 'LevelLabel', `Lv.${level.level}`);
    const bar = componentIn(this.node, 'ProgressTrack', ProgressBar);
    const { currentExp, currentLevelExp, nextLevelExp } = level;
    const share = clamp((currentExp - currentLevelExp) / (nextLevelExp - currentLevelExp) || 0, 0, 1);
    this._filling?.stop();
    if (isFirst) {
      bar.share = share;
      return;
    }
    this._filling = this.tween(bar);
    // The bar of the old level fills up first.
    if (isRise)
      this._filling.to(0.25, { share: 1 }, 'quadOut').call(() => {
        bar.share = 0;
      });
    void this._filling.to(0.35, { share }, 'quadOut').run();
  }

  private _counter(path: string): CountingLabel | null | undefined {
    return this.node.child(path)?.getComponent(CountingLabel);
  }
}
