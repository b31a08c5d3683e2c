import { compareCodeTags } from '#framework/bridge/codeTag';
import { hostPresent } from '#framework/bridge/hostPresent';
import { hostRequest } from '#framework/bridge/hostRequest';
import { LocalDevConfig } from '#framework/bridge/LocalDevConfig';
import { EWebGameEvent, EWebGameEventBack } from '#framework/bridge/messages';
import { GFM } from '#framework/core/GFM';
import { maskValue } from '#framework/core/helpers/maskCredentials';
import { clamp } from '#framework/core/helpers/numbers';
import { type Fields, isRecord, textOf, toNumber, toText } from '#framework/core/helpers/record';
import { eachProgram, program } from '#framework/core/program';

export interface JankMonitorOptions {
  enabled: boolean;
  thresholdMs: number;
  reportIntervalMs: number;
  sampleRate: number;
}

const JANK_DEFAULTS: JankMonitorOptions = {
  enabled: false,
  thresholdMs: 50,
  reportIntervalMs: 60_000,
  sampleRate: 0.05,
};

const LANGUAGES = [
  {
    language: 'zh',
    codes: ['CN', 'HK', 'MO', 'TW'],
    names: /china|hong kong|macau|macao|taiwan|中国|香港|澳门|澳門|台湾|台灣/i,
  },
  {
    language: 'ar',
    codes: ['SA', 'AE', 'QA', 'KW', 'BH', 'OM', 'EG', 'JO', 'LB', 'MA', 'DZ', 'IQ'],
    names: new RegExp(
      [
        'saudi|arabia|emirates|qatar|kuwait|bahrain|oman|egypt|jordan|lebanon|morocco|algeria|iraq',
        'السعودية|الإمارات|قطر|الكويت|البحرين|عمان|مصر|الأردن|لبنان|المغرب|الجزائر|العراق',
      ].join('|'),
      'i',
    ),
  },
] as const;

/** Who the member is and where the servers are, as the host tells at the start and after every login. */
class SessionSettings {
  readonly token: string = '';
  readonly baseUrl: string = '';
  /** The member's id in data and on screens. */
  readonly memberId: string = '';
  /** The member's encrypted id, which goes with every request. */
  readonly uid: string = '';
  readonly nickname: string = '';
  readonly avatar: string = '';
  /** 1 is female. */
  readonly sex: 0 | 1 = 0;
  readonly country: string = '';
  readonly countryCode: string = '';
  readonly exchangeRate: number = 1;
  readonly currencySymbol: string = '$';
  /** The host's build, as "varno-3.0.703". */
  readonly codetag: string = '';
  /** The server of the paths that pay out money, where it is another one. */
  readonly _cashBaseUrl: string = '';
  readonly _jank: JankMonitorOptions = JANK_DEFAULTS;
  /** Whether a handshake has ended, with or without an answer. */
  readonly isInitialized: boolean = false;
  readonly nativeScreenWidth: number = 0;
  readonly nativeScreenHeight: number = 0;

  get hasNativeScreenSize(): boolean {
    return this.nativeScreenWidth > 0 && this.nativeScreenHeight > 0;
  }

  /** Asks the host for the user info. False when it doesn't answer in time; never fails. */
  async init(timeoutMs = 5000): Promise<boolean> {
    if (!hostPresent()) {
      console.log('[ApiConfig] 浏览器调试模式，注入 mock 用户数据');
      await this.applyLocalDevConfig();
      return true;
    }
    console.log('[ApiConfig] 准备发送 PL_GetUserInfo, timeoutMs:', timeoutMs);
    const answer = hostRequest({
      event: EWebGameEvent.GET_USER_INFO,
      data: {},
      answer: EWebGameEventBack.GET_USER_INFO_BACK,
      timeoutMs,
    });
    console.log('[ApiConfig] 已发送 PL_GetUserInfo，等待 Android 回传...');
    const info = await answer;
    if (info === undefined) {
      console.error('[ApiConfig] GC_GetUserInfoBack 超时未收到回传, timeoutMs:', timeoutMs);
      this._applyFallback();
      return false;
    }
    console.log('[ApiConfig] GC_GetUserInfoBack 收到回传', summaryOf(info));
    this._applyUserInfo(info);
    return true;
  }

  /** Takes the developer's properties file in place of the host's user info. */
  async applyLocalDevConfig(force = false): Promise<void> {
    await LocalDevConfig.load(force);
    this._applyUserInfo(LocalDevConfig.getMockUserInfo());
  }

  updateToken(token: string): void {
    this._set({ token });
    if (token) GFM.HttpUtil.addHeader('Authorization', token);
  }

  /** The full address of a path on the servers; a full address stays as it is. */
  buildUrl(path: string): string {
    if (path.startsWith('http')) return path;
    const absolute = path.startsWith('/') ? path : `/${path}`;
    const isCash = this._cashBaseUrl !== '' && absolute.startsWith('/cash_requests/');
    return (isCash ? this._cashBaseUrl : this.baseUrl) + absolute;
  }

  /** Whether the host's build is this one or a newer one. False if the two can't be compared. */
  isCodeTagAtLeast(codeTag: string): boolean {
    return compareCodeTags(this.codetag, codeTag, program.profile.compatibleBrands) >= 0;
  }

  /** Whether the host's build is this one or an older one. False if the two can't be compared. */
  isCodeTagAtMost(codeTag: string): boolean {
    return compareCodeTags(this.codetag, codeTag, program.profile.compatibleBrands) <= 0;
  }

  /** What the data center starts with: only what is known. */
  getUserData(): { userId?: string; nickname?: string; avatar?: string } {
    const data = { userId: this.memberId, nickname: this.nickname, avatar: this.avatar };
    return Object.fromEntries(Object.entries(data).filter(([, value]) => value));
  }

  /** The member's own picture, past every cache since it may just have changed. */
  getOwnerAvatarUrl(fallback = ''): string {
    if (!this.avatar || this.avatar === '-') return fallback;
    return `${this.avatar}${this.avatar.includes('?') ? '&' : '?'}_t=${Date.now()}`;
  }

  resolveLanguageByCountry(): 'zh' | 'ar' {
    const code = this.countryCode.toUpperCase();
    const match =
      LANGUAGES.find(({ codes }) => (codes as readonly string[]).includes(code)) ??
      LANGUAGES.find(({ names }) => names.test(this.country));
    return match?.language ?? 'zh';
  }

  getJankMonitorOptions(): JankMonitorOptions {
    return this._jank;
  }

  setNativeScreenSize(width: number, height: number): void {
    this._set({ nativeScreenWidth: width, nativeScreenHeight: height });
  }

  getNativeScreenSize(): { width: number; height: number } | null {
    return this.hasNativeScreenSize
      ? { width: this.nativeScreenWidth, height: this.nativeScreenHeight }
      : null;
  }

  private _set(values: Partial<SessionSettings>): void {
    Object.assign(this, values);
  }

  private _applyUserInfo(info: unknown): void {
    if (!isRecord(info)) {
      console.warn('[ApiConfig] 用户信息为空，使用默认配置');
      this._applyFallback();
      return;
    }
    const text = (...names: string[]) => toText(names.map((name) => info[name]).find(Boolean));
    /** Without the slashes at its end; empty for a number, which would lead all requests astray. */
    const server = (name: string) => text(name).replace(/^\d+$|\/+$/, '');
    const token = text('access_token', 'auth');
    this._set({
      token,
      // Without a new token the old one stays in the header, and that must not go to the default server.
      baseUrl: server('base_url') || (token ? '' : this.baseUrl),
      memberId: text('member_id', 'memberId'),
      uid: text('uid', 'id'),
      nickname: text('nickname'),
      avatar: text('avatar'),
      sex: Number.parseInt(text('sex'), 10) === 1 ? 1 : 0,
      country: text('country', 'ip_area', 'region'),
      countryCode: text('country_code', 'countryCode', 'country_iso', 'countryISO'),
      exchangeRate: Number.parseFloat(text('exchange_rate')) || 1,
      currencySymbol: text('currency_symbol') || '$',
      codetag: text('codetag', 'code_tag'),
      _cashBaseUrl: server('bff_api_base'),
      _jank: readJank(info),
      isInitialized: true,
    });
    if (!this.baseUrl) {
      this._set({ baseUrl: program.apiServer });
      console.warn('[ApiConfig] base_url 为空，回退到:', this.baseUrl);
    }
    // What the host leaves out keeps its old header.
    const headers = {
      channel: text('channel', 'channel_name'),
      codetag: this.codetag,
      apikey: text('apikey', 'api_key'),
      Authorization: this.token,
      MEMBERID: this.uid,
    };
    for (const [name, value] of Object.entries(headers)) if (value) GFM.HttpUtil.addHeader(name, value);
    const { enabled, thresholdMs, reportIntervalMs, sampleRate } = this._jank;
    console.log(
      `[ApiConfig] 初始化完成 baseUrl=${this.baseUrl} token=${maskValue(this.token)} codetag=${this.codetag || '(empty)'}`,
      `jank_enabled=${enabled} threshold=${thresholdMs} interval=${reportIntervalMs} sample_rate=${sampleRate}`,
    );
  }

  /** Without an answer, the member stays who an earlier one told, and their token goes to no other server. */
  private _applyFallback(): void {
    this._set({
      baseUrl: this.baseUrl || program.apiServer,
      country: '',
      countryCode: '',
      _jank: JANK_DEFAULTS,
      isInitialized: true,
    });
    console.warn('[ApiConfig] 使用降级配置 baseUrl=', this.baseUrl);
  }
}

function summaryOf(info: unknown) {
  return {
    member_id: textOf(info, 'member_id', 'memberId'),
    uid: maskValue(textOf(info, 'uid')),
    token: maskValue(textOf(info, 'access_token', 'auth')),
    base_url: textOf(info, 'base_url'),
    codetag: textOf(info, 'codetag', 'code_tag') || '(empty)',
  };
}

function readJank(record: Fields): JankMonitorOptions {
  const positive = (value: unknown, fallback: number) => {
    const number = toNumber(value, fallback);
    return number > 0 ? number : fallback;
  };
  const { jank_enabled: enabled } = record;
  return {
    enabled: typeof enabled === 'string' ? /^(?:1|true)$/i.test(enabled.trim()) : Boolean(enabled),
    thresholdMs: positive(record.jank_threshold_ms, JANK_DEFAULTS.thresholdMs),
    reportIntervalMs: positive(record.jank_report_interval_ms, JANK_DEFAULTS.reportIntervalMs),
    sampleRate: clamp(toNumber(record.jank_sample_rate, JANK_DEFAULTS.sampleRate), 0, 1),
  };
}

export let ApiConfig: SessionSettings;
eachProgram(() => {
  ApiConfig = new SessionSettings();
});
