import { encodeForm } from './encodeForm.ts';
import { jsonBody, toJson } from './jsonBody.ts';
import { restUrl } from './restUrl.ts';

export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** Further request headers; `jsonBody` sends the fields as JSON. */
export type Options = Readonly<Record<string, string>>;

export interface Call {
  readonly method: Method;
  readonly path: string;
  readonly params: object;
  readonly options: Options;
}

/** Puts a call into the form that `fetch` takes: the fields are the query of a GET and the body of the others. */
export function buildRequest(
  { method, path, params, options }: Call,
  ownHeaders: Options,
): { readonly url: string; readonly init: RequestInit } {
  const payload = options['Content-Type'] === jsonBody['Content-Type'] ? toJson(params) : encodeForm(params);
  const headers = new Headers({ ...ownHeaders, 'Content-Type': 'application/x-www-form-urlencoded' });
  for (const [name, value] of Object.entries(options)) headers.set(name, value);
  const hasBody = method !== 'GET' && method !== 'DELETE';
  return {
    url: restUrl(path) + (method === 'GET' ? `?${payload}` : ''),
    init: { method, headers, body: hasBody ? payload : undefined },
  };
}
