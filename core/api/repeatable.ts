import type { ServiceResult } from '../records/result.ts';
import { isUnanswered } from './isUnanswered.ts';

/**
 * Sends a change that changes nothing when it is made again. After a try without an answer it is sent once more: the server
 * may have made it, and nobody is to be told that it failed.
 */
export async function repeatable<Answer extends object>(
  send: () => Promise<ServiceResult<Answer>>,
): Promise<ServiceResult<Answer>> {
  const answer = await send();
  return !answer.success && !answer.authExpired && isUnanswered(answer) ? send() : answer;
}
