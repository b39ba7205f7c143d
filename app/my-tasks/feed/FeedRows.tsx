import { useCallback } from 'react';
import type { Task } from '#core/records/task.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import type { FeedActions } from './FeedRowActions.tsx';
import type { FeedEntry } from './feedSections.ts';
import { FeedTaskRow } from './FeedTaskRow.tsx';

interface FeedRowsProps {
  readonly label: string;
  /** Keep the same list while nothing changes. */
  readonly entries: readonly FeedEntry[];
  readonly focusedId: Task['id'] | undefined;
  readonly fadingIds: ReadonlySet<Task['id']>;
  /** While tasks are being selected. */
  readonly selectedIds?: ReadonlySet<Task['id']> | undefined;
  readonly actions: FeedActions;
}

/** Tasks of one section. Only those in view are drawn, and the one that the keys work on. */
export function FeedRows({ label, entries, focusedId, fadingIds, selectedIds, actions }: FeedRowsProps) {
  return (
    <div className="feed-rows rounded-control border border-line">
      <LongList
        label={label}
        items={entries}
        rowHeight={32}
        isMeasured
        wholeUpTo={20}
        isStaying={useCallback(({ id }: FeedEntry) => id === focusedId, [focusedId])}
      >
        {({ id, task, reason, since }) => (
          <FeedTaskRow
            task={task}
            reason={reason}
            since={since}
            isFocused={id === focusedId}
            isFading={fadingIds.has(id)}
            isSelected={selectedIds?.has(id)}
            actions={actions}
          />
        )}
      </LongList>
    </div>
  );
}
