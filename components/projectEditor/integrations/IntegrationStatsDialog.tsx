/*
 * Shows the request figures of one integration in a dialog that has nothing to save. The
 * statistics are requested under the integration's id, and the body is drawn once they have come.
 * The success rate is the share of created tasks among all requests, in whole percent: 7 of 9
 * gives 78%, and no requests at all give 0% instead of a division by zero.
 */
import { now, readInstant } from '#core/lib/time.ts';
import { getIntegrationStats } from '#core/services/integrations.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import type { IntegrationDialogProps } from './IntegrationMenu.tsx';

export function IntegrationStatsDialog({ integration, onClose }: Omit<IntegrationDialogProps, 'onChange'>) {
  const { id, name, last_request_at } = integration;
  const request = useRequest(String(id), () => getIntegrationStats(id));
  // Taken from the integration handed in, not from the loaded statistics. If no instant can be
  // read, this is undefined and the line is left out below.
  const lastActivity = readInstant(last_request_at)?.from(now());
  return (
    <FormDialog
      title={`Integration Stats: ${name}`}
      className="w-[500px]"
      isChanged={false}
      cancelLabel="Close"
      onClose={onClose}
    >
      <Loaded request={request} skeleton={<Spinner size="lg" />} failureText="Failed to load statistics">
        {({ stats: { total_requests, successful_tasks, failed_requests } }) => (
          <>
            <dl className="grid grid-cols-3 divide-x divide-line text-center">
              <Figure value={total_requests} term="Total Requests" />
              <Figure value={successful_tasks} term="Tasks Created" look="text-success-ink" />
              <Figure value={failed_requests} term="Failed Requests" look="text-danger-ink" />
            </dl>
            <div>
              <p>Success Rate: {total_requests ? Math.round((successful_tasks / total_requests) * 100) : 0}%</p>
              {lastActivity && <p>Last Activity: {lastActivity}</p>}
              <p className="mt-2 text-12 text-ink-3">Statistics for the last 30 days</p>
            </div>
          </>
        )}
      </Loaded>
    </FormDialog>
  );
}

interface FigureProps {
  readonly value: number;
  readonly term: string;
  readonly look?: string;
}

/**
 * The column is reversed, so the value stands above its term while the markup keeps dt before dd.
 */
function Figure({ value, term, look = '' }: FigureProps) {
  return (
    <div className="flex flex-col-reverse justify-end px-2">
      <dt className="text-12 text-ink-3">{term}</dt>
      <dd className={`tlm-num text-28 font-semibold ${look}`}>{value}</dd>
    </div>
  );
}
