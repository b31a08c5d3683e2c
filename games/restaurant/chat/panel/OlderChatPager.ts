import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { ScrollView } from '#engine/view/ScrollView';
import { logChatHistory } from '#games/restaurant/host/olderChatDiagnostic';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { dataCenter } from '#games/restaurant/models';

/** On the chat's scroll view: asks for the page of older lines when it reaches its top, once for each touch. */
export class OlderChatPager extends Component {
  /** Numbers the touches, for the log. */
  private _gesture = 0;
  private _isTouched = false;
  private _isAtTop = false;
  private _requested = false;

  override onLoad(): void {
    this.listen(this.node, 'capture-start', ({ id }) => {
      this._gesture++;
      this._isTouched = true;
      this._isAtTop = this._requested = false;
      this._log('touch_start', id);
    });
    this.listen(this.node, 'capture-end', ({ id }) => this._onRelease('touch_end', id));
    this.listen(this.node, 'capture-cancel', ({ id }) => this._onRelease('touch_cancel', id));
    this.listen(this.node, 'scrolled', this._onScrolled);
    // A mouse wheel has no touches to count.
    this.listen(this.node, 'wheel', () => {
      this._requested = false;
    });
  }

  private get _scroll(): ScrollView {
    return this.node.ensure(ScrollView);
  }

  private _onRelease(event: string, touchId: number): void {
    // When the drag takes a finger from a cell, that is a cancel too.
    if (Game.running.input.isDown(touchId)) return;
    this._log(event, touchId);
    this._isTouched = false;
  }

  private _onScrolled(): void {
    const wasAtTop = this._isAtTop;
    this._isAtTop = this._scroll.offset <= 0;
    if (this._isAtTop && !wasAtTop) this._onTop();
  }

  private _onTop(): void {
    const { olderCursor, loadingOlder } = dataCenter().chat;
    this._log('scroll_to_top');
    if (this._requested || !olderCursor || loadingOlder) this._log('request_skipped');
    else if (!/^[1-9]\d*$/.test(olderCursor)) this._log('invalid_cursor');
    else {
      this._requested = true;
      this._log('request_started');
      RestaurantBridge.loadOlderChat(olderCursor, this._gesture);
    }
  }

  private _log(event: string, touchId?: number): void {
    const { olderCursor, loadingOlder } = dataCenter().chat;
    logChatHistory(event, {
      gesture: this._gesture,
      touchId,
      active: this._isTouched,
      offsetY: this._scroll.offset,
      maxY: this._scroll.maxOffset,
      cursor: olderCursor,
      loading: loadingOlder,
      requested: this._requested,
    });
  }
}
