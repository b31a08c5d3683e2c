import { ScrollView } from '#engine/view/ScrollView';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { GardenDataStatics } from '#games/garden/data/calls/GardenDataStatics';
import { dataCenter } from '#games/garden/models';
import { GardenTaskRouteUtil } from '#games/garden/tasks/routes/GardenTaskRouteUtil';
import { t, writeTexts } from '#games/garden/ui/words';
import { buildMicDayRow, inPink, showProgress } from './micDayRow';
import { SignMicEvents } from './SignMicModel';
import { SignMicService } from './SignMicService';
import { formatSignRewardYuan, resolveMicRewardDayKind } from './SignMicTypes';

/** The panel's greatest height, and how much of it lies above and below what scrolls. */
export const PANEL = { height: 1240, above: 84, below: 176 };

/** Minutes that a fishing ticket takes where the server names none. */
const USUAL_TICKET_MINS = 15;

/** What time on the mic has earned this week and today, and the way into a room. */
export class GardenMicRewardPopup extends BasePopup {
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/signin/GardenMicRewardPopup';
  override maskOpacity = 153;

  override onOpen(): Promise<void> {
    const { signMic } = dataCenter();
    GardenDataStatics.trackCommonPopupExpose('mic_reward_popup');
    writeTexts(this.node, {
      TitleLabel: 'daduzaru_mic_reward_title',
      WeekDescLabel: 'daduzaru_mic_reward_week_desc',
      'Content/GoMicButton/Label': 'daduzaru_mic_reward_go_mic',
      DailyRewardTitleLabel: 'daduzaru_mic_reward_daily_title',
    });
    this.onTap('GoMicButton', async () => {
      if ((await GardenTaskRouteUtil.jumpMicRewardRoom()) && !this.isClosing) this.closeSelf();
    });
    this.listenModel(signMic, SignMicEvents.Updated, this._refresh);
    this._refresh();
    if (!signMic.data) void SignMicService.loadInfo();
    return super.onOpen();
  }

  private _refresh(): void {
    this._drawWeek();
    this._drawTicket();
    this._fitPanelToCards();
  }

  private _drawWeek(): void {
    const { data, micRewardDailyList: days } = dataCenter().signMic;
    const total = formatSignRewardYuan(data?.totalRewardScore ?? 0).replace('元', '');
    writeMarkup(this.node, 'WeekTitleLabel', t('daduzaru_mic_reward_week_title', { 0: inPink(total) }));
    setShown(this.node, 'DayListCard', days.length > 0);
    const list = this.node.find('DayList')!;
    for (const row of [...list.children]) row.destroy();
    for (const [index, day] of days.entries())
      list.addChild(buildMicDayRow(`DayItem_${index}`, day, resolveMicRewardDayKind(days, index)));
  }

  private _drawTicket(): void {
    const { fishingTicketNeedMins = 0, fishingTicketLiveMins = 0 } = dataCenter().signMic.data ?? {};
    const need = fishingTicketNeedMins > 0 ? fishingTicketNeedMins : USUAL_TICKET_MINS;
    const live = Math.max(0, fishingTicketLiveMins);
    const card = this.node.find('DailyRewardCard')!;
    write(card, 'DescLabel', t('daduzaru_mic_reward_daily_desc', { 0: need }));
    write(card, 'ProgressLabel', t('daduzaru_mic_reward_daily_progress', { 0: live, 1: need }));
    showProgress(card, live / need);
  }

  /** Without the week there is little to show, and the panel is short. Its parts are pinned to its edges. */
  private _fitPanelToCards(): void {
    const scroll = componentIn(this.node, 'ScrollView', ScrollView);
    const cards = this.node.find('Cards')!;
    this.node.child('Content')!.height = Math.min(PANEL.height, PANEL.above + cards.height + PANEL.below);
    scroll.content.setSize(scroll.node.width, cards.height);
    void scroll.scrollTo(0, 0);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenMicRewardPopup: GardenMicRewardPopup;
  }
}
