import { sendApiErrorAlert } from '../errors/alerts.ts';
import { captureClientError, withoutReporting } from '../errors/captureClientError.ts';
import { redactData, redactText } from '../errors/redact.ts';
import type { Call } from './buildRequest.ts';
import type { Answer } from './fetchAnswer.ts';
import { endpointOf, restUrl } from './restUrl.ts';

export interface SentRequest extends Call {
  /** With the query of a GET. */
  readonly url: string;
  readonly userId: number | undefined;
}

/** What refused answers say beside their status. */
interface Refusal {
  readonly message?: string;
  readonly errors?: unknown;
}

/** Milliseconds. A page that is left breaks off its requests, which is no failure: by then it is gone. */
const ALERT_DELAY = 1000;

/** Tells the console, the alert channel and, for a server in trouble, support. */
export function reportRefusal(request: SentRequest, { status, statusText, body }: Answer): void {
  const { method, options, url } = request;
  const endpoint = endpointOf(url);
  withoutReporting(() => {
    const name = `${method} ${redactText(endpoint)}`;
    const shown = redactData(body) as Refusal | null;
    console.group(`🚨 API Error: ${name}`);
    console.error(`Status: ${status} ${statusText} — ${name}`);
    console.error(`Message: ${shown?.message || 'No message provided'}`);
    if (shown?.errors) console.error('Validation Errors:', shown.errors);
    console.error('Request Details:', { method, options: redactData(options) });
    console.error('Full Response:', shown);
    console.groupEnd();
  });
  void alert(request, { status, statusText, data: body });
  if (status < 500) return;
  const text = (body as Refusal | null)?.message || statusText || 'no message';
  void captureClientError({ source: 'api', message: `API ${status} ${method} ${endpoint}: ${text}` });
}

/** The network failed, or what came is no answer of the server's own. `reason` is in the words of the browser. */
export function reportNoAnswer(request: SentRequest, reason: string): void {
  console.warn('[API] No answer:', `${request.method} ${redactText(endpointOf(request.url))}`, reason);
  const tell = () => alert(request, { status: 'Network Error', statusText: reason, data: undefined });
  setTimeout(tell, ALERT_DELAY);
}

export function reportWaitEnded({ url }: SentRequest): void {
  console.warn('[API] Request timeout after 30000ms:', redactText(url));
}

/** Filters that a caller wrapped once too often never reach the server, which then answers with everything. */
export function reportWrappedFilters({ method, path, params }: Call): void {
  const [[name, value] = [], ...others] = Object.entries(params) as [string, unknown][];
  if (Array.isArray(params) || name !== 'params' || others.length > 0) return;
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return;
  void captureClientError({
    source: 'api',
    message: `${method} ${restUrl(path)} was called with { params: {...} }. Pass the filters directly as the second argument. Wrapped like this they are dropped and the server answers as though you asked for nothing.`,
  });
}

function alert(request: SentRequest, response: { status: number | string; statusText: string; data: unknown }) {
  const { method, url, userId } = request;
  return sendApiErrorAlert({ endpoint: endpointOf(url), response, method, userId: userId ?? 'Anonymous' });
}
