import { readMarkup } from '#engine/text/markup';
import { RichText } from '#engine/view/RichText';
import { LangText } from './LangText';

/** Keeps its node's rich text in the current language. */
export class LangRichText extends LangText<RichText> {
  protected findView(): RichText {
    return this.node.ensure(RichText);
  }

  protected write(richText: RichText, text: string): void {
    richText.runs = readMarkup(text);
  }
}
