import { failureText } from './failureText.ts';
import { type Fields, parseFields } from './parseFields.ts';

interface WorkspaceAnswer {
  readonly ok: boolean;
  readonly status: number;
  /** None when the answer is no JSON record. */
  readonly fields: Fields;
}

/** Asks the workspace's server: with a POST when there is something to send. `path` is null when a value in it is missing. */
export type AskWorkspace = (path: string | null, sent?: object) => Promise<WorkspaceAnswer>;

const ANSWER_TIMEOUT_MS = 10_000;

/** The workspace's server, asked in the name of whoever has the token. */
export function askWorkspace(apiUrl: string, apiToken: string): AskWorkspace {
  return async (path, sent) => {
    if (path === null) throw new Error('An id is missing');
    const headers = { Authorization: `Bearer ${apiToken}`, Accept: 'application/json' };
    const signal = AbortSignal.timeout(ANSWER_TIMEOUT_MS);
    const request = sent
      ? { method: 'POST', headers: { ...headers, 'Content-Type': 'application/json' }, body: JSON.stringify(sent) }
      : { headers };
    const response = await fetch(`${apiUrl}/${path}`, { ...request, signal }).catch((error: unknown) => {
      throw new Error(failureText(error).replaceAll(apiToken, '***')); // one about a header quotes it
    });
    return { ok: response.ok, status: response.status, fields: parseFields(await response.text()) ?? {} };
  };
}
