/*
 * Shows the team's tasks worth raising in four lanes, with a further lane below for those whose
 * status leads to no bucket. Tasks, assignments and statuses come in through hooks, and
 * sortPipeline turns them into counts and lanes in one memoised step. A card's snooze comes back
 * to useSnoozing, whose set of ids is itself an input of that step, so a change to the set sorts
 * the lanes again.
 */
import { TriangleAlert } from 'lucide-react';
import { type ReactNode, useContext, useMemo, useState } from 'react';
import { counted } from '#core/lib/counted.ts';
import { dayIn } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { markTask, ownRowOf } from '#core/tasks/ownMarks.ts';
import { useEditedTasks } from '#core/tasks/useEditedTask.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { useTeamsTasks } from '../team/useTeamsTasks.ts';
import { PipelineColumn } from './PipelineColumn.tsx';
import { sortPipeline } from './sortPipeline.ts';

/**
 * Looked up by the bucket names that sortPipeline returns, so a bucket added there needs its title
 * and tone here as well.
 */
const COLUMNS = {
  planning: { title: 'Planning', tone: 'text-ink-3' },
  doing: { title: 'Doing', tone: 'text-primary-ink' },
  review: { title: 'Review', tone: 'text-[#1d4ed8] dark:text-[#93b4ff]' },
  done: { title: 'Done', tone: 'text-success-ink' },
} as const;

/** What of the team's tasks is worth raising, by how far it has come. */
export function PipelineView() {
  const tasks = useEditedTasks(useTeamsTasks());
  const taskUsers = useSelect('taskUsers', (rows) => rows);
  const statuses = useSelect('statusLists', (rows) => rows);
  const { snoozed, snooze } = useSnoozing();
  const today = useToday();
  // sortPipeline reads the clock through its default `at`, so `today` is not used in the callback
  // and serves only to run it again.
  const { total, shown, stalled, buckets, uncategorized } = useMemo(
    () => sortPipeline({ tasks, taskUsers, statuses, snoozed }),
    // oxlint-disable-next-line react/exhaustive-deps -- a new day sorts them anew
    [tasks, taskUsers, statuses, snoozed, today],
  );
  const hidden = total - shown;

  return (
    <section>
      <header className="mb-3 flex items-start gap-x-4 gap-y-2 @max-[600px]:flex-col">
        <div className="flex-1 text-12 leading-[18px] text-ink-3">
          <h2 className="text-16 leading-6 font-semibold text-ink">Pipeline</h2>
          <p className="text-ink-2">
            Work worth raising: anything <Criterion>critical or urgent</Criterion>,{' '}
            <Criterion>planned for this week</Criterion>, or <Criterion>touched in the last 3 days</Criterion>.
          </p>
          <p>
            Showing {shown} of {total}
            {hidden > 0 && ` · ${counted(hidden, 'quieter task')} not shown`}. People and filters come from the Team
            tab.
          </p>
        </div>
        {stalled > 0 && (
          <span className="tlm-badge badge-warning">
            <TriangleAlert className="tlm-i tlm-i-12" />
            {stalled} stalled (&gt;7d)
          </span>
        )}
      </header>
      {total === 0 && (
        <p className="tlm-empty">
          No tasks loaded yet. Open the Team tab (or pick a person there) to load work, then come back.
        </p>
      )}
      {total > 0 && shown === 0 && (
        <p className="tlm-empty">
          Nothing to raise. None of the {total} loaded {total === 1 ? 'task is' : 'tasks are'} critical or urgent,
          planned for this week, or touched in the last 3 days.
        </p>
      )}
      {shown > 0 && (
        <div className="grid grid-cols-4 items-start gap-3 @max-[1000px]:grid-cols-2 @max-[600px]:grid-cols-1">
          {buckets.map(({ bucket, entries }) => (
            <PipelineColumn key={bucket} {...COLUMNS[bucket]} entries={entries} onSnooze={snooze} />
          ))}
        </div>
      )}
      {uncategorized.length > 0 && (
        <div className="mt-3">
          <PipelineColumn title="Uncategorized" tone="text-ink-3" entries={uncategorized} onSnooze={snooze} />
        </div>
      )}
    </section>
  );
}

function Criterion({ children }: { readonly children: ReactNode }) {
  return <strong className="font-semibold text-ink">{children}</strong>;
}

/** Tasks that are put off from here are out of the view until the next visit. */
function useSnoozing() {
  const store = useContext(StoreContext)!;
  // Component state, so it is gone once the view unmounts. Each change makes a new set instead of
  // altering the old one, because React and the memo above compare by identity.
  const [snoozed, setSnoozed] = useState<ReadonlySet<Task['id']>>(new Set());
  const snooze = async (id: Task['id']) => {
    // Snoozing marks the user's own row of the task. Without one it stops here, before the card is
    // hidden.
    const row = ownRowOf(store, id);
    if (!row) return toastError('You are not assigned to this task');
    // Hides the card before the request is answered. The updater works on the latest set, so two
    // quick snoozes keep both ids.
    setSnoozed((before) => new Set(before).add(id));
    const answer = await markTask(store, row, 'next_work_day', dayIn(1));
    // The id stays in the set after a success: an urgent task still has its priority as a reason
    // and would otherwise come straight back.
    if (answer.success) return;
    // Takes out this id alone; putting back the earlier set would also bring back tasks snoozed
    // while the request was running.
    setSnoozed((before) => new Set([...before].filter((other) => other !== id)));
    toastFailure(answer, 'Failed to snooze task');
  };
  return { snoozed, snooze };
}
