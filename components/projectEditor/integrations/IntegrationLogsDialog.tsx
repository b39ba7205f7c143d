/*
 * Loads the logs of one integration and lists them in a dialog that has nothing to save. Loaded
 * covers waiting and failure, so the list itself deals only with an answer that arrived. Each
 * entry shows its exact time and, folded away, the request data.
 */
import { Check, X } from 'lucide-react';
import { readInstant } from '#core/lib/time.ts';
import type { IntegrationLogEntry } from '#core/records/integration.ts';
import { getIntegrationLogs } from '#core/services/integrations.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import type { IntegrationDialogProps } from './IntegrationMenu.tsx';

/** All requests that came in, with what they carried. */
export function IntegrationLogsDialog({
  integration: { id, name },
  onClose,
}: Omit<IntegrationDialogProps, 'onChange'>) {
  // The integration's id, turned into text, identifies the request. An answer whose logs are
  // missing or empty ends in "No logs found" rather than in an error.
  const request = useRequest(String(id), () => getIntegrationLogs(id));
  return (
    <FormDialog
      title={`Integration Logs: ${name}`}
      className="w-[720px]"
      isChanged={false}
      cancelLabel="Close"
      onClose={onClose}
    >
      <Loaded request={request} skeleton={<Spinner size="lg" />} failureText="Failed to load logs">
        {({ logs }) =>
          logs?.data?.length ? (
            <ul className="grid gap-1 *:min-w-0">
              {logs.data.map((entry) => (
                <Entry key={entry.id} entry={entry} />
              ))}
            </ul>
          ) : (
            <p className="text-ink-3">No logs found</p>
          )
        }
      </Loaded>
    </FormDialog>
  );
}

/**
 * Wraps long text instead of cutting it, since this is the place to read an error or a payload in
 * full. The created task is only named here, not linked, and its line depends on the task id
 * alone, not on the status.
 */
function Entry({ entry }: { readonly entry: IntegrationLogEntry }) {
  const { status, action, created_at, error_message, request_data, response_data } = entry;
  // Any status other than "success" gets the cross and the danger colours, while the mark's label
  // still gives the status as stored.
  const isSuccess = status === 'success';
  // Needs its capital letter, because JSX would take a lowercase name for an HTML element.
  const Mark = isSuccess ? Check : X;
  // Underscores become spaces here and the first letter is raised below: "task_created" turns into
  // "Task created". An empty action stays empty.
  const words = action.replaceAll('_', ' ');
  return (
    <li className={`rounded-control px-3 py-2 wrap-anywhere ${isSuccess ? 'bg-success-tint' : 'bg-danger-tint'}`}>
      <div className={`flex items-center gap-2 font-medium ${isSuccess ? 'text-success-ink' : 'text-danger-ink'}`}>
        <Mark className="tlm-i tlm-i-14 flex-none" role="img" aria-label={status} />
        <span className="min-w-0 flex-1">{words.charAt(0).toUpperCase() + words.slice(1)}</span>
        <time className="flex-none text-12 font-normal text-ink-2">
          {readInstant(created_at)?.format('MMM D, YYYY h:mm A')}
        </time>
      </div>
      {error_message && <p>{error_message}</p>}
      {response_data?.task_id && <p>Created task: {response_data.task_title}</p>}
      {request_data && (
        <details className="text-12 text-ink-2">
          <summary className="cursor-pointer">What was sent</summary>
          <pre className="font-mono whitespace-pre-wrap">{request_data}</pre>
        </details>
      )}
    </li>
  );
}
