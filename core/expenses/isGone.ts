import type { ServiceResult } from '../records/result.ts';

/** Whether the server says of an expense that somebody has split or deleted it, or has billed what was left of it. */
export const isGone = (answer: ServiceResult<object>): boolean =>
  !answer.success && [404, 409].includes(Number(answer.status));
