import { present } from '../lib/clock.ts';
import type { ServiceResult } from '../records/result.ts';
import { registerPersonalState } from '../session/personalState.ts';
import { isUnreachable } from './isUnanswered.ts';

/**
 * Keeps the last answer of one request for a while, a refusal like any other. Callers that ask while the request is
 * under way share it. Everybody gets the same record.
 */
export class AnswerCache<T extends object> {
  private readonly freshMs: number;
  private kept: { readonly answer: ServiceResult<T>; readonly until: number } | undefined;
  private underWay: Promise<ServiceResult<T>> | undefined;
  private underWaySignal: AbortSignal | undefined;

  constructor(freshMs: number) {
    this.freshMs = freshMs;
    registerPersonalState(() => this.drop());
  }

  /** The kept answer while it is fresh, else that of `load`. `force` asks the server in any case. */
  get(
    load: (signal?: AbortSignal) => Promise<ServiceResult<T>>,
    { force = false, signal }: { readonly force?: boolean; readonly signal?: AbortSignal } = {},
  ): Promise<ServiceResult<T>> {
    if (!force && this.kept && this.kept.until > present()) return Promise.resolve(this.kept.answer);
    if (this.underWay && !this.underWaySignal?.aborted) return this.underWay;
    this.underWaySignal = signal;
    return (this.underWay = this.keep(load(signal)));
  }

  /** Takes an answer that came by another way. */
  seed(answer: ServiceResult<T>): void {
    this.kept = { answer, until: present() + this.freshMs };
  }

  /** After a change: neither the kept answer nor one under way may know of it. */
  drop(): void {
    this.kept = undefined;
    this.underWay = undefined;
  }

  private keep(request: Promise<ServiceResult<T>>): Promise<ServiceResult<T>> {
    const started: Promise<ServiceResult<T>> = request
      .then((answer) => {
        const isAnswer = answer.success || !(answer.signedOut || isUnreachable(answer));
        if (isAnswer && this.underWay === started) this.seed(answer);
        return answer;
      })
      .finally(() => {
        if (this.underWay === started) this.underWay = undefined;
      });
    return started;
  }
}
