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

const typeOf = (request: HonoRequest) => request.header('content-type') ?? '';

/** The fields of a form as they were sent: several may have one name, as check boxes do. */
export async function readForm(request: HonoRequest): Promise<readonly [name: string, value: string | File][]> {
  const isMultipart = typeOf(request).startsWith('multipart/form-data');
  return [...(isMultipart ? await request.formData() : new URLSearchParams(await request.text()))];
}

async function readBody(request: HonoRequest): Promise<Sent> {
  if (!typeOf(request).startsWith('application/json')) {
    const form = await readForm(request);
    const files = form.map(([, value]) => value).filter((value) => value instanceof File);
    return { sent: fields(form.filter((entry): entry is [string, string] => typeof entry[1] === 'string')), files };
  }
  const text = await request.text();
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
