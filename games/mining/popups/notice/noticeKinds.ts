/**
 * Describes what a notice can be asked to show, what it answers, and how each kind looks. A caller
 * passes a kind with optional texts; the popup looks the kind up in `NOTICE_KINDS` and falls back
 * on its words where the caller gave none.
 */
export type RoomNoticeKind = 'confirmExit' | 'exitWarning' | 'hostAway' | 'roundEnded';

/** "close" stands for the close button, the mask, and a notice that couldn't be shown. */
export type RoomNoticeResult = 'primary' | 'secondary' | 'close';

/** The texts replace those of the kind. */
export interface RoomNoticeOptions {
  kind: RoomNoticeKind;
  /**
   * An empty string counts as not given, here and in the other texts.
   */
  title?: string;
  body?: string;
  /**
   * Goes on the single button or, where there are two, on the confirming one.
   */
  primaryText?: string;
  secondaryText?: string;
  /** False hides the single button. */
  showPrimaryButton?: boolean;
}

/**
 * Heights run upwards from the panel's middle. In `confirmExit` the lower edge is at -246, so a
 * `closeY` of -286 puts the close button 40 below the panel.
 */
interface NoticeLook {
  height: number;
  title: { text: string; y: number; fontSize: number };
  body: { text: string; y: number; fontSize: number; lineHeight: number };
  /** With a second text there are two buttons. */
  buttons: { y: number; primary: string; secondary?: string };
  closeY: number;
  showsTicket?: true;
}

/**
 * `hostAway` is taller because the ticket stands between its body and its button.
 */
export const NOTICE_KINDS: Readonly<Record<RoomNoticeKind, NoticeLook>> = {
  confirmExit: {
    height: 492,
    title: { text: '确认退出', y: 143.6, fontSize: 40 },
    body: {
      text: '离开本局将结束双方Velkaro，\n本局收益不发放，确认离开吗？',
      y: 36.4,
      fontSize: 30,
      lineHeight: 51,
    },
    buttons: { y: -118, primary: '确认退出', secondary: '继续Velkaro' },
    closeY: -286,
  },
  exitWarning: {
    height: 492,
    title: { text: '退出警告', y: 136.8, fontSize: 48 },
    body: {
      text: 'Velkaro游戏中你退出，予以警告，\n多次退出系统会进行处罚',
      y: 47,
      fontSize: 28,
      lineHeight: 45,
    },
    buttons: { y: -116, primary: '我知道了' },
    closeY: -302,
  },
  hostAway: {
    height: 620,
    title: { text: '主持人临时有事离开', y: 165.6, fontSize: 40 },
    body: {
      text: '本局矿分和稀有矿物不予发放，\n不要气馁，重新出发吧！',
      y: 74.4,
      fontSize: 30,
      lineHeight: 51,
    },
    buttons: { y: -156, primary: '重新出发' },
    closeY: -362,
    showsTicket: true,
  },
  roundEnded: {
    height: 492,
    title: { text: '本局已经结束', y: 119.6, fontSize: 40 },
    body: { text: '搭档暂时离开，本局已结束', y: 37.9, fontSize: 30, lineHeight: 51 },
    buttons: { y: -98, primary: '重新准备' },
    closeY: -318,
  },
};
