import { Tags } from 'lucide-react';
import { DueBadge } from '#components/tasks/dueDate/DueBadge.tsx';
import { TaskHeading } from '#components/tasks/row/TaskHeading.tsx';
import { now, readInstant } from '#core/lib/time.ts';
import type { FoundTask, TaskActivity } from '#core/records/task.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

const ACTIVITY_KIND_LABELS: Readonly<Record<TaskActivity['type'], string>> = {
  comment: 'Comment added',
  status: 'Status changed',
  update: 'Updated',
  created: 'Created',
  completed: 'Completed',
  closed: 'Closed',
};

const LONGEST = 125;

/** The title, which opens the task, over what last happened to it, its tags and its due date. */
export function TaskTitle({
  task,
}: {
  readonly task: Pick<FoundTask, 'id' | 'title' | 'deleted_at' | 'last_activity' | 'tags' | 'due_date'>;
}) {
  const { title, last_activity, tags, due_date } = task;
  const activeAt = readInstant(last_activity?.at);

  const shown = title.length > LONGEST ? `${title.slice(0, LONGEST)}...` : title;

  return (
    <div className="min-w-0 flex-1">
      <TaskHeading
        task={task}
        text={shown}
        className="block w-fit max-w-full truncate text-12 sm:text-14 low:whitespace-normal"
      />
      {activeAt && (
        <p className="truncate text-10 text-ink-3">
          {ACTIVITY_KIND_LABELS[last_activity.type] ?? 'Updated'} · {activeAt.from(now())}
        </p>
      )}
      <div className="mt-0.5 flex items-center gap-2 empty:hidden">
        {tags.length > 0 && (
          <HoverTooltip text={tags.map((tag) => tag.title).join(' · ')} className="tlm-badge">
            <Tags className="tlm-i tlm-i-12" />
            {tags.length}
          </HoverTooltip>
        )}
        <DueBadge due={due_date} />
      </div>
    </div>
  );
}
