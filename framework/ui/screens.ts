import type { BaseUI } from './BaseUI';

/**
 * The screens that can be opened by name. Each adds itself in its own file, so no list needs an edit and whoever
 * opens it needn't import it:
 *
 *     declare module '#framework/ui/screens' {
 *       interface Screens { ShopPopup: ShopPopup }
 *     }
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the screens' files
export interface Screens {}

export type ScreenName = keyof Screens;
export type ScreenClass<T extends BaseUI = BaseUI> = new () => T;

/** A screen's class or its name. */
export type ScreenRef = ScreenClass | ScreenName;

export type ScreenOf<S extends ScreenRef> = Extract<
  S extends ScreenName ? Screens[S] : S extends ScreenClass<infer T> ? T : never,
  BaseUI
>;

/** What a screen is opened with: whatever its `onOpen` takes. */
export type OpenArgs<S extends ScreenRef> = Parameters<ScreenOf<S>['onOpen']>;
