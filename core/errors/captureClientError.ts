import { getToken } from '../session/session.ts';
import { formatBreadcrumbs } from './breadcrumbs.ts';
import { errorMessage } from './errorText.ts';
import { isChunkLoadError } from './isChunkLoadError.ts';
import { platformLabel } from './platformLabel.ts';
import { sendReport } from './sendReport.ts';

interface ClientError {
  /** What noticed it, such as "api" or "window.onerror". */
  readonly source: string;
  readonly message?: string;
  readonly stack?: string;
  readonly error?: unknown;
  /** One line on how it happened. */
  readonly context?: string;
}

const MOST_PER_KEY = 3;
const MOST_PER_PAGE = 30;

/** Above 0, nothing is captured: a failure of a report must not become the next report. */
let busy = 0;
let sent = 0;
const timesTaken = new Map<string, number>();

/**
 * Tells the support team of a failure, while somebody is signed in and within the limits above.
 * Never throws or rejects; callers need not wait.
 */
export async function captureClientError(failure: ClientError): Promise<void> {
  try {
    if (!isCapturing() || sent >= MOST_PER_PAGE || !getToken()) return;
    const { source, error, context = '' } = failure;
    const message = (failure.message || (error === undefined ? '' : errorMessage(error))).trim();
    if (!message || isChunkLoadError(error) || isChunkLoadError(message)) return;

    const key = `${source}:${message.slice(0, 120)}`;
    const taken = timesTaken.get(key) ?? 0;
    if (taken >= MOST_PER_KEY) return;
    timesTaken.set(key, taken + 1);
    sent++;

    const stack = failure.stack || (error as { stack?: string } | null | undefined)?.stack || '';
    const parts = [`Platform: ${platformLabel()}`, `[${source}] ${message}`, context, stack, formatBreadcrumbs()];
    await withoutReporting(() => sendReport(parts));
  } catch {
    // A report that fails has nobody to tell.
  }
}

export function isCapturing(): boolean {
  return busy === 0;
}

/** Runs something whose failures and console output must not be reported; what it promises belongs to it. */
export function withoutReporting<Result>(run: () => Result): Result {
  busy++;
  let result: Result;
  try {
    result = run();
  } catch (error) {
    busy--;
    throw error;
  }
  if (result instanceof Promise) return result.finally(() => busy--) as Result;
  busy--;
  return result;
}
