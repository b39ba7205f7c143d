import { withoutReporting } from '../errors/captureClientError.ts';
import { parseRecord } from '../lib/parseRecord.ts';
import type { ServiceFailure } from '../records/result.ts';
import { currentSender, isStillSignedIn } from '../session/session.ts';
import { NO_ANSWER } from './noAnswer.ts';
import { restUrl } from './restUrl.ts';
import { sendSigned } from './sendSigned.ts';

/** The next person at the machine could read what the browser keeps. */
const fetchUnstored = (url: string, init: RequestInit) => fetch(url, { ...init, cache: 'no-store' });

/** The server answered with a refusal. */
export class TransferRefused extends Error {
  readonly status: number;
  /** What it said. */
  readonly text: string;
  /** It has ended the session too. */
  readonly authExpired: boolean;
  constructor({ status, statusText }: Response, text: string, authExpired: boolean) {
    super(`${status} ${statusText}`);
    this.status = status;
    this.text = text;
    this.authExpired = authExpired;
  }
}

/**
 * Sends to the REST backend, or fetches from it, what does not fit the REST client: files, which may take any time, and
 * answers of another form. `finish` turns what was read into the result; it does not run when the sender has signed out
 * since. Throws when the server refuses or does not answer, and for a path of null.
 */
export function transfer<Content, Result>(
  path: string | null,
  init: RequestInit,
  read: (response: Response) => Promise<Content>,
  finish: (content: Content) => Result,
): Promise<Result | ServiceFailure> {
  const send = () => {
    if (path === null) throw new Error('A value of the path is missing.');
    return sendSigned(restUrl(path), init, fetchUnstored);
  };
  return settle(send, read, finish);
}

/** The same for another server, which gets no token. */
export function transferUnsigned<Content, Result>(
  url: string,
  init: RequestInit,
  read: (response: Response) => Promise<Content>,
  finish: (content: Content) => Result,
): Promise<Result | ServiceFailure> {
  return settle(async () => ({ answer: await fetchUnstored(url, init) }), read, finish);
}

/** For `catch`: notes the failure in the console and leaves it to the screen that asked to tell the person. */
export function failedWith(message: string, noted = message): (error: unknown) => ServiceFailure {
  return (error) => {
    withoutReporting(() => console.error(`${noted}:`, error));
    return { success: false, message, ...(error instanceof TransferRefused && { status: error.status }) };
  };
}

/** What such an error says as a result: why the server refused, else `text`. One without an HTTP status had no answer. */
export function failureOf(error: unknown, text: (status: number) => string): ServiceFailure {
  if (!(error instanceof TransferRefused)) return { success: false, message: NO_ANSWER };
  const { status, authExpired } = error;
  const { message, errors } = parseRecord<Pick<ServiceFailure, 'message' | 'errors'>>(error.text) ?? {};
  return {
    success: false,
    status,
    message: message || text(status),
    ...(errors && { errors }),
    ...(authExpired && { authExpired }),
  };
}

async function settle<Content, Result>(
  send: () => Promise<{ readonly answer: Response; readonly authExpired?: true }>,
  read: (response: Response) => Promise<Content>,
  finish: (content: Content) => Result,
): Promise<Result | ServiceFailure> {
  const sender = currentSender();
  try {
    const { answer, authExpired = false } = await send();
    if (!answer.ok) throw new TransferRefused(answer, await answer.text(), authExpired);
    const content = await read(answer);
    if (isStillSignedIn(sender)) return finish(content);
  } catch (error) {
    // Who did not choose to sign out is still told what was not saved.
    if (isStillSignedIn(sender) || (error instanceof TransferRefused && error.authExpired)) throw error;
  }
  return { success: false, signedOut: true };
}
