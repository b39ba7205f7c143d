import type { ServiceResult } from '../records/result.ts';

/** What the body of an answer says that came with HTTP 200. It may be a refusal all the same, and then has that status. */
export function answerIn(body: object): ServiceResult {
  const { success } = { success: true, ...body };
  return success ? { success: true, ...body } : { status: 200, ...body, success: false };
}
