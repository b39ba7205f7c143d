import type { ServiceResult } from '../records/result.ts';
import type { Method, Options } from './buildRequest.ts';
import { notifyOfFailure } from './notifyOfFailure.ts';

/** A path below the REST base, made by `apiPath`; null when a value in it was missing, and then nothing is sent. */
export type Path = string | null;

export interface ErrorHandling {
  readonly customMessage?: string;
  readonly networkMessage?: string;
  /** Show no toast. */
  readonly noAutoError?: boolean;
}

type HandledRest = [params?: object, options?: Options, handling?: ErrorHandling];

export type Send<Answer extends object> = (
  method: Method,
  path: Path,
  params?: object,
  options?: Options,
  asText?: boolean,
  signal?: AbortSignal,
) => Promise<ServiceResult<Answer>>;

/** The requests of each method, for answers of one form. */
export class Requests<Answer extends object> {
  readonly request: Send<Answer>;
  constructor(request: Send<Answer>) {
    this.request = request;
  }

  /** What most callers have besides the query is a signal, which may stand in the place of the options. */
  get(path: Path, params: object = {}, options: Options | AbortSignal = {}, asText = false, signal?: AbortSignal) {
    if (options instanceof AbortSignal) return this.request('GET', path, params, {}, asText, options);
    return this.request('GET', path, params, options, asText, signal);
  }

  post(path: Path, params: object = {}, options: Options = {}, signal?: AbortSignal) {
    return this.request('POST', path, params, options, false, signal);
  }

  put(path: Path, params: object = {}, options: Options = {}, signal?: AbortSignal) {
    return this.request('PUT', path, params, options, false, signal);
  }

  patch(path: Path, params: object = {}, options: Options = {}, signal?: AbortSignal) {
    return this.request('PATCH', path, params, options, false, signal);
  }

  /** Sends neither body nor query: the params are not transmitted. */
  delete(path: Path, params: object = {}, options: Options = {}, signal?: AbortSignal) {
    return this.request('DELETE', path, params, options, false, signal);
  }

  getWithErrorHandling(path: Path, ...rest: HandledRest) {
    return this.requestWithErrorHandling('GET', path, ...rest);
  }

  postWithErrorHandling(path: Path, ...rest: HandledRest) {
    return this.requestWithErrorHandling('POST', path, ...rest);
  }

  putWithErrorHandling(path: Path, ...rest: HandledRest) {
    return this.requestWithErrorHandling('PUT', path, ...rest);
  }

  deleteWithErrorHandling(path: Path, ...rest: HandledRest) {
    return this.requestWithErrorHandling('DELETE', path, ...rest);
  }

  /** The same request, with a toast that tells the person when it failed. */
  async requestWithErrorHandling(
    method: Method,
    path: Path,
    params: object = {},
    options: Options = {},
    { noAutoError, ...words }: ErrorHandling = {},
  ): Promise<ServiceResult<Answer>> {
    const result = await this.request(method, path, params, options);
    if (!result.success && !noAutoError) notifyOfFailure(result, words);
    return result;
  }
}
