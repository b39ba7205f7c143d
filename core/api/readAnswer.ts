import { captureClientError } from '../errors/captureClientError.ts';
import { withoutIds } from '../errors/routePattern.ts';
import { withoutPiles } from '../lib/withoutPiles.ts';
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
  // Some refusals come with the HTTP status of a success.
  if (!sent.success || sent.status === 'error')
    return { ...withoutPiles(sent), success: false } as ServiceFailure & Partial<Answer>;
  return (readFrom(request, expected, sent) as ServiceResult<Answer> | undefined) ?? UNREADABLE;
}

/** Reads what came from a source, and tells support once which fields it leaves out; never what it held. */
export function readFrom<Value>(source: string, expected: Reader<Value>, sent: unknown, place = ''): Value | undefined {
  const missing = new Set<string>();
  const value = expected.read(withoutPiles(sent), (field) => missing.add(`${withoutIds(source)} ${field}`), place);
  const unknown = [...missing].filter((field) => !reported.has(field));
  if (unknown.length > 0) {
    unknown.forEach((field) => reported.add(field));
    void captureClientError({ source: 'api', message: `Missing in answers: ${unknown.join(', ')}` });
  }
  return value;
}
