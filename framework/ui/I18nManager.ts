import { Game } from '#engine/scene/Game';
import { asRecord, type Fields } from '#framework/core/helpers/record';

export const Language = { EN: 'en', ZH: 'zh', AR: 'ar' } as const;

/** Texts by key, in the languages that the game speaks. Each feature keeps its own in an `X.texts.ts` file. */
export type Texts = Record<string, { zh: string; en: string }>;

/** The game's texts in one language. A file "i18n/zh" among its resources wins over the texts of the features. */
export class I18nManager {
  private readonly _texts: Texts;
  private _currentLang: string = Language.ZH;
  private _dictionary = new Map<string, unknown>();
  private _isLoading = false;

  constructor(texts: Texts) {
    this._texts = texts;
  }

  get currentLang(): string {
    return this._currentLang;
  }

  get isLoading(): boolean {
    return this._isLoading;
  }

  /** Where a language is missing, the game speaks Chinese. Never fails. */
  async loadLanguage(language: string): Promise<void> {
    if (language === this._currentLang && this._dictionary.size > 0) return;
    this._isLoading = true;
    const texts = await this._read(language);
    this._isLoading = false;
    if (texts) {
      this._dictionary = new Map(Object.entries(texts));
      this._currentLang = language;
      return;
    }
    console.error('[I18nManager] Failed to load language:', language);
    await this.loadLanguage(Language.ZH);
  }

  /** The text for a key, with "{count}" replaced by the value under that name; without a text, the key. */
  t(key: string, values: Fields = {}): string {
    let text = String(this._dictionary.get(key) ?? key);
    for (const [name, value] of Object.entries(values))
      text = text.replaceAll(`{${name}}`, () => String(value));
    return text;
  }

  hasKey(key: string): boolean {
    return this._dictionary.has(key);
  }

  /** A copy. */
  getAllTexts(): Map<string, unknown> {
    return new Map(this._dictionary);
  }

  private async _read(language: string): Promise<Fields | null> {
    const { assets } = Game.running;
    const path = `i18n/${language}`;
    const file = assets.hasData(path) ? await assets.loadJson(path) : null;
    if (!file && language !== Language.ZH && language !== Language.EN) return null;
    const own = Object.entries(this._texts).map(([key, text]: [string, Fields]) => [
      key,
      text[language] ?? text[Language.ZH],
    ]);
    return { ...Object.fromEntries(own), ...asRecord(file) };
  }
}
