import type { HonoRequest } from 'hono';

export interface Sent {
  readonly sent: Readonly<Record<string, unknown>>;
  readonly files: readonly File[];
}

/** Reads what a request carries: query, form, JSON or files. */
export async function readRequest(request: HonoRequest): Promise<Sent> {
  const type = request.header('content-type') ?? '';
  if (request.method === 'GET' || request.method === 'DELETE') {
    return { sent: fields(new URL(request.url).searchParams), files: [] };
  }
  if (type.startsWith('multipart/form-data')) {
    const form = [...(await request.formData())];
    const files = form.map(([, value]) => value).filter((value) => value instanceof File);
    return { sent: fields(form.filter((entry): entry is [string, string] => typeof entry[1] === 'string')), files };
  }
  const text = await request.text();
  if (type.startsWith('application/json')) {
    const body: unknown = text === '' ? {} : JSON.parse(text);
    // Some requests send a bare list; handlers find it under "list".
    return { sent: Array.isArray(body) ? { list: body } : ((body ?? {}) as Record<string, unknown>), files: [] };
  }
  return { sent: fields(new URLSearchParams(text)), files: [] };
}

/** "key[]=a&key[]=b" becomes a list under "key". */
function fields(pairs: Iterable<[string, string]>): Record<string, unknown> {
  const sent: Record<string, unknown> = Object.create(null);
  for (const [name, value] of pairs) {
    if (!name.endsWith('[]')) sent[name] = value;
    else sent[name.slice(0, -2)] = [...((sent[name.slice(0, -2)] as string[] | undefined) ?? []), value];
  }
  return sent;
}
