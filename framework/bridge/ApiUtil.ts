import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { asRecord, isRecord, textOf } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';

const isStrict = () => program.profile.strictAnswers;

/** Judges what the servers answer and shows the player their message when it is a refusal. */
export class ApiUtil {
  static isSuccess(answer: unknown): boolean {
    if (isStrict()) return asRecord(answer).code === 0;
    if (!isRecord(answer)) return false;
    const code = Number(answer.code ?? 0);
    return code === 0 || !Number.isFinite(code);
  }

  static checkResp(answer: unknown, fallback = '请求失败'): boolean {
    if (ApiUtil.isSuccess(answer)) return true;
    show(messageOf(answer) || (isStrict() ? fallback : ''));
    console.warn('[ApiUtil] api error:', maskCredentials(answer));
    return false;
  }

  /** Shows a text, or the message of a refusal. */
  static toastError(problem: unknown): void {
    show(typeof problem === 'string' ? problem.trim() : messageOf(problem));
  }

  static toastNetworkError(error: unknown, fallback = '网络异常，请稍后重试'): void {
    console.error('[ApiUtil] network error:', maskCredentials(error));
    show(isStrict() ? fallback : messageOf(error) || textOf(error, 'message'));
  }

  /** The data of a successful answer, else null. Never fails. */
  static async wrap(request: Promise<unknown>, fallback?: string): Promise<unknown> {
    try {
      const answer = await request;
      return ApiUtil.checkResp(answer, fallback) ? (asRecord(answer).data ?? null) : null;
    } catch (error) {
      ApiUtil.toastNetworkError(error);
      return null;
    }
  }
}

function messageOf(answer: unknown): string {
  return textOf(answer, 'error', 'errmsg', ...(isStrict() ? ['msg'] : []));
}

/** A refusal's text as players may see it: without the body of a failed answer, which can be a proxy's whole page. */
export function toastTextOf(problem: string): string {
  // Toasts are logged.
  return String(maskCredentials(problem.replace(/responseText:.*/s, '').trimEnd()));
}

function show(text: string): void {
  if (text) program.showToast(toastTextOf(text));
}
