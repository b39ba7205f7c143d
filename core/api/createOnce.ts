import type { ServiceFailure, ServiceResult, ServiceSuccess } from '../records/result.ts';

/** Whether something was created. "unknown": there was no answer, so the server may have it all the same. */
export type Creation<Made extends object> =
  | { readonly outcome: 'done'; readonly answer: ServiceSuccess<Made> }
  | { readonly outcome: 'refused' | 'unknown'; readonly answer: ServiceFailure };

/**
 * Gives a function that creates something once, however often somebody has to try: after a try without an answer, the
 * next one first looks for what that has created. Each form needs its own, since what it sends next is the same thing.
 *
 * `find` gets what the unanswered try has sent, and what is wanted by now: people correct a form before they try again.
 * It resolves to the answer that `send` would have had, to nothing when the server has no such record, or to a failure.
 */
export function createOnce<Sent, Made extends object>(
  send: (sent: Sent) => Promise<ServiceResult<Made>>,
  find: (unanswered: Sent, wanted: Sent) => Promise<ServiceResult<Made> | undefined>,
): (sent: Sent) => Promise<Creation<Made>> {
  let unanswered: { readonly sent: Sent } | undefined;
  return async (sent) => {
    const found = unanswered && (await find(unanswered.sent, sent));
    if (found) {
      if (found.success) unanswered = undefined;
      return creationOf(found);
    }
    const creation = creationOf(await send(sent));
    unanswered = creation.outcome === 'unknown' ? { sent } : undefined;
    return creation;
  };
}

function creationOf<Made extends object>(answer: ServiceResult<Made>): Creation<Made> {
  if (answer.success) return { outcome: 'done', answer };
  return { outcome: isUnanswered(answer) ? 'unknown' : 'refused', answer };
}

/** Whether the server may have done all the same what it was asked. */
export function isUnanswered({ status, aborted, signedOut }: ServiceFailure): boolean {
  // A gateway answers for a server that may still be at work.
  return !signedOut && (status === undefined || Boolean(aborted) || Number(status) >= 500);
}
