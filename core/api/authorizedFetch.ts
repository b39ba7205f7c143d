import { withoutReporting } from '../errors/captureClientError.ts';
import { isRecord, parseRecord } from '../lib/parseRecord.ts';
import type { Reader } from '../records/record.ts';
import type { ServiceFailure } from '../records/result.ts';
import { answerIn } from './answerIn.ts';
import type { Method, Options } from './buildRequest.ts';
import { encodeForm } from './encodeForm.ts';
import { ANSWER_LIMIT_MS } from './fetchAnswer.ts';
import { jsonBody, toJson } from './jsonBody.ts';
import { NO_ANSWER } from './noAnswer.ts';
import { readAnswer } from './readAnswer.ts';
import { transfer, TransferRefused } from './transfer.ts';

interface AuthorizedRequest<Body extends object> {
  /** Begins with "/"; built by `apiPath`, which gives null when a value is missing, and then nothing is sent. */
  readonly url: string | null;
  readonly method?: Method;
  /** Sent as JSON. */
  readonly data?: object | null;
  /** The query. */
  readonly params?: object | null;
  readonly headers?: Options;
  /** Reads the body. One that lacks what is expected counts as no answer. */
  readonly expecting?: Reader<Body>;
}

interface RefusalFields {
  readonly error: string;
  readonly message: string;
}

/** The fields of the body, and in `data` what it carries: its own `data` when it has one, else all of it. */
export type AuthorizedAnswer<Body extends object> =
  | ({ readonly success: true; readonly data: Body extends { readonly data: infer Carried } ? Carried : Body } & Body)
  | (ServiceFailure & { readonly data?: Partial<RefusalFields> });

/**
 * Sends JSON whatever the method, and neither throws nor shows a notice of its own: for the vault and project
 * integrations.
 */
export async function authorizedFetch<Body extends object = Record<string, unknown>>({
  url,
  method = 'GET',
  data = null,
  params = null,
  headers = {},
  expecting,
}: AuthorizedRequest<Body>): Promise<AuthorizedAnswer<Body>> {
  try {
    const path = url && url.slice(1) + (params ? `?${encodeForm(params)}` : '');
    const sent = new Headers(jsonBody);
    for (const [name, value] of Object.entries(headers)) sent.set(name, value);
    return await transfer(
      path,
      { method, headers: sent, body: data && toJson(data), signal: AbortSignal.timeout(ANSWER_LIMIT_MS) },
      // A server that did what it was asked may have nothing more to say.
      async (response) => JSON.parse((await response.text()) || '{}') as Record<string, unknown>,
      (body) => {
        const answer = answerIn(isList(body) ? { data: Object.values(body) } : body);
        const read = expecting ? readAnswer(`${method} ${path}`, expecting, answer) : answer;
        if (!read.success) return read as AuthorizedAnswer<Body>;
        const { success, ...fields } = read;
        return { success, data: fields, ...fields } as unknown as AuthorizedAnswer<Body>;
      },
    );
  } catch (error) {
    withoutReporting(() => console.error('API Error:', error));
    if (!(error instanceof TransferRefused)) return { success: false, error: NO_ANSWER };
    const body = parseRecord<RefusalFields>(error.text);
    return { success: false, error: body?.message || 'An error occurred', status: error.status, data: body };
  }
}

/** A list may be the whole body. One with gaps arrives as a record. */
function isList(body: unknown): body is object {
  if (!isRecord(body)) return Array.isArray(body);
  const keys = Object.keys(body);
  return keys.length > 0 && keys.every((key) => /^\d+$/.test(key));
}
