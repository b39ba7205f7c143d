/**
 * Sends a request by its name in the tables, such as "GET status-list". Gives the HTTP status beside the fields, whose
 * types the test can name.
 */
export type Ask = <Fields extends object = Readonly<Record<string, unknown>>>(
  request: string,
  sent?: Readonly<Record<string, unknown>> | readonly unknown[],
) => Promise<Fields & { readonly http: number }>;

interface Server {
  readonly url: string;
}

/** Lets a test ask the server as nobody, or as a person of the demo company by the number of their account. */
export async function signIn(server: Server, user?: number): Promise<Ask> {
  const ask = askWith(server);
  if (!user) return ask;
  const session = await ask('POST login', { email: `user${user}@demo.test`, password: 'demo-Pass1' });
  return askWith(server, session.access_token);
}

/** The same with the token of an answer. */
export function askWith({ url }: Server, token?: unknown): Ask {
  return async <Fields extends object>(request: string, sent = {}) => {
    const [method, path] = request.split(' ');
    const reads = method === 'GET';
    const response = await fetch(
      `${url}/api/${path}${reads ? `?${new URLSearchParams(sent as Record<string, string>)}` : ''}`,
      {
        method,
        headers: { 'content-type': 'application/json', authorization: token ? `Bearer ${String(token)}` : '' },
        body: reads ? null : JSON.stringify(sent),
      },
    );
    return { ...((await response.json()) as Fields), http: response.status };
  };
}
