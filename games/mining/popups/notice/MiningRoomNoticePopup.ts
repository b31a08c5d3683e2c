/*
 * Shows a notice of any kind and keeps the answer. On opening, it fills the panel from the look in
 * `NOTICE_KINDS`, with the caller's texts taking precedence, and connects the buttons. A tap
 * stores its result and closes the popup, and `openRoomNotice` reads that result afterwards.
 */
import { Label } from '#engine/view/Label';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { NOTICE_KINDS, type RoomNoticeOptions, type RoomNoticeResult } from './noticeKinds';

/**
 * By node name. PrimaryBtn and ExitBtn may share a result because `_draw` never shows both.
 */
const RESULTS: Record<string, RoomNoticeResult> = {
  PrimaryBtn: 'primary',
  ExitBtn: 'primary',
  CancelBtn: 'secondary',
  Close: 'close',
};

/** What the words may take of the panel when it has no button. */
const BUTTON_SPACE = 90;

/** The small dialog about leaving a match, or about one that broke off. */
export class MiningRoomNoticePopup extends BasePopup {
  override prefabPath: string = MiningUiPaths.prefabNotice;
  override panelFit = { height: 0.5, min: 1 };
  /** What it was closed with. */
  result: RoomNoticeResult = 'close';

  override onOpen(options: RoomNoticeOptions = { kind: 'confirmExit' }): Promise<void> {
    this._draw(options);
    for (const [name, result] of Object.entries(RESULTS))
      this.onTap(name, () => {
        // Must be set before closing, since whoever waits for the close reads it then.
        this.result = result;
        this.closeSelf();
      });
    return super.onOpen(options);
  }

  override async playOpenAnim(): Promise<void> {}

  private _draw(options: RoomNoticeOptions): void {
    // An unknown kind gets the look of the confirmation.
    const { height, title, body, buttons, closeY, showsTicket } =
      NOTICE_KINDS[options.kind] ?? NOTICE_KINDS.confirmExit;
    const panel = nodeIn(this.node, 'Panel')!;
    panel.height = height;
    // A font size of 40 gives a line height of 48, from 48.4 rounded.
    componentIn(panel, 'Title', Label).set({
      text: options.title || title.text,
      fontSize: title.fontSize,
      lineHeight: Math.round(1.21 * title.fontSize),
    });
    componentIn(panel, 'Body', Label).set({
      text: options.body || body.text,
      fontSize: body.fontSize,
      lineHeight: body.lineHeight,
    });
    setShown(panel, 'Ticket', showsTicket === true);
    // Only an explicit false hides the single button. A kind with a second text keeps its two
    // buttons regardless.
    const hasButton = Boolean(buttons.secondary) || options.showPrimaryButton !== false;
    setShown(panel, 'PrimaryBtn', !buttons.secondary && hasButton);
    setShown(panel, 'ConfirmRow', Boolean(buttons.secondary));
    write(panel, 'PrimaryBtn/Label', options.primaryText || buttons.primary);
    write(panel, 'ConfirmRow/ExitBtn/Label', options.primaryText || buttons.primary);
    write(panel, 'ConfirmRow/CancelBtn/Label', options.secondaryText || (buttons.secondary ?? ''));
    // Without a button the words move down by 45 into the free space: in `roundEnded` the title
    // goes from 119.6 to 74.6.
    const places = {
      Title: title.y - (hasButton ? 0 : BUTTON_SPACE / 2),
      Body: body.y - (hasButton ? 0 : BUTTON_SPACE / 2),
      PrimaryBtn: buttons.y,
      ConfirmRow: buttons.y,
      Close: closeY,
    };
    for (const [name, y] of Object.entries(places)) nodeIn(panel, name)!.y = y;
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    MiningRoomNoticePopup: MiningRoomNoticePopup;
  }
}
