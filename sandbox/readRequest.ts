import type { HonoRequest } from 'hono';
import { Refusal } from './call.ts';

type Fields = Readonly<Record<string, unknown>>;

export interface Sent {
  readonly sent: Fields;
  readonly files: readonly File[];
}

/** Reads what a request carries: its query, and a body of fields, JSON or files. */
export async function readRequest(request: HonoRequest): Promise<Sent> {
  const query = fields(new URL(request.url).searchParams);
  try {
    const { sent, files } = await readBody(request);
    return { sent: { ...query, ...sent }, files };
  } catch {
    throw new Refusal(400, 'The body cannot be read.'); // broken, or cut off
  }
}

async function readBody(request: HonoRequest): Promise<Sent> {
  const type = request.header('content-type') ?? '';
  if (type.startsWith('multipart/form-data')) {
    const form = [...(await request.formData())];
    const files = form.map(([, value]) => value).filter((value) => value instanceof File);
    return { sent: fields(form.filter((entry): entry is [string, string] => typeof entry[1] === 'string')), files };
  }
  const text = await request.text();
  if (!type.startsWith('application/json')) return { sent: fields(new URLSearchParams(text)), files: [] };
  const body: unknown = (text && JSON.parse(text)) || {};
  if (typeof body !== 'object') throw new TypeError('Neither a record nor a list');
  // Some requests send a bare list; handlers find it under "list".
  return { sent: Array.isArray(body) ? { list: body } : (body as Fields), files: [] };
}

/** "key[]=a&key[]=b" becomes a list under "key". */
function fields(pairs: Iterable<[string, string]>): Fields {
  const sent: Record<string, unknown> = Object.create(null);
  for (const [name, value] of pairs) {
    if (!name.endsWith('[]')) sent[name] = value;
    else sent[name.slice(0, -2)] = [...((sent[name.slice(0, -2)] as string[] | undefined) ?? []), value];
  }
  return sent;
}
