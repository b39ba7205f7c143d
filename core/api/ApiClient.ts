import { addBreadcrumb } from '../errors/breadcrumbs.ts';
import { errorMessage } from '../errors/errorText.ts';
import { present } from '../lib/clock.ts';
import { makeUuid } from '../lib/makeUuid.ts';
import { withoutPiles } from '../lib/withoutPiles.ts';
import { notify } from '../notify.ts';
import { answer, type Fields, Reader } from '../records/record.ts';
import type { ServiceFailure, ServiceResult } from '../records/result.ts';
import { registerPersonalState } from '../session/personalState.ts';
import { currentSender, isStillSignedIn } from '../session/session.ts';
import { answerIn } from './answerIn.ts';
import type { AnswerOf, ExpectedFields } from './answerOf.ts';
import { buildRequest, type Call } from './buildRequest.ts';
import { downloadAccountData, downloadCsv, downloadInvoicePaymentsCsv } from './downloads.ts';
import { type Answer, fetchAnswer, WaitEnded } from './fetchAnswer.ts';
import { isLongJob } from './longJob.ts';
import { NO_ANSWER } from './noAnswer.ts';
import { readAnswer } from './readAnswer.ts';
import {
  reportNoAnswer,
  reportRefusal,
  reportWaitEnded,
  reportWrappedFilters,
  type SentRequest,
} from './reportFailure.ts';
import { Requests, type Send } from './Requests.ts';
import { restUrl } from './restUrl.ts';
import { onAuthLogout, sendSigned } from './sendSigned.ts';
import { takePrefetched } from './takePrefetched.ts';
import { isUnasked } from './unasked.ts';
import { getMetaData, upload, uploadAsanaJSON, uploadAvatar, uploadInvoice } from './uploads.ts';

const ACCESS_DENIED_PAUSE_MS = 1500;
const SIGNED_OUT: ServiceFailure = { success: false, signedOut: true };

/**
 * The one object through which the web client talks to the REST backend. No request throws: test `success`.
 * A `signal` ends the wait before its time limit; `longJob()` is one that allows the server minutes.
 */
export class ApiClient extends Requests<Record<string, unknown>> {
  private static instance: ApiClient | undefined;
  private static _lastAccessDeniedAt = -Infinity;

  /** Names this page load to the server. */
  readonly instanceId = makeUuid();
  private readonly _inflightGets = new Map<string, Promise<unknown>>();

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
    super((...call) => this._request(withoutPiles, ...call));
    if (ApiClient.instance) return ApiClient.instance;
    ApiClient.instance = this;
    registerPersonalState(() => this._inflightGets.clear());
  }

  /**
   * The same requests, for answers of this form: one that lacks a list or a record of it counts as no answer. What is
   * read says of which types the answer is.
   */
  expecting<Expected extends ExpectedFields>(form: Expected): Requests<AnswerOf<Expected>>;
  expecting<Expected extends object>(form: Reader<Expected> | Fields<Expected>): Requests<Expected>;
  expecting<Expected extends object>(form: Reader<Expected> | Fields<Expected>): Requests<Expected> {
    const reader = form instanceof Reader ? form : answer<Expected>(form);
    const read = (sent: ServiceResult, request: string) => readAnswer(request, reader, sent);
    return new Requests((...call) => this._request(read, ...call));
  }

  private _request<Expected extends object>(
    read: (sent: ServiceResult, request: string) => ServiceResult<Expected>,
    ...[method, path, params = {}, options = {}, asText = false, signal]: Parameters<Send<Expected>>
  ): Promise<ServiceResult<Expected>> {
    if (path === null) return Promise.resolve({ success: false });
    const request = `${method} ${path.split('?')[0]}`;
    addBreadcrumb('api', request);
    const execute = async () =>
      read(await this._executeRequest({ method, path, params, options }, asText, signal), request);
    if (method !== 'GET') return execute().finally(() => this._inflightGets.clear());
    return signal ? execute() : this._merge(`${path}::${JSON.stringify(params)}::${asText}`, execute);
  }

  /**
   * Identical GETs under way at the same time share one request and its result, unless their caller can abort them. Once
   * something was changed, new ones ask anew: the answer under way may not know of it.
   */
  private _merge<Result>(key: string, execute: () => Promise<Result>): Promise<Result> {
    const underWay = this._inflightGets.get(key);
    if (underWay) return underWay as Promise<Result>; // the same request is always read in the same way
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
      if (answer.ok) return answerIn(fieldsOf(answer));
      reportRefusal(sent, answer);
      const refusal: ServiceResult = { success: false, status: answer.status, ...fieldsOf(answer) };
      if (answer.status === 403 && !isUnasked(signal)) this._toastAccessDenied(refusal.message);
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
function fieldsOf({ body }: Answer): Record<string, unknown> {
  return typeof body === 'object' ? { ...body } : {};
}
