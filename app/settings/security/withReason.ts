import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ServiceFailure } from '#core/records/result.ts';

/** The requests for keys give the server's reason as `error`, which is ours when there was no answer. */
export function withReason(failure: ServiceFailure): ServiceFailure {
  const message = failure.message || (!isUnanswered(failure) && failure.error);
  return message ? { ...failure, message } : failure;
}
