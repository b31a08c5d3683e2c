import { EventManager } from '#framework/core/EventManager';
import { latest } from '#framework/core/helpers/latest';
import { type Fields, isRecord, parsed } from '#framework/core/helpers/record';
import { LoggerManager } from '#framework/core/LoggerManager';
import { IDataModel } from '#framework/core/legacy/data/IDataModel';
import { EEventEnum } from '#framework/core/legacy/EEventEnum';
import { LegacyResManager } from '#framework/core/legacy/LegacyResManager';
import { program } from '#framework/core/program';

export enum ELangType {
  AR = 'ar',
  EN = 'en',
  ES = 'es',
  ID = 'id',
  FIL = 'fil',
  PT = 'pt',
  TR = 'tr',
  VI = 'vi',
  ZH = 'zh',
}

const logger = () => program.getInstance(LoggerManager);

/** The older localisation, `GFM.LangMgr`: each language has a folder "lang/<code>" with its texts in "i18n". */
export class LanguageManager extends IDataModel {
  langJson: Fields | null = null;
  /** The texts of a server's result codes. */
  langResultJson: { value: number; comment: string }[] = [];
  private _curLang = ELangType.ZH;
  private readonly _loads = latest();

  constructor() {
    super('lang');
  }

  get curLang(): ELangType {
    return this._curLang;
  }

  async setup(): Promise<void> {
    const stored = this.Get('curLang');
    this._curLang = this.isValidLangType(stored) ? stored : ELangType.ZH;
  }

  isValidLangType(code: unknown): code is ELangType {
    return Object.values<unknown>(ELangType).includes(code);
  }

  initLangJson(): Promise<void> {
    return this.loadLanguageDir();
  }

  /** Keeps the previous texts when the language has none. */
  async loadLanguageDir(code = this._curLang): Promise<void> {
    const resources = program.getInstance(LegacyResManager);
    const isLatest = this._loads();
    await resources.loadDir(`lang/${code}`);
    if (!isLatest()) return;
    const key = resources.getFullPath(`lang/${code}/i18n`);
    const texts = parsed(resources.get(key, false));
    if (isRecord(texts)) this.langJson = texts;
    else logger().error(`LanguageManager: load language file ${key} failed`);
  }

  /** Languages stay loaded. */
  async releaseLanguageDir(_code: ELangType): Promise<void> {}

  /** False for a code that is no language. */
  async setLanguage(code: string): Promise<boolean> {
    const line = `change_language to ${code}`;
    program.reporter.reportInfo?.(line);
    logger().log(line);
    const previous = this._curLang;
    if (code === previous) return true;
    if (!this.isValidLangType(code)) return false;
    this._curLang = code;
    this.Set('curLang', code);
    this.Save();
    await this.loadLanguageDir(code);
    program.getInstance(EventManager).emit(EEventEnum.LANG_CHANGE);
    await this.releaseLanguageDir(previous);
    return true;
  }

  /** The text for "key" or "key,first,second"; the spec itself when there is none. */
  getLangStr(spec: string, params?: readonly unknown[]): string {
    const [key = '', ...inline] = spec.split(',');
    if (!this.langJson) return spec;
    const text = this.langJson[key];
    if (typeof text === 'string' && text) return filled(text, params ?? inline);
    logger().warn(`语言包未找到 ${key} ${this._curLang}`);
    return spec;
  }

  /** The same for "code,first,second". */
  getLangResultStr(spec: string): string {
    const [code, ...params] = spec.split(',');
    const entry = this.langResultJson.find(({ value }) => value === Number(code));
    return entry ? filled(entry.comment, params) : spec;
  }

  override clear(): void {
    this.langJson = null;
  }
}

/** Placeholders are numbered from 1. One pass, so that a parameter is never taken for a placeholder. */
function filled(text: string, params: readonly unknown[]): string {
  return text.replace(/\$\{p(\d+)\}/g, (placeholder, number) => String(params[number - 1] ?? placeholder));
}
