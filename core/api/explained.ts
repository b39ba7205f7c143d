import type { ServiceFailure } from '../records/result.ts';
import { isUnanswered } from './isUnanswered.ts';
import { NO_ANSWER } from './noAnswer.ts';

/** A failure as people are told of it, who try again: the words of a broken server are not for them. */
export const explained = (failure: ServiceFailure): ServiceFailure =>
  isUnanswered(failure) ? { ...failure, message: NO_ANSWER } : failure;
