import type { ServiceFailure } from '../records/result.ts';

/** Whether the server may have done all the same what it was asked: a gateway answers for one that is still at work. */
export const isUnanswered = (failure: ServiceFailure): boolean =>
  isUnreachable(failure) || (!failure.signedOut && Number(failure.status) >= 500);

/** Whether there was no answer at all, or none that could be read. */
export const isUnreachable = ({ status, aborted, signedOut }: ServiceFailure): boolean =>
  !signedOut && (status === undefined || aborted === true);
