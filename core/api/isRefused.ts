import type { ServiceFailure } from '../records/result.ts';
import { isUnanswered } from './isUnanswered.ts';

/** Whether the server has considered it and said no: it has answered, and not because the session had ended. */
export const isRefused = (failure: ServiceFailure): boolean =>
  !isUnanswered(failure) && !failure.signedOut && !failure.authExpired;
