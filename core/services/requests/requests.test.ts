import { Hono } from 'hono';
import { beforeEach, expect, test, vi } from 'vitest';
import { requestTable } from '#sandbox/requestTable.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { startSession } from '../../session/session.ts';
import { settings } from '../../settings.ts';
import type { Case } from './sends.ts';

/** The table of each service, by its file. */
const tables = import.meta.glob<readonly Case[]>(['./*.ts', '!./*.test.ts', '!./sends.ts', '!./specimens.ts'], {
  eager: true,
  import: 'requests',
});

/** Answers with the name by which the local server knows a request. */
const localServer = new Hono();
for (const { name, method, path } of requestTable()) localServer.on(method, path, ({ text }) => text(name));

const server = vi.fn<typeof fetch>(async () => Response.json({}));
beforeEach(() => {
  server.mockClear();
  vi.stubGlobal('fetch', server);
  startSession(sampleUserData({ access_token: 'token' }));
});

const cases = Object.values(tables).flat();
test.for(cases.map((each) => [each.name, each] as const))('%s', async ([, { call, request, sent }]) => {
  await call().catch((error: { readonly code?: string }) => {
    if (!error.code) throw error; // a refusal that its caller shows has one
  });
  expect(server).toHaveBeenCalledOnce();
  const [url, init] = server.mock.lastCall!;
  const { method, path, token, carried } = await read(String(url), init);
  const [expectedMethod, expectedPath = ''] = request.split(' ');
  expect(`${method} ${path}`).toBe(`${expectedMethod} ${expectedPath.replace(/^(?!\/)/, '/api/')}`);
  expect(carried).toEqual(sent);
  expect(token).toBe(path.startsWith(settings.SOCKET_BASE) ? null : 'Bearer token');
  expect((await localServer.request(path, { method })).status, 'The local server knows it').toBe(200);
});

test('every service has its table', () => {
  const services = Object.keys(import.meta.glob(['../*.ts', '!../*.test.ts']));
  expect(Object.keys(tables)).toEqual(services.map((file) => file.replace('../', './')));
});

async function read(url: string, { method = 'GET', headers, body }: RequestInit = {}) {
  const { pathname, search, searchParams } = new URL(url, 'http://localhost');
  const sent = new Headers(headers);
  const type = sent.get('content-type') ?? '';
  const carried =
    searchParams.size > 0 && !body
      ? { as: 'query', fields: fieldsOf(searchParams) }
      : body instanceof FormData
        ? { as: 'multipart', fields: fieldsOf(body) }
        : !body
          ? undefined
          : type === 'application/json'
            ? { as: 'json', fields: JSON.parse(body as string) as unknown }
            : {
                as: type === 'application/x-www-form-urlencoded' ? 'form' : type,
                fields: fieldsOf(new URLSearchParams(body as string)),
              };
  const path = body ? pathname + search : pathname; // A body and a query are no case of any request.
  return { method, path, token: sent.get('authorization'), carried };
}

/** A key with "[]" gives a list; a file stands for itself by its name. */
function fieldsOf(pairs: Iterable<[string, string | File]>) {
  const fields: Record<string, string | string[]> = {};
  for (const [key, value] of pairs) {
    const text = typeof value === 'string' ? value : value.name;
    if (key.endsWith('[]') || key === 'files') fields[key] = [...((fields[key] as string[] | undefined) ?? []), text];
    else fields[key] = text;
  }
  return fields;
}
