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
