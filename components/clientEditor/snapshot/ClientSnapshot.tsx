import { CalendarX, ListChecks, MessageSquare, ReceiptText, Wallet } from 'lucide-react';
import type { Client } from '#core/records/client.ts';
import { getClientSnapshot } from '#core/services/clients.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { Money } from '../../presentation/Money.tsx';
import { SnapshotStat } from './SnapshotStat.tsx';
import { snapshotTexts } from './snapshotTexts.ts';

/** How a client stands today: open work, and what it owes. */
export function ClientSnapshot({ clientId }: { readonly clientId: Client['id'] }) {
  const request = useRequest(clientId, (signal) => getClientSnapshot(clientId, signal));
  const loading = (
    <p className="flex h-24 items-center justify-center gap-2 text-ink-3">
      <Spinner />
      Loading snapshot…
    </p>
  );
  return (
    <Loaded request={request} skeleton={loading} failureText={request.failure || 'Could not load snapshot'}>
      {({ snapshot }) => {
        const texts = snapshotTexts(snapshot);
        const { past_due_amount: pastDue, unpaid_amount: unpaid } = snapshot;
        return (
          <>
            <p className="text-ink-3">
              At-a-glance status for this client. Figures are for your company only and visible to admins.
            </p>
            <dl className="mt-5 grid grid-cols-2 gap-y-5 md:grid-cols-5 md:*:not-first:border-l md:*:not-first:pl-5 max-md:*:even:border-l max-md:*:even:pl-4">
              <SnapshotStat
                Icon={ListChecks}
                label="Active tasks"
                value={snapshot.active_tasks}
                hint="Open (non-terminal) tasks across this client's projects"
              />
              <SnapshotStat
                Icon={CalendarX}
                label="Overdue tasks"
                value={snapshot.overdue_tasks}
                tone={snapshot.overdue_tasks > 0 && 'danger'}
                hint="Active tasks past their due date"
              />
              <SnapshotStat
                Icon={ReceiptText}
                label="Past due"
                value={<Money amount={pastDue ?? 0} kind="clientRate" format="whole" />}
                note={texts.pastDue}
                tone={Number(pastDue) > 0 && 'danger'}
                hint="Owed on sent invoices past their due date"
              />
              <SnapshotStat
                Icon={Wallet}
                label="Unpaid"
                value={<Money amount={unpaid ?? 0} kind="clientRate" format="whole" />}
                note={texts.unpaid}
                tone={Number(unpaid) > 0 && 'warn'}
                hint="All sent (unpaid) invoices billed to this client"
              />
              <SnapshotStat
                Icon={MessageSquare}
                label="Last activity"
                value={texts.lastActivity}
                hint="Most recent chat message on this client's tasks"
              />
            </dl>
          </>
        );
      }}
    </Loaded>
  );
}
