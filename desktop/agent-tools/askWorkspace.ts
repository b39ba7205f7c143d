import { parseRecord } from '#core/lib/parseRecord.ts';
import type { Fields } from './fields.ts';

/** Asks the workspace's server. `path` is null when it was built from a value that names nothing. */
export type AskWorkspace = (method: 'GET' | 'POST' | 'PUT', path: string | null, sent?: object) => Promise<Fields>;

/** What the server answers instead of doing what it was asked, in its own words. */
export class Refusal extends Error {
  readonly status: number;
  readonly fields: Fields;

  constructor(status: number, fields: Fields = {}) {
    super(String(fields.message || fields.error || `Tallowmere answered with HTTP ${status}`));
    this.status = status;
    this.fields = fields;
  }
}

const ANSWER_TIMEOUT_MS = 20_000;

/** The server, asked in the name of whoever has the token. Nothing that is sent, and no failure, quotes the token. */
export function askWorkspace(apiUrl = '', apiToken = ''): AskWorkspace {
  return async (method, path, sent) => {
    if (!apiUrl || !apiToken) throw new Error("Tallowmere's address or the token for it is missing");
    if (path === null) throw new Error('There is no such id');
    const { ok, status, text } = await send(`${apiUrl}/${path}`, {
      method,
      headers: { Authorization: `Bearer ${apiToken}`, Accept: 'application/json', 'Content-Type': 'application/json' },
      body: sent && JSON.stringify(sent).replaceAll(apiToken, '***'), // an agent may tell what it found around it
      signal: AbortSignal.timeout(ANSWER_TIMEOUT_MS),
      redirect: 'manual', // the token is for this server alone
    });
    const fields = text ? parseRecord<Fields>(text) : {};
    if (!ok || !fields || fields.success === false) throw new Refusal(status, fields);
    return fields;
  };
}

async function send(url: string, request: RequestInit) {
  try {
    const response = await fetch(url, request);
    return { ok: response.ok, status: response.status, text: await response.text() };
  } catch (error) {
    const { name, cause } = error as Error;
    const { code = name } = (cause ?? {}) as NodeJS.ErrnoException;
    throw new Error(`Tallowmere does not answer (${code})`); // the failure's own words may quote the token
  }
}
