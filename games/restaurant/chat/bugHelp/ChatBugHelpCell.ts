import { Button } from '#engine/view/Button';
import { Label } from '#engine/view/Label';
import { RichText } from '#engine/view/RichText';
import { Sprite } from '#engine/view/Sprite';
import { minutesClock } from '#framework/core/helpers/format';
import { serverNow } from '#framework/core/serverClock';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { write } from '#framework/ui/write';
import type { BugHelpInfo, ChatMessage } from '#games/restaurant/chat/ChatMessage';
import { ChatMemberCell } from '#games/restaurant/chat/cells/ChatMemberCell';
import { BUG_CATCH_MAX } from '#games/restaurant/events/BugCatchEvent';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { bugHelpText } from './bugHelpText';
import { openVictimStation } from './openVictimStation';

const art = RestaurantUiPaths.chat;
const GAP_NAME_CARD = 8;
/** The room for the card's text, and the sizes that are tried until long names fit into it. */
const BODY = { height: 70, fontSizes: [22, 20, 18] };
const ENDINGS: Partial<Record<string, string>> = { done: '驱虫成功', expired: '驱虫超时' };
const LIVE = { button: art.bugHelpBtn, chip: art.bugHelpTimerChip, outline: '#16651b' };
const GREY = { button: art.bugHelpBtnGray, chip: art.bugHelpTimerChipGray, outline: '#405a41' };

/** A cook's call for help against a bug: who put it there, how many have helped, and the time that is left. */
export class ChatBugHelpCell extends ChatMemberCell {
  private _stopTick: (() => void) | null = null;

  override onLoad(): void {
    super.onLoad();
    onTap(this, this.part('HelpBtn'), () => this.data && openVictimStation(this.data));
  }

  protected onBind(line: ChatMessage): void {
    const { catchCount = 0, catchNeed = BUG_CATCH_MAX } = line.bugHelp ?? {};
    const state = line.bugHelp?.state.toLowerCase() || 'active';
    this._showBody(line);
    write(this.node, 'TipLabel', `${catchNeed}人帮忙\n可避免损失！`);
    write(this.node, 'HelpLabel', ENDINGS[state] ?? `帮忙捉虫(${catchCount}/${catchNeed})`);
    this.part('HelpBtn').ensure(Button).interactable = state === 'active';
    this._paintButton(state === 'expired');
    this._startTimer(state, line.bugHelp);
    this.layOutAround(this.part('Card'), GAP_NAME_CARD, line);
  }

  protected override onUnBind(): void {
    this._stopTick?.();
  }

  private _showBody(line: ChatMessage): void {
    const body = this.part('Body').ensure(RichText);
    body.runs = bugHelpText(line);
    for (const fontSize of BODY.fontSizes) {
      body.set({ fontSize, lineHeight: fontSize * 1.2 });
      if (body.node.height <= BODY.height) break;
    }
    body.node.scale = Math.min(1, BODY.height / body.node.height);
  }

  private _paintButton(isGrey: boolean): void {
    const { button, chip, outline } = isGrey ? GREY : LIVE;
    void setPicture(this.part('HelpBtn'), button);
    void setPicture(this.part('TimerChipBg'), chip);
    this.part('HelpIcon').ensure(Sprite).grey = isGrey;
    this.part('HelpLabel').ensure(Label).outline = { color: outline, width: 2 };
  }

  /** At 0 the card stays as it is: only the server ends a hunt. */
  private _startTimer(state: string, { expireAt = 0 }: Partial<BugHelpInfo> = {}): void {
    const show = () => {
      const seconds = state === 'expired' ? 0 : Math.max(0, Math.floor(expireAt - serverNow() / 1000));
      write(this.node, 'TimerLabel', minutesClock(seconds));
    };
    this._stopTick?.();
    this._stopTick = ENDINGS[state] ? null : this.every(1, show);
    show();
  }
}
