import { useCallback, useState } from 'react';
import type { ServiceResult, ServiceSuccess } from '#core/records/result.ts';
import { useReconnect } from '../hooks/useReconnect.ts';
import { failureText } from './failureText.ts';
import { useLatestAnswer } from './useLatestAnswer.ts';

interface Answered<T extends object> {
  readonly key: string | undefined;
  readonly data: ServiceSuccess<T>;
}

/** What `Loaded` draws. */
export interface LoadState<Data> {
  /** The answer to the present key; it stays while it is asked for again, and when that fails. */
  readonly data?: Data;
  /** There is nothing to show yet. */
  readonly isLoading: boolean;
  /** Why the last request failed. */
  readonly failure?: string;
  /** Asks again: "Try again", "Refresh". Resolves when the answer has come. */
  readonly reload: () => Promise<void>;
}

export interface RequestState<T extends object> extends LoadState<ServiceSuccess<T>> {
  /** The last answer to another key, for what keeps showing it until the new one is there. */
  readonly previous?: ServiceSuccess<T>;
  /** Which key that was: what it answers. */
  readonly previousKey?: string;
  /**
   * For what the person changed here, once the server has it. An answer to a request sent before that may lack it: it is
   * dropped, and asked for once more. Concerns the answer that was in view when the component was drawn: whoever has
   * gone on to another record while the server was saving changes nothing there.
   */
  readonly change: (edit: (now: ServiceSuccess<T>) => ServiceSuccess<T>) => void;
}

/**
 * Loads what a component shows. Sends at once and for each new key, which names all that the request depends on; without
 * a key, or with a `first` answer in hand, it waits. Only the latest answer counts.
 *
 *     const client = useRequest(id, (signal) => getClient(id, signal));
 *     return <Loaded request={client} skeleton={<Rows />}>{({ name }) => name}</Loaded>;
 *
 * Hand the signal on: the REST client lets identical requests without one share an answer, while one that is sent again
 * needs its own. `send` may put the answer into the store, too, unless the signal is aborted by then.
 *
 * What failed is sent again as soon as the connection is back. Who must not miss what happened meanwhile adds
 * `useReconnect` or `useRefetchOnReturn`, with `reload`.
 */
export function useRequest<T extends object>(
  key: string | undefined,
  send: (signal: AbortSignal) => Promise<ServiceResult<T>>,
  first?: ServiceSuccess<T>,
): RequestState<T> {
  /** To the last two keys, the newest first. */
  const [answers, setAnswers] = useState<readonly Answered<T>[]>(first ? [{ key, data: first }] : []);
  const [failure, setFailure] = useState<string>();
  const [shownKey, setShownKey] = useState(key);
  if (shownKey !== key) {
    setShownKey(key);
    setFailure(undefined);
  }

  const take = (answer: ServiceResult<T>) => {
    setFailure(answer.success ? undefined : failureText(answer));
    if (!answer.success) return;
    setAnswers((all) => [{ key, data: answer }, ...all.filter((other) => other.key !== key).slice(0, 1)]);
  };
  const { ask, outdate } = useLatestAnswer<ServiceSuccess<T>>(key, send, take, first !== undefined);
  const reload = useCallback(() => ask(), [ask]);
  useReconnect(() => failure !== undefined && void reload());

  const data = answers.find((answered) => answered.key === key)?.data;
  const previous = answers.find((answered) => answered.key !== key);
  const keyInView = data || !answers[0] ? key : answers[0].key;
  const change = useCallback<RequestState<T>['change']>(
    (edit) => {
      const isStillThere = outdate(keyInView);
      setAnswers((all) => all.map((one) => (one.key === keyInView ? { ...one, data: edit(one.data) } : one)));
      if (!isStillThere) void reload(); // what came since then may lack the change, too
    },
    [keyInView, outdate, reload],
  );

  return {
    data,
    previous: previous?.data,
    previousKey: previous?.key,
    isLoading: data === undefined && failure === undefined,
    failure,
    reload,
    change,
  };
}
