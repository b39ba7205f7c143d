import { followServer, startStopwatch } from '../lib/clock.ts';
import { isLongJob } from './longJob.ts';

/** How long the server may take to begin its answer. */
export const ANSWER_LIMIT_MS = 30_000;
/** A long answer may take its time, but a line that died half-way must not keep its callers waiting for ever. */
const BODY_LIMIT_MS = 120_000;

export interface Answer {
  readonly ok: boolean;
  readonly status: number;
  readonly statusText: string;
  readonly body: unknown;
}

/** The wait was ended by the time limit or by the caller's signal. */
export class WaitEnded extends Error {
  override readonly name = 'WaitEnded';
  constructor(cause?: unknown) {
    super('Request timeout - server not responding', { cause });
  }
}

/**
 * Sends a request and reads its answer as JSON, or as `{ text }` when asked. Throws when there is none or it cannot be
 * read. The wait ends at the time limit, or earlier when the caller's signal says so. The browser keeps no answer, which the
 * next person at the machine could read.
 */
export async function fetchAnswer(url: string, init: RequestInit, asText = false): Promise<Answer> {
  const { signal } = init;
  const wait = new AbortController();
  const endWait = () => wait.abort();
  const limit = (ms: number) => (isLongJob(signal) ? undefined : setTimeout(endWait, ms));
  if (signal?.aborted) endWait();
  signal?.addEventListener('abort', endWait);
  let timer = limit(ANSWER_LIMIT_MS);
  const sinceRequest = startStopwatch();
  try {
    const response = await fetch(url, { ...init, cache: 'no-store', signal: wait.signal });
    const told = Date.parse(response.headers.get('date') ?? ''); // from another origin, readable only if the server exposes it
    followServer(told, sinceRequest());
    clearTimeout(timer);
    timer = limit(BODY_LIMIT_MS);
    const body: unknown = asText ? { text: await response.text() } : await response.json();
    return { ok: response.ok, status: response.status, statusText: response.statusText, body };
  } catch (error) {
    throw wait.signal.aborted ? new WaitEnded(error) : error;
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener('abort', endWait);
  }
}
