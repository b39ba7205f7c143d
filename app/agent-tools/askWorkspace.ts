export type Fields = Readonly<Record<string, unknown>>;

/** Asks the workspace's server. `path` is null when it was built from a value that names nothing. */
export type AskWorkspace = (method: 'GET' | 'POST' | 'PUT', path: string | null, sent?: object) => Promise<Fields>;

const ANSWER_TIMEOUT_MS = 30_000;

/** The server, asked in the name of whoever has the token. Rejects with the server's own words when it refuses. */
export function askWorkspace(apiUrl = '', apiToken = ''): AskWorkspace {
  return async (method, path, sent) => {
    if (!apiUrl || !apiToken) throw new Error('TALLOWMERE_API_URL or TALLOWMERE_API_TOKEN is not set');
    if (path === null) throw new Error('There is no such id');
    const { ok, status, body } = await send(`${apiUrl}/${path}`, {
      method,
      headers: { Authorization: `Bearer ${apiToken}`, Accept: 'application/json', 'Content-Type': 'application/json' },
      body: sent && JSON.stringify(sent),
      signal: AbortSignal.timeout(ANSWER_TIMEOUT_MS),
    });
    const fields = fieldsOf(body);
    if (ok && body && fields.success !== false) return fields;
    throw new Error(String(fields.message || fields.error || `Tallowmere answered with HTTP ${status}`));
  };
}

async function send(url: string, request: RequestInit) {
  try {
    const response = await fetch(url, request);
    return { ok: response.ok, status: response.status, body: await response.json().catch(() => undefined) };
  } catch {
    throw new Error('Tallowmere does not answer'); // in our words: the failure's own may quote the token
  }
}

export function fieldsOf(value: unknown): Fields {
  return typeof value === 'object' && value !== null ? (value as Fields) : {};
}

export function listOf(value: unknown): readonly Fields[] {
  return Array.isArray(value) ? value.map(fieldsOf) : [];
}
