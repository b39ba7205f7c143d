import { useState } from 'react';
import type { Client } from '#core/records/client.ts';
import type { MonthPeriod } from '#core/records/finances.ts';
import type { ServiceResult, ServiceSuccess } from '#core/records/result.ts';
import { type LoadState, useRequest } from '#ui/loading/useRequest.ts';

/** What the figures of an answer can be chosen by. Empty: the month that the server takes by itself, and all clients. */
interface MonthChoice {
  readonly month: string;
  readonly client_id: Client['id'];
}

export interface MonthAnswer<Answer> extends Pick<LoadState<Answer>, 'isLoading' | 'failure' | 'reload'> {
  /** While another one is asked for, and when that fails, the one before. */
  readonly answer: Answer;
  /** What `answer` is about. */
  readonly shown: MonthChoice;
  /** What the controls say: after a failure, what they said before. */
  readonly chosen: MonthChoice;
  /** What was asked for last. */
  readonly asked: MonthChoice;
  readonly choose: (change: Partial<MonthChoice>) => void;
}

/** An answer of the page, in which other months and clients can be looked at. */
export function useMonthAnswer<Answer extends { readonly period: MonthPeriod }>(
  first: ServiceSuccess<Answer>,
  initialMonth: string | null,
  send: (choice: MonthChoice, signal: AbortSignal) => Promise<ServiceResult<Answer>>,
): MonthAnswer<ServiceSuccess<Answer>> {
  // Counted, since what failed may be chosen once more.
  const [asked, setAsked] = useState({ month: initialMonth ?? '', client_id: '', count: 0 });
  const { data, previous, previousKey, isLoading, failure, reload } = useRequest(
    JSON.stringify(asked),
    async (signal) => (asked.month || asked.client_id ? send(asked, signal) : first),
    first,
  );
  const shown = data || previousKey === undefined ? asked : (JSON.parse(previousKey) as MonthChoice);
  const chosen = failure === undefined ? asked : shown;
  return {
    answer: data ?? previous ?? first,
    shown,
    chosen,
    asked,
    isLoading,
    failure,
    reload,
    choose: (change) => setAsked({ ...chosen, ...change, count: asked.count + 1 }),
  };
}
