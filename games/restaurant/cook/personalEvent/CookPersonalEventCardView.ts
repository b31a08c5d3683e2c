import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { readMarkup } from '#engine/text/markup';
import { RichText } from '#engine/view/RichText';
import { minutesClock } from '#framework/core/helpers/format';
import { toCount } from '#framework/core/helpers/record';
import { colorRun } from '#framework/core/helpers/richText';
import { secondsUntil, serverNow } from '#framework/core/serverClock';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { write } from '#framework/ui/write';
import {
  type PersonalEventState,
  type PersonalEventType,
  personalEventActionLabel,
  personalEventTitle,
} from '#games/restaurant/events/PersonalEvent';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { CookFireSliderView } from './CookFireSliderView';
import type { PersonalEventResult } from './completeEvent';
import { BANNER_SIZE, PERSONAL_CARD_H, PERSONAL_CARD_W, PERSONAL_EVENT_LAYOUT } from './PersonalEventLayout';

const RESULT_SEC = 1.4;
const art = RestaurantUiPaths.cookPersonal;
const PICTURES = {
  flip: { own: art.tipFlip, assist: art.tipHelpFlip, result: art.okFlip },
  oil: { own: art.tipOil, assist: art.tipHelpOil, result: art.okOil },
  fire_down: { own: art.tipFire, assist: art.tipHelpFire, result: art.okFire },
};

export interface PersonalCardHandlers {
  /** Null refuses, and the viewer may try again. */
  onComplete(event: PersonalEventState): Promise<PersonalEventResult | null>;
  /** Played between the answer and the result. */
  onBenchFx(type: PersonalEventType): Promise<void>;
  /** The result shows a gain in this node. */
  onAmountTip(amount: number, node: Node): void;
  onExpire(type: PersonalEventType): void;
  /** The card has stopped showing something, for whatever reason. */
  onDismissed(): void;
  onRescueInvite(event: PersonalEventState): void;
}

/** The card over the bench that asks for a flip, oil or less fire, counts down, and shows what the answer earned. */
export class CookPersonalEventCardView extends Component {
  private _event: PersonalEventState | null = null;
  private _phase: 'action' | 'asking' | 'success' = 'action';
  private _handlers: PersonalCardHandlers | null = null;
  /** By the wall clock, since frames stop while the app is in the background. */
  private _endMs = 0;
  private _shownSec = -1;

  /** Also while its result is played. */
  get activeEvent(): PersonalEventState | null {
    return this._event;
  }

  /** From the viewer's answer on. */
  get isPlayingResult(): boolean {
    return this._phase !== 'action';
  }

  get isAwaitingAnswer(): boolean {
    return this._phase === 'asking';
  }

  private get _slider(): CookFireSliderView {
    return componentIn(this.node, 'CookFireSlider', CookFireSliderView);
  }

  bind(handlers: PersonalCardHandlers): void {
    this._handlers = handlers;
    this._slider.setOnSuccess(() => void this._complete());
    this.listen(this._part('HitArea'), 'touch-end', () => {
      if (this._event?.waitOnly) handlers.onRescueInvite(this._event);
      else void this._complete();
    });
  }

  show(event: PersonalEventState): void {
    if (!event.selfOnly && !event.assist) {
      this.hide();
      return;
    }
    const { type, waitOnly, assist } = event;
    this._event = { ...event };
    this._phase = 'action';
    this._endMs = serverNow() + toCount(event.remainSec) * 1000;
    this.node.active = true;

    const { bannerY, timerY, showFireSlider } = PERSONAL_EVENT_LAYOUT[waitOnly ? 'flip' : type];
    this._showOnly('Banner', 'Timer', showFireSlider ? 'ActionFire' : 'HitArea');
    this._part('Banner').y = bannerY;
    this._part('Timer').y = timerY;
    // A cook who waits for help may go on using the bench.
    const hitArea = this._part('HitArea');
    if (waitOnly) hitArea.setSize(...BANNER_SIZE);
    else hitArea.setSize(PERSONAL_CARD_W, PERSONAL_CARD_H);
    hitArea.y = waitOnly ? bannerY : 0;
    void setPicture(
      this._part('Banner'),
      waitOnly ? art.tipRescue : PICTURES[type][assist ? 'assist' : 'own'],
    );
    write(this.node, 'Banner/Words', waitOnly ? '喊人帮忙' : bannerWords(event));
    this._slider.reset();
    this._paintCountdown();
  }

  hide(): void {
    const wasOn = this._event !== null;
    this._event = null;
    this._phase = 'action';
    this.node.active = false;
    if (wasOn) this._handlers?.onDismissed();
  }

  /** The bench's tool answers the event that asks for it. The fire has no tool. */
  tryCompleteForType(type: PersonalEventType): boolean {
    const event = this._event;
    if (event?.type !== type || event.waitOnly || type === 'fire_down' || this.isPlayingResult) return false;
    void this._complete();
    return true;
  }

  override update(): void {
    const event = this._event;
    if (!event || this.isPlayingResult) return;
    this._paintCountdown();
    if (this._shownSec > 0) return;
    this.hide();
    this._handlers?.onExpire(event.type);
  }

  private async _complete(): Promise<void> {
    const [event, handlers] = [this._event, this._handlers];
    if (!event || !handlers || this.isPlayingResult) return;
    // The card may be hidden or given another event during each wait.
    const isCurrent = () => this.isValid && this._event === event;
    this._phase = 'asking';
    const result = await handlers.onComplete(event).catch(logFailure('complete'));
    if (!isCurrent()) return;
    if (!result) {
      this._phase = 'action';
      this._slider.reset();
      return;
    }
    this._phase = 'success';
    this._showOnly();
    await handlers.onBenchFx(event.type).catch(logFailure('bench fx'));
    if (!isCurrent()) return;
    const amount = toCount(result.delta);
    this._showResult(event.type, amount);
    if (amount > 0) handlers.onAmountTip(amount, this._part('ResultAmount'));
    await this.wait(RESULT_SEC);
    if (isCurrent()) this.hide();
  }

  private _showResult(type: PersonalEventType, amount: number): void {
    this._showOnly('Result', 'ResultAmount');
    const result = this._part('Result');
    void setPicture(result, PICTURES[type].result);
    write(result, 'Words', `${personalEventTitle(type)}成功`);
    this._writeRich(
      'ResultAmount/Label',
      colorRun('订单金额', '#ffffff') + colorRun(`+${amount}元`, '#ff488a'),
    );
    result.scale = 0.6;
    void this.tween(result).to(0.22, { scale: 1 }, 'backOut').run();
  }

  private _paintCountdown(): void {
    const seconds = secondsUntil(this._endMs);
    if (seconds === this._shownSec) return;
    this._shownSec = seconds;
    this._writeRich(
      'Timer/Label',
      colorRun('倒计时：', '#ffffff') + colorRun(minutesClock(seconds), '#00ffb2'),
    );
  }

  private _writeRich(path: string, markup: string): void {
    componentIn(this.node, path, RichText).runs = readMarkup(markup);
  }

  private _showOnly(...names: string[]): void {
    for (const part of this.node.children) part.active = names.includes(part.name);
  }

  private _part(name: string): Node {
    return nodeIn(this.node, name)!;
  }
}

function bannerWords({ type, assist }: PersonalEventState): string {
  // The fire is slid, not tapped.
  return type === 'fire_down' && !assist ? '快关小火' : personalEventActionLabel(type, assist);
}

const logFailure = (step: string) => (error: unknown) => {
  console.error(`[CookPersonalEventCard] ${step} fail`, error);
  return null;
};
