import { LogCard, LogDetail } from '#components/operator/LogCard.tsx';
import { timeAgo } from '#core/lib/time.ts';
import type { AssistantLogEntry } from '#core/records/operator.ts';
import { useOnClock } from '#ui/hooks/useOnClock.ts';

interface AnswerCardProps {
  readonly entry: AssistantLogEntry;
  readonly isOpen: boolean;
  readonly onToggle: () => void;
}

/** A question to the assistant, and what came of it. */
export function AnswerCard({ entry, ...fold }: AnswerCardProps) {
  const { question, ok, answer, error, user, company, created_at, latency_ms, url } = entry;
  const ago = useOnClock(() => timeAgo(created_at));
  return (
    <LogCard
      {...fold}
      title={question || '(no question)'}
      facts={[user, company ?? undefined, ago, typeof latency_ms === 'number' ? `${latency_ms} ms` : undefined]}
      badge={!ok && <span className="tlm-badge badge-danger">error</span>}
    >
      <LogDetail caption="Question" text={question} />
      {ok ? (
        <LogDetail caption="Answer" text={answer ?? ''} />
      ) : (
        <LogDetail caption="Error" text={error ?? ''} isError />
      )}
      {url && (
        <div className="mt-2 truncate text-12 text-ink-3" title={url}>
          From: <bdi>{url}</bdi>
        </div>
      )}
    </LogCard>
  );
}
