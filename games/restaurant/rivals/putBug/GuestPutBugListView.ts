/*
 * Shows the targets as rows of a ListView and passes a tap on a row's button to a handler set from
 * outside. onLoad tells the list how to make a row and how to fill one, setData replaces the
 * targets, and markPutDone updates one target and redraws it. The row callbacks look up the target
 * by index when they run, so `_targets` is the one place that holds the state.
 */
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { toNumber } from '#framework/core/helpers/record';
import { enableButton } from '#framework/ui/kit/enableButton';
import { button, words } from '#framework/ui/kit/specs';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { showFace } from '#framework/ui/pictures/showFace';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { richWords, rivalInk } from '#games/restaurant/rivals/look';
import { CARD, CASH } from '#games/restaurant/ui/specs';
import { type PutBugTarget, putBugRewardRichText } from './GuestPutBug';

/** `height` is the rows' pitch, `contentH` a row's own height. */
export const GuestPutBugRowMetrics = {
  width: 580,
  height: 112,
  contentH: 104,
  avatar: 74,
  btnW: 156,
  btnH: 64,
  padX: 16,
} as const;

const { width, contentH, avatar, btnW, btnH, padX } = GuestPutBugRowMetrics;

/**
 * Positions count from the row's centre. The avatar lands at 16 + (74 - 580) / 2 + 2 = -235, and
 * the button at (580 - 156) / 2 - 16 = 196, so its right edge keeps 16 units from the border.
 */
const targetRow: NodeSpec = {
  name: 'GuestPutBugRow',
  size: [width, contentH],
  sprite: CARD,
  children: [
    { name: 'Avatar', x: padX + (avatar - width) / 2 + 2, y: 2, size: [avatar, avatar] },
    words('Nick', [-44, 22, 280, 34], 26, { bold: true, color: rivalInk.dark, align: 'left' }),
    { name: 'CashIcon', x: -168, y: -16, size: [34, 34], sprite: CASH },
    richWords('RewardLine', -146, -16, 21),
    button('BtnPut', '放虫', {
      x: (width - btnW) / 2 - padX,
      y: 1,
      size: [btnW, btnH],
      tone: 'red',
      fontSize: 28,
    }),
  ],
};

function showTarget(row: Node, target?: PutBugTarget): void {
  // An index without a target leaves the row as it is.
  if (!target) return;
  showFace(nodeIn(row, 'Avatar'), target.avatarUrl, target.nick);
  write(row, 'Nick', target.nick);
  writeMarkup(row, 'RewardLine', putBugRewardRichText(target.putDone, target.rewardAmount));
  // Set on each showing, for a done target as well as an open one, so a row does not keep the
  // state of a target it showed before.
  enableButton(row, 'BtnPut', !target.putDone, 'red');
}

/** The cooks that a guest can put a bug on, in the `ListView` of its node. It sends nothing itself. */
export class GuestPutBugListView extends Component {
  private _targets: PutBugTarget[] = [];
  private _onPut: ((target: PutBugTarget) => unknown) | null = null;

  private get _list(): ListView {
    return this.node.ensure(ListView);
  }

  get data(): readonly PutBugTarget[] {
    return this._targets;
  }

  override onLoad(): void {
    this._list.show = (row, index) => showTarget(row, this._targets[index]);
    this._list.make = (index) => {
      const row = build(targetRow);
      onTap(this, nodeIn(row, 'BtnPut'), () => {
        // The index is asked for at the moment of the tap, not when the row is made, so the tap
        // goes to the target now at that index.
        const target = this._targets[index()];
        // This check stands apart from the disabled button, because `canPut` can be false while
        // `putDone` is too. Without a handler the tap does nothing.
        return target?.canPut && !target.putDone && this._onPut?.(target);
      });
      return row;
    };
  }

  setPutHandler(handler: ((target: PutBugTarget) => unknown) | null): void {
    this._onPut = handler;
  }

  setData(targets: readonly PutBugTarget[]): void {
    // The copy lets markPutDone replace entries without changing the caller's array.
    this._targets = [...targets];
    this._list.fill(targets.length);
    void this._list.scrollToIndex(0);
  }

  /** Without a reward the estimate stays. */
  markPutDone(id: string, reward?: number): void {
    for (const [index, target] of this._targets.entries()) {
      // The loop goes on after a match, so each row with this id is marked.
      if (target.id !== id) continue;
      // An estimate of 8.21 with a reward of 9.5 becomes 9.5, and a negative reward becomes 0.
      const rewardAmount = Math.max(0, toNumber(reward, target.rewardAmount));
      // A new object takes the old one's place, since setData copied the array but not the targets
      // in it, which the caller may still hold.
      this._targets[index] = { ...target, putDone: true, canPut: false, rewardAmount };
      this._list.refresh(index);
    }
  }
}
