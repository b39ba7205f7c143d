import type { ServiceResult } from '#core/records/result.ts';
import { type RequestState, useRequest } from '#ui/loading/useRequest.ts';

interface MoneyReport<Choice, Answer extends object> extends Pick<
  RequestState<Answer>,
  'isLoading' | 'failure' | 'reload'
> {
  /** Answers the present choice. */
  readonly report: RequestState<Answer>['data'];
  /** The same, else what answered the choice before. */
  readonly latest: RequestState<Answer>['data'];
  /** What stands in the table. When the present choice fails, that is what stood there. */
  readonly shown: RequestState<Answer>['data'];
  readonly shownChoice: Choice;
}

/** Loads a report for what is chosen above it, which is plain data. */
export function useMoneyReport<Choice extends object, Answer extends object>(
  choice: Choice,
  send: (choice: Choice, signal: AbortSignal) => Promise<ServiceResult<Answer>>,
): MoneyReport<Choice, Answer> {
  const request = useRequest(JSON.stringify(choice), (signal) => send(choice, signal));
  const { data, previous, previousKey, isLoading, failure, reload } = request;
  const isOlder = !data && failure !== undefined && previousKey !== undefined;
  return {
    isLoading,
    failure,
    reload,
    report: data,
    latest: data ?? previous,
    shown: isOlder ? previous : data,
    shownChoice: isOlder ? (JSON.parse(previousKey) as Choice) : choice,
  };
}
