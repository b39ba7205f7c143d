import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ServiceFailure } from '#core/records/result.ts';

/**
 * Whether the same request may still succeed: without an answer, or when the connection was lost again before the session
 * could be renewed, as on a machine that wakes up after a night. Whoever is signed out by a 401 isn't asked.
 */
export const mayArriveLater = (failure: ServiceFailure): boolean =>
  isUnanswered(failure) || Number(failure.status) === 401;
