import { addBreadcrumb } from '../errors/breadcrumbs.ts';
import { errorMessage } from '../errors/errorText.ts';
import { present } from '../lib/clock.ts';
import { makeUuid } from '../lib/makeUuid.ts';
import { notify } from '../notify.ts';
import type { ServiceFailure, ServiceResult } from '../records/result.ts';
import { registerPersonalState } from '../session/personalState.ts';
import { currentSender, isStillSignedIn } from '../session/session.ts';
import { buildRequest, type Call, type Method, type Options } from './buildRequest.ts';
import { downloadAccountData, downloadCsv, downloadInvoicePaymentsCsv } from './downloads.ts';
import { type Answer, fetchAnswer, WaitEnded } from './fetchAnswer.ts';
import { isLongJob } from './longJob.ts';
import { NO_ANSWER } from './noAnswer.ts';
import {
  reportNoAnswer,
  reportRefusal,
  reportWaitEnded,
  reportWrappedFilters,
  type SentRequest,
} from './reportFailure.ts';
import { restUrl } from './restUrl.ts';
import { onAuthLogout, sendSigned } from './sendSigned.ts';
import { takePrefetched } from './takePrefetched.ts';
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
const SIGNED_OUT: ServiceFailure = { success: false, signedOut: true };

/**
 * The one object through which the web client talks to the REST backend. No request throws: test `success`.
 * A `signal` ends the wait before its time limit; `longJob()` is one that allows the server minutes.
 */
export class ApiClient {
  private static instance: ApiClient | undefined;
  private static _lastAccessDeniedAt = -Infinity;

  /** Names this page load to the server. */
  readonly instanceId = makeUuid();
  private readonly _inflightGets = new Map<string, Promise<ServiceResult>>();

  readonly uploadAvatar = uploadAvatar;
  readonly upload = upload;
  readonly uploadInvoice = uploadInvoice;
  readonly uploadAsanaJSON = uploadAsanaJSON;
  readonly getMetaData = getMetaData;
  readonly downloadCsv = downloadCsv;
  readonly downloadAccountData = downloadAccountData;
  readonly downloadInvoicePaymentsCsv = downloadInvoicePaymentsCsv;
  readonly onAuthLogout = onAuthLogout;

  constructor() {
    if (ApiClient.instance) return ApiClient.instance;
    ApiClient.instance = this;
    registerPersonalState(() => this._inflightGets.clear());
  }

  /** What most callers have besides the query is a signal, which may stand in the place of the options. */
  get<T extends object = Fields>(
    path: Path,
    params: object = {},
    options: Options | AbortSignal = {},
    asText = false,
    signal?: AbortSignal,
  ): Promise<ServiceResult<T>> {
    if (options instanceof AbortSignal) return this.request<T>('GET', path, params, {}, asText, options);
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
    if (result.success || result.signedOut || noAutoError) return result;
    const error = typeof result.error === 'string' ? result.error : '';
    const isUnanswered = result.aborted || error === NO_ANSWER;
    const text = isUnanswered
      ? networkMessage || 'Network error. Please check your connection and try again.'
      : customMessage || error || 'An unexpected error occurred. Please try again.';
    notify({ kind: 'failure', text });
    return result;
  }

  /**
   * Identical GETs under way at the same time share one request and its result, unless their caller can abort them. Once
   * something was changed, new ones ask anew: the answer under way may not know of it.
   */
  request<T extends object = Fields>(
    method: Method,
    path: Path,
    params: object = {},
    options: Options = {},
    asText = false,
    signal?: AbortSignal,
  ): Promise<ServiceResult<T>> {
    if (path === null) return Promise.resolve({ success: false });
    addBreadcrumb('api', `${method} ${path.split('?')[0]}`);
    const execute = () => this._executeRequest({ method, path, params, options }, asText, signal);
    const result =
      method !== 'GET'
        ? execute().finally(() => this._inflightGets.clear())
        : signal
          ? execute()
          : this._merge(`${path}::${JSON.stringify(params)}::${asText}`, execute);
    return result as Promise<ServiceResult<T>>; // the caller names what the server sends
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

  private async _executeRequest(asked: Call, asText: boolean, signal: AbortSignal | undefined): Promise<ServiceResult> {
    const call = { ...asked, path: asked.path.replace(/\/$/, '') };
    const sender = currentSender();
    let sent: SentRequest = { ...call, url: restUrl(call.path), userId: sender.userId };
    try {
      reportWrappedFilters(call);
      const { url, init } = buildRequest(call, { InstanceID: this.instanceId });
      sent = { ...sent, url };
      const { answer, authExpired } = await sendSigned(
        url,
        { ...init, signal },
        (to, request) => takePrefetched(to, request) ?? fetchAnswer(to, request, asText),
      );
      if (authExpired) return { ...fieldsOf(answer), success: false, authExpired };
      if (!isStillSignedIn(sender)) return SIGNED_OUT;
      if (answer.ok) return { success: true, ...fieldsOf(answer) };
      reportRefusal(sent, answer);
      const refusal: ServiceResult = { success: false, status: answer.status, ...fieldsOf(answer) };
      if (answer.status === 403) this._toastAccessDenied(refusal.message);
      return refusal;
    } catch (error) {
      if (!isStillSignedIn(sender)) return SIGNED_OUT;
      if (error instanceof WaitEnded) {
        const hasCallerLeft = signal?.aborted && !isLongJob(signal);
        if (!hasCallerLeft) reportWaitEnded(sent);
        return { success: false, error: error.message, aborted: true };
      }
      reportNoAnswer(sent, errorMessage(error));
      return { success: false, error: NO_ANSWER };
    }
  }

  /** A page that may not see several lists says so once. */
  private _toastAccessDenied(message: string | undefined): void {
    const now = present();
    if (now - ApiClient._lastAccessDeniedAt <= ACCESS_DENIED_PAUSE_MS) return;
    ApiClient._lastAccessDeniedAt = now;
    notify({ kind: 'failure', text: message || 'Access denied.' });
  }
}

/** The one instance. */
export const api = new ApiClient();

/** The top-level fields of an answer; a bare text or number has none. */
function fieldsOf({ body }: Answer): Fields {
  return typeof body === 'object' ? { ...body } : {};
}
