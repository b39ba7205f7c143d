import { useContext, useMemo, useState } from 'react';
import { EditClientModal } from '#components/clientEditor/EditClientModal.tsx';
import { useAllClients } from '#components/clients/useAllClients.ts';
import { monthName } from '#components/contracts/month/monthName.ts';
import { useShownMonth } from '#components/contracts/month/useShownMonth.ts';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { byName } from '#core/lib/byName.ts';
import { INACTIVE_CLIENT_STATUSES } from '#core/lib/clientStatuses.ts';
import type { Client } from '#core/records/client.ts';
import { upsert } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { toastWithStep } from '#ui/toasts/toasts.ts';
import { AddClientModal } from './add/AddClientModal.tsx';
import { InviteGuestModal } from './invite/InviteGuestModal.tsx';
import { clientColumns } from './list/clientColumns.tsx';
import { type ClientFilters, type ClientRow, clientRows, isListed } from './list/clientRows.ts';
import { ClientsSkeleton } from './list/ClientsSkeleton.tsx';
import { ClientsToolbar } from './list/ClientsToolbar.tsx';
import { NoClients } from './list/NoClients.tsx';
import { LostClient } from './LostClient.tsx';
import { useOpenedClient } from './useOpenedClient.ts';

/** Lines part clients, not their contracts. */
const TABLE =
  'tlm-card p-0! md:[&_td]:h-11.5 md:[&_td]:align-middle md:[&_td]:py-1 [&_tr:has(+tr):not(:has(+tr_[data-client]))]:border-b-0! [&_tr:has(+tr):not(:has(+tr_[data-client]))_td]:border-b-0';

/** Where owners look after their clients, and see what each contract was used for in a month. */
export default function ClientsPage() {
  const store = useContext(StoreContext)!;
  const current = useToday().slice(0, 7);
  const [month, setMonth] = useState(current);
  const { clients, failure, reload } = useAllClients();
  const { shown, failure: monthFailure, reload: reloadMonth } = useShownMonth(month, current, { keepsFormer: true });
  const [filters, setFilters] = useState<ClientFilters>({ search: '', includesInactive: false });
  const [isAdding, setIsAdding] = useState(false);
  const [host, setHost] = useState<Client>();
  const signalUntilLeft = useSignalUntilLeft();
  const { client, tab, open, close, lostPlace, forgetLost } = useOpenedClient(clients);

  const contracts = shown?.contracts;
  const countedOn = shown?.countedOn;
  const rows = useMemo(() => clients && clientRows(clients, contracts ?? [], filters), [clients, contracts, filters]);
  const isKnown = contracts !== undefined;
  const columns = useMemo(() => clientColumns({ isKnown, countedOn }, setHost), [isKnown, countedOn]);

  const tellIfHidden = (saved: Client) => {
    if (isListed(saved, filters)) return;
    toastWithStep(`${saved.name} is saved. This list doesn't show it now.`, 'Open', () => open(saved), {
      signal: signalUntilLeft(),
    });
  };
  const isOutdated = shown !== undefined && shown.month !== month;
  return (
    <main className="tlm-main">
      <h1 className="sr-only">Clients</h1>
      <ClientsToolbar
        filters={filters}
        onFilter={(changes) => setFilters((now) => ({ ...now, ...changes }))}
        month={month}
        current={current}
        onChooseMonth={setMonth}
        onAdd={() => setIsAdding(true)}
      />
      <div className="flex flex-col gap-3 pt-3">
        {failure !== undefined && (
          <ReportFailure
            what="your clients"
            failure={failure}
            shown={clients && 'those loaded before'}
            onRetry={reload}
          />
        )}
        {monthFailure !== undefined && clients && (
          <FailureNotice onRetry={reloadMonth}>
            The contracts of {monthName(month)} couldn&apos;t be loaded.
            {shown && ` You still see those of ${monthName(shown.month)}.`}
          </FailureNotice>
        )}
        {!rows && failure === undefined && <ClientsSkeleton />}
        {rows?.length === 0 && failure === undefined && <NoClients search={filters.search} />}
        {rows && rows.length > 0 && (
          <div
            aria-busy={isOutdated}
            className={`transition-opacity ${isOutdated && monthFailure === undefined ? 'opacity-60 delay-300' : ''}`}
          >
            <DataTable
              label="Clients"
              className={TABLE}
              columns={columns}
              rows={rows}
              lookOf={lookOf}
              onOpen={(row) => open(row.client)}
            />
          </div>
        )}
      </div>
      {client && (
        <EditClientModal
          key={client.id}
          client={client}
          tab={tab}
          onClose={close}
          onUpdated={(saved) => {
            close();
            tellIfHidden(saved);
          }}
        />
      )}
      <AddClientModal
        isOpen={isAdding}
        clients={clients}
        onClose={() => setIsAdding(false)}
        onCreated={(created) => {
          store.setItemFn('clients', (now) => upsert(now, created).toSorted(byName));
          setIsAdding(false);
          tellIfHidden(created);
        }}
      />
      <InviteGuestModal client={host} onClose={() => setHost(undefined)} />
      {lostPlace && <LostClient place={lostPlace} onClose={forgetLost} />}
    </main>
  );
}

const lookOf = ({ client }: ClientRow) => (INACTIVE_CLIENT_STATUSES.has(client.status) ? 'omitted' : undefined);
