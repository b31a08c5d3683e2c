import { GFM } from '#framework/core/GFM';
import type { BaseUI } from './BaseUI';
import { UIType } from './UIType';

// biome-ignore lint/suspicious/noExplicitAny: the compiler demands this signature of a mixin's base
type ScreenClass = (new (...args: any[]) => BaseUI) & { resUrl: string };

/** Makes a mixin: `class Shop extends PopUp(BaseUI) {}`. Its animations are hooks; as they stand, they take no time. */
function kind(label: string, uiType: UIType) {
  const isPermanent = uiType === UIType.PERMANENT;
  return <Base extends ScreenClass>(base: Base) => {
    class OfKind extends base {
      override uiType = uiType;

      override show(): void {
        if (!isPermanent) super.show();
        this.openAnimation();
      }

      openAnimation(): void {
        GFM.LogMgr.log(`${label} openAnimation`);
        this.node.active = true;
        this.onShowEnd();
      }

      closeAnimation(): void {
        GFM.LogMgr.log(`${label} closeAnimation`);
        if (isPermanent) this.node.active = false;
        else this.node.destroy();
      }

      protected override close(keepPreviousHidden: boolean): void {
        if (uiType === UIType.FULLSCREEN) {
          super.close(keepPreviousHidden);
          return;
        }
        if (!isPermanent) GFM.UIMgr.deleteUI(this, keepPreviousHidden);
        this.closeAnimation();
        GFM.LogMgr.log(`${this.node.name} is close`);
      }
    }
    OfKind.resUrl ||= 'res/prefab/';
    return OfKind;
  };
}

export const FullScene = kind('FullScene', UIType.FULLSCREEN);
export const HalfScene = kind('HalfScene', UIType.HALFSCREEN);
export const PopUp = kind('PopUp', UIType.POPUP);
/** Made once: closing only hides it, and it stays on its stack. */
export const Permanent = kind('Permanent', UIType.PERMANENT);
