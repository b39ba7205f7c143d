import { useCallback, useEffect, useRef, useState } from 'react';
import type { ServiceResult, ServiceSuccess } from '#core/records/result.ts';

/**
 * Asks the server for a report. A newer question, and leaving the page, end the one under way. While the question in view
 * is asked again, its answer stays there. Keep `send` and `take` the same between renderings.
 */
export function useReportRequest<Question, Answer extends object>(
  send: (question: Question, signal: AbortSignal) => Promise<ServiceResult<Answer>>,
  take: (answer: ServiceSuccess<Answer>) => void,
) {
  const [isLoading, setIsLoading] = useState(true);
  /** The question that got no answer. */
  const [failed, setFailed] = useState<{ readonly question: Question }>();
  const underWay = useRef<AbortController>(undefined);
  const asked = useRef<{ readonly question: Question; isAnswered: boolean }>(undefined);
  useEffect(() => () => underWay.current?.abort(), []);

  const ask = useCallback(
    async (question: Question) => {
      underWay.current?.abort();
      const own = (underWay.current = new AbortController());
      const isAgain = asked.current?.isAnswered && asked.current.question === question;
      const current = (asked.current = { question, isAnswered: isAgain === true });
      if (!isAgain) setIsLoading(true);
      const answer = await send(question, own.signal);
      if (own.signal.aborted) return;
      if (answer.success) {
        take(answer);
        current.isAnswered = true;
      }
      setFailed(answer.success || answer.signedOut ? undefined : { question });
      setIsLoading(false);
    },
    [send, take],
  );
  const refresh = useCallback(() => void (asked.current && ask(asked.current.question)), [ask]);
  return { isLoading, ask, refresh, retry: failed && (() => ask(failed.question)) };
}
