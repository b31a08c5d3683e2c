import { Label } from '#engine/view/Label';
import { GFM } from '#framework/core/GFM';
import { LangText } from './LangText';
import { ELangType } from './LanguageManager';

/** About how wide an Arabic letter is, as a share of the font size. */
const LETTER_WIDTH = 0.4;

/** Keeps its node's label in the current language. The browser joins Arabic letters by itself. */
export class LangLabel extends LangText<Label> {
  /** The label grew with its text until an Arabic one came, whose lines are broken here. */
  private _breaksLines = false;

  protected findView(): Label {
    return this.node.ensure(Label);
  }

  protected write(label: Label, text: string): void {
    const isArabic = GFM.LangMgr.curLang === ELangType.AR;
    if (isArabic && label.overflow === 'grow') this._breaksLines = true;
    if (!isArabic || !this._breaksLines) {
      label.text = text;
      return;
    }
    const limit = this.node.width / (LETTER_WIDTH * label.fontSize);
    const lines = text.split('\n').flatMap((line) => broken(line, limit));
    label.set({ overflow: 'shrink', wrap: true, text: lines.join('\n') });
    this.node.height = (label.lineHeight || 1.25 * label.fontSize) * (lines.length + 0.26);
  }
}

/** Breaks in front of the first space after so many characters. That space begins the next line and isn't counted. */
function broken(line: string, limit: number, from = 0): string[] {
  const space = line.indexOf(' ', from + Math.ceil(limit));
  return space < 0 ? [line] : [line.slice(0, space), ...broken(line.slice(space), limit, 1)];
}
