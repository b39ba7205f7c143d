/*
 * Draws one lane of the pipeline: a heading with the number of entries, then either a placeholder
 * line or a LongList of cards. Entries arrive filtered and sorted, and nothing here reorders them.
 * A snooze on a card is passed up by task id to whoever owns the list.
 */
import '#ui/lists/board.css';
import { useCallback } from 'react';
import type { Task } from '#core/records/task.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { LongList } from '#ui/lists/LongList.tsx';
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
  const snooze = useSteadyCallback(onSnooze);
  // Keeps its identity for as long as `snooze` does, whereas an arrow written inline would hand
  // LongList a new child function on each render.
  const draw = useCallback((entry: PipelineEntry) => <PipelineCard entry={entry} onSnooze={snooze} />, [snooze]);
  return (
    <section aria-label={title} tabIndex={-1} className="tlm-lane">
      <h3 className={`tlm-lane-head ${tone}`}>
        <i className="tlm-dot" />
        {title}
        <span className="tlm-count is-neutral">{entries.length}</span>
      </h3>
      {entries.length === 0 ? (
        <p className="px-3 pb-3 text-12 text-ink-3 italic">Nothing here</p>
      ) : (
        <div className="tlm-lane-cards overflow-visible!">
          <LongList label={title} items={entries} rowHeight={88} isMeasured gap={6}>
            {draw}
          </LongList>
        </div>
      )}
    </section>
  );
}
