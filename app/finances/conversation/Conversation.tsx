import { useEffect, useLayoutEffect, useRef } from 'react';
import type { FinanceQuestionKey } from '../financeQuestions.tsx';
import { Answer } from './Answer.tsx';
import type { Exchange } from './exchange.ts';

interface ConversationProps {
  readonly exchanges: readonly Exchange[];
  readonly onRetry: (exchange: Exchange) => void;
  readonly onRerun: (key: FinanceQuestionKey) => void;
}

/**
 * The questions and their answers. A new question comes into view, and so does its answer, with its beginning first; but
 * whoever reads further up by then stays there.
 */
export function Conversation({ exchanges, onRetry, onRerun }: ConversationProps) {
  const end = useRef<HTMLDivElement>(null);
  const isEndInView = useRef(true);
  const count = useRef(0);

  useEffect(() => {
    const observer = new IntersectionObserver((changes) => void (isEndInView.current = changes.at(-1)!.isIntersecting));
    observer.observe(end.current!);
    return () => observer.disconnect();
  }, []);

  useLayoutEffect(() => {
    const isNew = exchanges.length > count.current;
    count.current = exchanges.length;
    if (isNew) isEndInView.current = true;
    if (exchanges.length === 0 || !isEndInView.current) return;
    end.current!.previousElementSibling!.scrollIntoView({ block: 'nearest' });
  }, [exchanges]);

  return (
    <section aria-label="Answers" className="finance-answers tlm-card tlm-scrollbar">
      {exchanges.length === 0 && (
        <p className="m-auto py-10 text-center text-ink-3">Pick a question above to get started.</p>
      )}
      {exchanges.map((exchange) => (
        <Answer key={exchange.id} exchange={exchange} onRetry={() => onRetry(exchange)} onRerun={onRerun} />
      ))}
      {/* Right under the last answer, without the gap. */}
      <div ref={end} className="-mt-5" />
    </section>
  );
}
