import { addBreadcrumb } from '../errors/breadcrumbs.ts';
import { captureClientError } from '../errors/captureClientError.ts';
import { errorMessage } from '../errors/errorText.ts';
import { toastError } from '../feedback/toasts.tsx';
import { makeUuid } from '../lib/makeUuid.ts';
import type { ServiceFailure, ServiceResult } from '../records/result.ts';
import { registerPersonalState } from '../session/personalState.ts';
import { currentSender, getToken, isStillSignedIn, readSession } from '../session/session.ts';
import { buildRequest, type Call, type Method, type Options } from './buildRequest.ts';
import { downloadAccountData, downloadCsv, downloadInvoicePaymentsCsv } from './downloads.ts';
import { type Answer, fetchAnswer, WaitEnded } from './fetchAnswer.ts';
import { type Refresh, refreshAccessToken } from './refreshAccessToken.ts';
import {
  endpointOf,
  reportNoAnswer,
  reportRefusal,
  reportWaitEnded,
  reportWrappedFilters,
  type SentRequest,
} from './reportFailure.ts';
import { restUrl } from './restUrl.ts';
import { getMetaData, upload, uploadAsanaJSON, uploadAvatar, uploadInvoice } from './uploads.ts';

/** A path below the REST base, made by `apiPath`; null when a value in it was missing, and then nothing is sent. */
type Path = string | null;
type Fields = Record<string, unknown>;

export interface ErrorHandling {
  readonly customMessage?: string;
  readonly networkMessage?: string;
  /** Show no toast. */
  readonly noAutoError?: boolean;
}

type HandledRest = [params?: object, options?: Options, handling?: ErrorHandling];

const ACCESS_DENIED_PAUSE_MS = 1500;
/** A 401 of these says something else than that the session needs a new token. */
const NEVER_REFRESHED = ['/auth/refresh', '/auth/logout', '/login'];
const SENDER_GONE: ServiceFailure = { success: false, senderGone: true };

/**
 * The one object through which the web client talks to the REST backend. No request throws: test `success`.
 * A `signal` takes the place of the time limit; `AbortSignal.timeout(ms)` gives a long job a longer one.
 */
export class ApiClient {
  private static instance: ApiClient | undefined;
  private static _lastAccessDeniedAt = -Infinity;

  /** Names this page load to the server. */
  readonly instanceId = makeUuid();
  private readonly _inflightGets = new Map<string, Promise<ServiceResult>>();
  private _refreshInflight: Promise<Refresh> | undefined;
  private _onAuthLogoutListener: (() => void) | undefined;

  readonly uploadAvatar = uploadAvatar;
  readonly upload = upload;
  readonly uploadInvoice = uploadInvoice;
  readonly uploadAsanaJSON = uploadAsanaJSON;
  readonly getMetaData = getMetaData;
  readonly downloadCsv = downloadCsv;
  readonly downloadAccountData = downloadAccountData;
  readonly downloadInvoicePaymentsCsv = downloadInvoicePaymentsCsv;

  constructor() {
    if (ApiClient.instance) return ApiClient.instance;
    ApiClient.instance = this;
    registerPersonalState(() => {
      this._inflightGets.clear();
      this._refreshInflight = undefined;
    });
  }

  get<T extends object = Fields>(
    path: Path,
    params: object = {},
    options: Options = {},
    asText = false,
    signal?: AbortSignal,
  ): Promise<ServiceResult<T>> {
    return this.request<T>('GET', path, params, options, asText, signal);
  }

  post<T extends object = Fields>(path: Path, params: object = {}, options: Options = {}, signal?: AbortSignal) {
    return this.request<T>('POST', path, params, options, false, signal);
  }

  put<T extends object = Fields>(path: Path, params: object = {}, options: Options = {}, signal?: AbortSignal) {
    return this.request<T>('PUT', path, params, options, false, signal);
  }

  patch<T extends object = Fields>(path: Path, params: object = {}, options: Options = {}, signal?: AbortSignal) {
    return this.request<T>('PATCH', path, params, options, false, signal);
  }

  /** Sends neither body nor query: the params are not transmitted. */
  delete<T extends object = Fields>(path: Path, params: object = {}, options: Options = {}, signal?: AbortSignal) {
    return this.request<T>('DELETE', path, params, options, false, signal);
  }

  getWithErrorHandling<T extends object = Fields>(path: Path, ...rest: HandledRest) {
    return this.requestWithErrorHandling<T>('GET', path, ...rest);
  }

  postWithErrorHandling<T extends object = Fields>(path: Path, ...rest: HandledRest) {
    return this.requestWithErrorHandling<T>('POST', path, ...rest);
  }

  putWithErrorHandling<T extends object = Fields>(path: Path, ...rest: HandledRest) {
    return this.requestWithErrorHandling<T>('PUT', path, ...rest);
  }

  deleteWithErrorHandling<T extends object = Fields>(path: Path, ...rest: HandledRest) {
    return this.requestWithErrorHandling<T>('DELETE', path, ...rest);
  }

  /** The same request, with a toast that tells the person when it failed. */
  async requestWithErrorHandling<T extends object = Fields>(
    method: Method,
    path: Path,
    params: object = {},
    options: Options = {},
    { customMessage, networkMessage, noAutoError }: ErrorHandling = {},
  ): Promise<ServiceResult<T>> {
    const result = await this.request<T>(method, path, params, options);
    if (result.success || result.senderGone || noAutoError) return result;
    const error = typeof result.error === 'string' ? result.error : '';
    toastError(
      error.includes('fetch')
        ? networkMessage || 'Network error. Please check your connection and try again.'
        : customMessage || error || 'An unexpected error occurred. Please try again.',
    );
    return result;
  }

  /** Identical GETs under way at the same time share one request and its result, unless their caller can abort them. */
  request<T extends object = Fields>(
    method: Method,
    path: Path,
    params: object = {},
    options: Options = {},
    asText = false,
    signal?: AbortSignal,
    isRetry = false,
  ): Promise<ServiceResult<T>> {
    if (path === null) return Promise.resolve({ success: false });
    if (!isRetry) addBreadcrumb('api', `${method} ${path.split('?')[0]}`);
    const execute = () => this._executeRequest({ method, path, params, options }, asText, signal, isRetry);
    const result =
      method === 'GET' && !isRetry && !signal
        ? this._merge(`${path}::${JSON.stringify(params)}::${asText}`, execute)
        : execute();
    return result as Promise<ServiceResult<T>>; // the caller names what the server sends
  }

  /** Sets the one function that signs out when the server refuses to renew the session. */
  onAuthLogout(listener?: (() => void) | null): void {
    this._onAuthLogoutListener = listener ?? undefined;
  }

  private _merge(key: string, execute: () => Promise<ServiceResult>): Promise<ServiceResult> {
    const underWay = this._inflightGets.get(key);
    if (underWay) return underWay;
    const started = execute().finally(() => {
      // After a sign-in the key may stand for another person's request.
      if (this._inflightGets.get(key) === started) this._inflightGets.delete(key);
    });
    this._inflightGets.set(key, started);
    return started;
  }

  private async _executeRequest(
    asked: Call,
    asText: boolean,
    signal: AbortSignal | undefined,
    isRetry: boolean,
  ): Promise<ServiceResult> {
    const call = { ...asked, path: asked.path.replace(/\/$/, '') };
    const sender = currentSender();
    const token = getToken();
    let sent: SentRequest = { ...call, url: restUrl(call.path), userId: sender.userId };
    try {
      reportWrappedFilters(call);
      const { url, init } = buildRequest(call, {
        Authorization: token ? `Bearer ${token}` : '',
        InstanceID: this.instanceId,
      });
      sent = { ...sent, url };
      const answer = await fetchAnswer(url, init, asText, signal);
      if (!isStillSignedIn(sender)) return SENDER_GONE;
      if (answer.ok) return { success: true, ...fieldsOf(answer) };

      const isExpired =
        answer.status === 401 &&
        !isRetry &&
        sender.userId !== undefined &&
        Boolean(readSession()?.refresh_token) &&
        !NEVER_REFRESHED.some((path) => `/${call.path}`.includes(path));
      const refresh = isExpired ? await untilAborted(this._refreshOnce(token), signal) : undefined;
      if (refresh === 'refused') return this._forceLogout(sent, answer);
      if (!isStillSignedIn(sender)) return SENDER_GONE;
      if (refresh === 'renewed') {
        return await this.request(asked.method, asked.path, asked.params, asked.options, asText, signal, true);
      }
      reportRefusal(sent, answer);
      const refusal: ServiceResult = { success: false, status: answer.status, ...fieldsOf(answer) };
      if (answer.status === 403) this._toastAccessDenied(refusal.message);
      return refusal;
    } catch (error) {
      if (!isStillSignedIn(sender)) return SENDER_GONE;
      if (error instanceof WaitEnded) {
        reportWaitEnded(sent);
        return { success: false, error: error.message, aborted: true };
      }
      reportNoAnswer(sent, errorMessage(error));
      return { success: false, error: errorMessage(error) };
    }
  }

  /** Several requests that find the token expired wait for one refresh. */
  private _refreshOnce(expiredToken: string | undefined): Promise<Refresh> {
    if (this._refreshInflight) return this._refreshInflight;
    const started = refreshAccessToken(expiredToken).finally(() => {
      if (this._refreshInflight === started) this._refreshInflight = undefined;
    });
    this._refreshInflight = started;
    return started;
  }

  private _forceLogout(sent: SentRequest, answer: Answer): ServiceFailure {
    const message = `Forced logout after failed refresh on ${sent.method} ${endpointOf(sent)}`;
    void captureClientError({ source: 'auth', message });
    this._onAuthLogoutListener?.();
    return { ...fieldsOf(answer), success: false, authExpired: true };
  }

  /** A page that may not see several lists says so once. */
  private _toastAccessDenied(message: string | undefined): void {
    const now = Date.now();
    if (now - ApiClient._lastAccessDeniedAt <= ACCESS_DENIED_PAUSE_MS) return;
    ApiClient._lastAccessDeniedAt = now;
    try {
      toastError(message || 'Access denied.');
    } catch {
      // The request's own result matters more.
    }
  }
}

/** The one instance. */
export const api = new ApiClient();

/** The top-level fields of an answer; a bare text or number has none. */
function fieldsOf({ body }: Answer): Fields {
  return typeof body === 'object' ? { ...body } : {};
}

/** Lets a caller leave a wait that it shares with others. */
function untilAborted<T>(shared: Promise<T>, signal: AbortSignal | undefined): Promise<T> {
  if (!signal) return shared;
  const left = new Promise<never>((_, leave) => {
    const end = () => leave(new WaitEnded());
    if (signal.aborted) end();
    else signal.addEventListener('abort', end, { once: true });
  });
  return Promise.race([shared, left]);
}
