import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ServiceFailure, ServiceResult, ServiceSuccess } from '#core/records/result.ts';

interface Found<T extends object> {
  readonly success: true;
  readonly found?: ServiceSuccess<T>;
  /** Why there is nothing. */
  readonly refusal?: string;
}

/**
 * For links and records that may be gone: a refusal is an answer, too, since the server would say the same again. Only a
 * server in trouble, or none, is a failure. `text` stands for a refusal without a word.
 */
export function refusalAsAnswer<T extends object>(answer: ServiceResult<T>, text?: string): Found<T> | ServiceFailure {
  if (answer.success) return { success: true, found: answer };
  const refusal = answer.message || text;
  return refusal && !answer.signedOut && !isUnanswered(answer) ? { success: true, refusal } : answer;
}
