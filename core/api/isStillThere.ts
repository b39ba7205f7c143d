import type { ServiceFailure, ServiceResult } from '../records/result.ts';

/** Whether a deletion has failed. What the server doesn't have is gone: by a first try without an answer, or by a colleague. */
export const isStillThere = (answer: ServiceResult<object>): answer is ServiceFailure =>
  !answer.success && Number(answer.status) !== 404;
