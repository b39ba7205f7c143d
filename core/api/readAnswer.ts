import { captureClientError } from '../errors/captureClientError.ts';
import { withoutIds } from '../errors/routePattern.ts';
import type { Reader } from '../records/record.ts';
import type { ServiceFailure, ServiceResult } from '../records/result.ts';
import { NO_ANSWER } from './noAnswer.ts';

/** The server may have done what it was asked, but nobody knows. */
const UNREADABLE: ServiceFailure = { success: false, error: NO_ANSWER, aborted: true };

const reported = new Set<string>();

/** Gives the answer to a request its types. One without what is expected of it counts as no answer. */
export function readAnswer<Answer extends object>(
  /** Its method and path. */
  request: string,
  expected: Reader<Answer>,
  sent: ServiceResult,
): ServiceResult<Answer> {
  if (!sent.success) return sent as ServiceFailure & Partial<Answer>;
  const answer = expected.read(sent, (field) => reportMissing(request, field), '');
  if (answer) return answer as ServiceResult<Answer>;
  // Some refusals come with the HTTP status of a success.
  return sent.status === 'error' ? ({ ...sent, success: false } as ServiceFailure & Partial<Answer>) : UNREADABLE;
}

/** Tells support once which field of which answer is missing; never what it held. */
export function reportMissing(source: string, field: string): void {
  const message = `${withoutIds(source)} answers without "${field}"`;
  if (reported.has(message)) return;
  reported.add(message);
  void captureClientError({ source: 'api', message });
}
