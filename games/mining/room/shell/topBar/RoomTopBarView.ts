/*
 * Shows who is online in a pill that grows with its text and avatars, and switches the button that
 * changes the room. Callers pass raw values to `setOnline`, which cleans them, stops if nothing
 * visible has changed, then has `_layOutPill` set widths and positions before it loads the
 * pictures. A signature of the last shown state links these calls.
 */
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { toCount, toText } from '#framework/core/helpers/record';
import { withOssImageFill } from '#framework/core/helpers/webAddress';
import { RoomTopBar } from '#framework/room/layout/RoomTopBar';
import { setPicture } from '#framework/ui/pictures/setPicture';

export const AVATARS = ['Avatar1', 'Avatar2', 'Avatar3'];
export const AVATAR_SIZE = 40;
/** Each avatar covers half of the one before. */
const AVATAR_STEP = 20;
const PILL = { minWidth: 140, left: 6, gap: 10, right: 12 };

/** The mine's top bar, with who is online and the button that changes the kind of room. */
export class RoomTopBarView extends RoomTopBar<'online' | 'changeRoom'> {
  protected readonly controls = { OnlineEntry: 'online', ChangeRoomButton: 'changeRoom' } as const;

  private _onlineSig = '';

  get changeRoomButton(): Node {
    return this.part('ChangeRoomButton');
  }

  override onLoad(): void {
    super.onLoad();
    // Data may have arrived before the node loaded; then the signature is already set, and zero
    // must not overwrite it.
    if (!this._onlineSig) this.setOnline(0);
  }

  setChangeRoomVisible(isVisible: boolean): void {
    this.changeRoomButton.active = isVisible;
  }

  setOnline(members: unknown, avatarUrls: readonly unknown[] = []): void {
    const count = toCount(members);
    const addresses = avatarUrls.map(toText).filter(Boolean).slice(0, Math.min(count, AVATARS.length));
    // The count always comes first, so a signature is never empty once something was shown.
    // Addresses beyond the avatars on show are left out, since they change nothing visible.
    const signature = [count, ...addresses].join('|');
    if (signature === this._onlineSig) return;
    this._onlineSig = signature;
    this._layOutPill(`${count}人在线`, addresses.length);
    AVATARS.forEach((name, i) => {
      const address = withOssImageFill(addresses[i] ?? '', 'w_96', 'h_96');
      const cover = [AVATAR_SIZE, AVATAR_SIZE] as const;
      void setPicture(this.part(`OnlineEntry/${name}/Clip/Image`), address, { meanwhile: null, cover });
    });
  }

  private _layOutPill(text: string, avatars: number): void {
    // The space up to the text. Three avatars need 6 + 40 + 2 × 20 + 10 = 96; with "12人在线" the
    // width is 96 + 82 + 12 = 190. No avatar takes as much space as one.
    const before = PILL.left + AVATAR_SIZE + AVATAR_STEP * Math.max(0, avatars - 1) + PILL.gap;
    const width = Math.max(PILL.minWidth, before + roughWidth(text) + PILL.right);
    this.part('OnlineEntry').width = width;
    this.part('OnlineEntry/Bg').width = width;
    AVATARS.forEach((name, i) => {
      const avatar = this.part(name);
      avatar.active = i < avatars;
      avatar.x = -width / 2 + PILL.left + AVATAR_SIZE / 2 + AVATAR_STEP * i;
    });
    const label = this.part('CountLabel');
    label.ensure(Label).text = text;
    // Centres the label between the avatars and the right margin; the pill's width cancels out.
    // With three avatars it is (96 - 12) / 2 = 42.
    label.x = (before - PILL.right) / 2;
  }
}

/** Counted, not measured, so that the pill doesn't twitch with each digit that changes. */
function roughWidth(text: string): number {
  return [...text].reduce((sum, letter) => sum + (/[\u4e00-\u9fa5]/.test(letter) ? 20 : 11), 0);
}
