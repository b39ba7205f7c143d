/*
 * Puts one log entry on a single line: result, action, age, and a link to the task or the error
 * text where there is one. Long titles and errors are cut off, with the full text in the tooltip.
 */
import { Check, X } from 'lucide-react';
import { now, readInstant } from '#core/lib/time.ts';
import type { IntegrationLogEntry } from '#core/records/integration.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

/** What came of a request, in one line. */
export function IntegrationLogLine({ entry }: { readonly entry: IntegrationLogEntry }) {
  const { openView } = useAppContext();
  const { status, action, created_at, error_message, response_data } = entry;
  const isSuccess = status === 'success';
  // The link needs both a successful status and a task id; for a failed request this is false even
  // if the response names a task.
  const taskId = isSuccess && response_data?.task_id;
  // May be missing, in which case the button just says "Open task"; with a title of "Call back" it
  // says "Open task: Call back".
  const title = response_data?.task_title;
  const Mark = isSuccess ? Check : X;
  return (
    <li className="flex min-h-6 items-center gap-2 whitespace-nowrap">
      <span title={status} className={isSuccess ? 'text-success-ink' : 'text-danger-ink'}>
        <Mark className="tlm-i tlm-i-14" role="img" aria-label={status} />
      </span>
      <span>{action.replaceAll('_', ' ')}</span>
      <span className="text-ink-3">{readInstant(created_at)?.from(now())}</span>
      {taskId && (
        <button
          type="button"
          className="tlm-target min-w-0 truncate text-primary-ink hover:underline"
          title={title || 'Open created task'}
          onClick={() => openView('task', taskId, 'standalone')}
        >
          Open task{title && `: ${title}`}
        </button>
      )}
      {error_message && (
        <span className="min-w-0 truncate text-danger-ink" title={error_message}>
          {error_message}
        </span>
      )}
    </li>
  );
}
