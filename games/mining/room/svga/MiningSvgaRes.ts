import { hostPresent } from '#framework/bridge/hostPresent';
import { newRequestId } from '#framework/bridge/hostRequest';
import { GFM } from '#framework/core/GFM';
import {
  type Fields,
  isRecord,
  listOf,
  numberOf,
  parsed,
  textOf,
  toText,
} from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { EWebGameEvent, EWebGameEventBack } from '#games/mining/messages';

/** The host's folder of SVGA files, within its own files. */
export const ANDROID_SVGA_RES_REL = 'svga_res';

/** Any other code is a failure that the host reports. */
export const SvgaResCode = { Ok: 0, EmptyName: 1, NotOnDevice: 2, Timeout: -1, NoHost: -2 } as const;

export interface SvgaResAnswer {
  requestId?: string;
  code: number;
  msg: string;
  /** The file that was read. */
  base64?: string;
  /** The names that were listed, and their folder. */
  files?: string[];
  baseDir?: string;
}

type Mode = 'list' | 'read' | 'download';

const TIMEOUT_MS: Record<Mode, number> = { list: 12_000, read: 20_000, download: 100_000 };

interface Request {
  requestId: string;
  mode: Mode;
  settle(answer: SvgaResAnswer): void;
}

/** The oldest first. */
let waiting: Set<Request>;
eachProgram(() => {
  waiting = new Set();
});

/** The client of the host's file service, which keeps the movies of avatar frames. Failures are answers too. */
export const MiningSvgaRes = {
  canUseNativeFs: (): boolean => hostPresent('usable'),

  async listAvatarFrames(limit = 6, prefix = 'avatar_gift_id_'): Promise<SvgaResAnswer> {
    if (MiningSvgaRes.canUseNativeFs()) return ask('list', { limit, prefix });
    return { code: SvgaResCode.NoHost, msg: '无原生桥，请在 Android 餐厅 WebView 内测', files: [] };
  },

  async readFile(name: string): Promise<SvgaResAnswer> {
    const svgaName = plainFileName(name);
    if (!svgaName) return { code: SvgaResCode.EmptyName, msg: 'empty svgaName' };
    if (!MiningSvgaRes.canUseNativeFs()) return { code: SvgaResCode.NoHost, msg: '无原生桥' };
    return ask('read', { svgaName });
  },

  /** Answers when the host has fetched the file. */
  async downloadFile(name: string): Promise<SvgaResAnswer> {
    const svgaName = plainFileName(name);
    if (svgaName && MiningSvgaRes.canUseNativeFs()) return ask('download', { svgaName });
    return { code: SvgaResCode.NoHost, msg: '无原生桥或文件名为空' };
  },
};

/** Names come from other members' profiles: one that could lead out of the host's folder counts as empty. */
function plainFileName(name: string): string {
  return /[/\\]|\.\./.test(name) ? '' : name.trim();
}

function ask(mode: Mode, data: Fields): Promise<SvgaResAnswer> {
  const requestId = newRequestId('svga');
  const bus = GFM.EventMgr;
  return new Promise((resolve) => {
    const settle = (answer: SvgaResAnswer) => {
      clearTimeout(timer);
      waiting.delete(request);
      if (waiting.size === 0) bus.off(EWebGameEventBack.QZ_MINING_READ_SVGA_RES_BACK, onAnswer);
      resolve(answer);
    };
    const request = { requestId, mode, settle };
    const late = { requestId, code: SvgaResCode.Timeout, msg: `bridge timeout ${TIMEOUT_MS[mode]}ms` };
    const timer = setTimeout(settle, TIMEOUT_MS[mode], late);
    if (waiting.size === 0) bus.on(EWebGameEventBack.QZ_MINING_READ_SVGA_RES_BACK, onAnswer);
    waiting.add(request);
    GFM.NativeWebBridge.sendGameEvent(EWebGameEvent.QZ_MINING_READ_SVGA_RES, { mode, ...data }, requestId);
  });
}

function onAnswer(payload: unknown): void {
  const record = parsed(payload);
  if (!isRecord(record)) return;
  const request = [...waiting].find((candidate) => isAnswerTo(candidate, record));
  request?.settle({
    requestId: request.requestId,
    code: numberOf(record, 'code', Number.NaN),
    msg: textOf(record, 'msg'),
    base64: textOf(record, 'base64'),
    files: listOf(record, 'files').map(toText).filter(Boolean),
    baseDir: textOf(record, 'baseDir'),
  });
}

/** Some hosts send no id. Such an answer goes to one request only, or a member's frame would land on other seats. */
function isAnswerTo({ requestId, mode }: Request, answer: Fields): boolean {
  const id = textOf(answer, 'requestId');
  if (id) return id === requestId;
  if (textOf(answer, 'base64')) return mode === 'read';
  return !Array.isArray(answer.files) || mode === 'list';
}
