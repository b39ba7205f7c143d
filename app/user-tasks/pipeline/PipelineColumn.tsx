import type { Task } from '#core/records/task.ts';
import { PipelineCard } from './PipelineCard.tsx';
import type { PipelineEntry } from './sortPipeline.ts';

interface PipelineColumnProps {
  readonly title: string;
  /** Colours its dot and title. */
  readonly tone: string;
  readonly entries: readonly PipelineEntry[];
  readonly onSnooze: (taskId: Task['id']) => void;
}

export function PipelineColumn({ title, tone, entries, onSnooze }: PipelineColumnProps) {
  return (
    <section aria-label={title} className="tlm-lane">
      <h3 className={`tlm-lane-head ${tone}`}>
        <i className="tlm-dot" />
        {title}
        <span className="tlm-count is-neutral">{entries.length}</span>
      </h3>
      {entries.length === 0 ? (
        <p className="px-3 pb-3 text-12 text-ink-3 italic">Nothing here</p>
      ) : (
        <ul className="tlm-lane-cards flex flex-col gap-1.5">
          {entries.map((entry) => (
            <li key={entry.task.id}>
              <PipelineCard entry={entry} onSnooze={onSnooze} />
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}
