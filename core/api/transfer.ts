import { withoutReporting } from '../errors/captureClientError.ts';
import type { ServiceFailure, ServiceResult } from '../records/result.ts';
import { currentSender, getToken, isStillSignedIn } from '../session/session.ts';

/** The server's answer to a file sent or asked for was a refusal. */
export class TransferRefused extends Error {
  readonly status: number;
  constructor({ status, statusText }: Response) {
    super(`${status} ${statusText}`);
    this.status = status;
  }
}

/**
 * Sends or fetches files, which may take any time. `finish` turns what was read into the result; it does not run when
 * the sender has signed out since. Throws when the server refuses or does not answer, and for a URL of null.
 */
export async function transfer<Content, T extends object>(
  url: string | null,
  init: RequestInit,
  read: (response: Response) => Promise<Content>,
  finish: (content: Content) => ServiceResult<T>,
): Promise<ServiceResult<T>> {
  const sender = currentSender();
  try {
    if (url === null) throw new Error('A value of the path is missing.');
    const response = await fetch(url, init);
    if (!response.ok) throw new TransferRefused(response);
    const content = await read(response);
    if (isStillSignedIn(sender)) return finish(content);
  } catch (error) {
    if (isStillSignedIn(sender)) throw error;
  }
  return { success: false, senderGone: true };
}

/** For `catch`: notes the failure in the console and leaves it to the screen that asked to tell the person. */
export function failedWith(message: string, noted = message): (error: unknown) => ServiceFailure {
  return (error) => {
    withoutReporting(() => console.error(`${noted}:`, error));
    return { success: false, message };
  };
}

export function bearer(): { readonly Authorization: string } {
  return { Authorization: `Bearer ${getToken() ?? ''}` };
}
