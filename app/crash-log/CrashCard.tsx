/*
 * Turns one crash record into a card that folds: its head tells how often, for how many people and
 * how lately the crash came, its body shows a sample and the first sighting. Whether there is a
 * task decides between a badge that says there is none and a link to it. The open state belongs to
 * the caller and is passed on to LogCard as it came.
 */
import { ArrowRight } from 'lucide-react';
import { Link } from 'react-router';
import { LogCard, LogDetail } from '#components/operator/LogCard.tsx';
import { readInstant, timeAgo } from '#core/lib/time.ts';
import type { CrashRecord } from '#core/records/operator.ts';
import { useOnClock } from '#ui/hooks/useOnClock.ts';

interface CrashCardProps {
  readonly crash: CrashRecord;
  readonly isOpen: boolean;
  readonly onToggle: () => void;
}

/** All reports of one crash, and what the first of them said. */
export function CrashCard({ crash, ...fold }: CrashCardProps) {
  // Title and sample error have words to stand in for them when empty; a first sighting that can't
  // be read is given as "unknown".
  const { title, report_count, user_count, company, first_seen_at, last_seen_at, sample_url, sample_error, task_id } =
    crash;
  const ago = useOnClock(() => timeAgo(last_seen_at));
  return (
    <LogCard
      {...fold}
      title={title || '(no title)'}
      facts={[
        `${report_count.toLocaleString()} ${report_count === 1 ? 'time' : 'times'}`,
        `${user_count.toLocaleString()} ${user_count === 1 ? 'person' : 'people'}`,
        company ?? undefined,
        ago,
      ]}
      badge={!task_id && <span className="tlm-badge badge-warning">no task</span>}
    >
      {sample_url && <LogDetail caption="Where" text={sample_url} />}
      <LogDetail
        caption="Error"
        text={sample_error || '(nothing recorded)'}
        className="rounded-control bg-canvas px-3.5 py-2.5 font-mono text-12 leading-4.5 text-ink-2"
      />
      <div className="mt-1.5 flex flex-wrap items-center gap-x-4 text-12 text-ink-3">
        <span>First seen {readInstant(first_seen_at)?.format('MMM D, YYYY HH:mm') ?? 'unknown'}</span>
        {task_id && (
          <Link
            to={`/?task_id=${encodeURIComponent(task_id)}`}
            className="inline-flex min-h-8 items-center gap-1 font-medium"
          >
            Open the task
            <ArrowRight className="tlm-i tlm-i-12" />
          </Link>
        )}
      </div>
    </LogCard>
  );
}
