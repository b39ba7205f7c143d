/*
 * Shows the tasks of a recurring series as a list that folds out under a button with the number of
 * completed ones. The history is requested on rendering and not on opening, because that number
 * and whether there is a button at all depend on it. A click on an entry hands its id to the
 * caller.
 */
import { ChevronRight } from 'lucide-react';
import { useId, useState } from 'react';
import { readDay, readInstant } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import { getTaskRecurrenceHistory, type TaskOccurrence } from '#core/services/taskRecurrence.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

interface RecurrenceHistoryProps {
  readonly taskId: Task['id'];
  readonly groupId: Task['recurrence_group_id'];
  readonly onOpenTask: (id: Task['id']) => void;
}

/** The earlier and the present tasks of a series. */
export function RecurrenceHistory({ taskId, groupId, onOpenTask }: RecurrenceHistoryProps) {
  const listId = useId();
  const [isOpen, setIsOpen] = useState(false);
  // The key holds both ids, so it changes with the task and with its group; without a group there
  // is none.
  const request = useRequest(groupId ? `${taskId} ${groupId}` : undefined, () => getTaskRecurrenceHistory(taskId));
  const history = request.data?.history ?? [];
  if (groupId && request.isLoading) return <div className="h-4" />; // nothing below moves when it comes
  if (history.length === 0) return null;
  return (
    <div className="text-12">
      <button
        type="button"
        className="inline-flex items-center gap-1 text-primary-ink hover:underline"
        aria-expanded={isOpen}
        aria-controls={listId}
        onClick={() => setIsOpen(!isOpen)}
      >
        <ChevronRight className={`tlm-i tlm-i-14 transition-transform ${isOpen ? 'rotate-90' : ''}`} />
        History ({history.filter(({ status }) => status === 'completed').length} completions)
      </button>
      {isOpen && (
        <ul id={listId} className="mt-1">
          {history.map((occurrence) => (
            <li key={occurrence.id}>
              <button
                type="button"
                className="min-h-6 w-full rounded-chip px-1 text-left hover:bg-fill"
                onClick={() => onOpenTask(occurrence.id)}
              >
                {markOf(occurrence)} {dayOf(occurrence)} —{' '}
                {occurrence.recurrence_active ? 'current' : occurrence.status || 'unknown'}
              </button>
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}

/**
 * Being active goes before the status: a completed task that is still active gets the dot, though
 * the button counts it as completed.
 */
function markOf({ recurrence_active, status }: TaskOccurrence): string {
  if (recurrence_active) return '●';
  return status === 'completed' ? '✓' : '○';
}

/**
 * The first date that can be read wins: without a change of status, a due date of 2024-03-05 gives
 * "Mar 5, 2024". With none of the three the entry has no date.
 */
function dayOf({ changed_status_at, due_date, created_at }: TaskOccurrence): string | undefined {
  return (readInstant(changed_status_at) ?? readDay(due_date) ?? readInstant(created_at))?.format('MMM D, YYYY');
}
