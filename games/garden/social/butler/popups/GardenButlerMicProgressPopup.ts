import type { Node } from '#engine/scene/Node';
import { ListView } from '#engine/view/ListView';
import { colorRun } from '#framework/core/helpers/richText';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { ProgressBar } from '#framework/ui/kit/ProgressBar';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import type { ButlerMicProgressItem } from '#games/garden/social/butler/ButlerTypes';
import { t, writeTexts } from '#games/garden/ui/words';

/** Lists today's time on the mic with each playmate, which adds to the butler's quota. */
export class GardenButlerMicProgressPopup extends BasePopup {
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/butler/GardenButlerMicProgressPopup';
  override closeOnMaskClick = false;
  override maskOpacity = 120;

  /** Given `items` are shown without asking the server. */
  override async onOpen(data?: { items?: ButlerMicProgressItem[] }): Promise<void> {
    writeTexts(this.node, {
      TitleLabel: 'daduzaru_butler_mic_progress_title',
      EmptyTip: 'daduzaru_butler_mic_progress_empty',
      LoadingTip: 'daduzaru_butler_mic_progress_loading',
    });
    this._drawTips();
    await super.onOpen(data);
    const items = data?.items ?? (await ButlerService.loadMicProgress()) ?? [];
    if (!this.isValid) return;
    setShown(this.node, 'LoadingTip', false);
    setShown(this.node, 'EmptyTip', items.length === 0);
    this._drawTips(items[0]);
    const list = componentIn(this.node, 'ListViewport', ListView);
    list.show = (row, index) => drawRow(row, items[index]!);
    list.fill(items.length);
  }

  private _drawTips(first?: ButlerMicProgressItem): void {
    const { targetMinutes: minutes = 0, peerDailyLimit: limit = 0 } = first ?? {};
    write(this.node, 'TipsLabel', t('daduzaru_butler_mic_progress_tips', { minutes, limit }));
  }
}

function drawRow(
  row: Node,
  { nickname, avatar, minutes, targetMinutes, grantedTimes }: ButlerMicProgressItem,
): void {
  const target = targetMinutes > 0 ? targetMinutes : 1;
  const [current, count] = [colorRun(`${minutes}`, '#F34E7E'), colorRun(`${grantedTimes}`, '#DA79FA')];
  void componentIn(row, 'Avatar', RoundAvatar).show(avatar, nickname);
  write(row, 'NickLabel', nickname);
  writeMarkup(row, 'ProgressLabel', t('daduzaru_butler_mic_progress_value', { current, target }));
  writeMarkup(row, 'InteractionLabel', t('daduzaru_butler_mic_progress_interactions', { count }));
  componentIn(row, 'Progress', ProgressBar).show(minutes, target);
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenButlerMicProgressPopup: GardenButlerMicProgressPopup;
  }
}
