import { ApiUtil } from '#framework/bridge/ApiUtil';
import { type Fields, firstOf, recordOf, textOf, withoutGaps } from '#framework/core/helpers/record';

/** An answer, judged without showing anything to the player. */
export interface Verdict {
  ok: boolean;
  /** The answer's code, else its status, else -1. NaN for one that is no number. */
  code: number;
  /** Empty if the answer has none. */
  data: Fields;
  /** Why it failed; never empty for a failure. */
  error?: string;
  /** The server's words for the player, for calls that ask for them. */
  tips?: string;
}

const successRules = {
  code: (code) => code === 0,
  codeOrData: (code, answer) => code === 0 || recordOf(answer, 'data').ok === true,
  lenient: (_, answer) => ApiUtil.isSuccess(answer),
} satisfies Record<string, (code: number, answer: unknown) => boolean>;

export interface VerdictRules {
  /** Names the call in the error text of a failure that brings none. */
  tag: string;
  /** What counts as success: code 0 (the default), that or `ok: true` in the data, or the framework's own test. */
  success?: keyof typeof successRules;
  /** Whether the data's `tips` are read; for a failure they come before every other text. */
  tips?: boolean;
}

/** The judge for `apiCalls` whose callers show failures themselves. */
export function readVerdict(answer: unknown, rules: VerdictRules): Verdict {
  const code = Number(firstOf(answer, 'code', 'status') ?? -1);
  const data = recordOf(answer, 'data');
  const tips = rules.tips ? textOf(data, 'tips') : '';
  if (successRules[rules.success ?? 'code'](code, answer)) {
    return withoutGaps({ ok: true, code, data, tips: tips || undefined });
  }
  const told = tips || textOf(answer, 'error', 'msg', 'errmsg');
  const error = told || `${rules.tag} fail code=${code}`;
  return withoutGaps({ ok: false, code, data, error, tips: (rules.tips && told) || undefined });
}
