/*
 * Offers the clients of a report as the rows of a ChoiceColumn and turns what is done there into
 * partial changes of the filters. It keeps no state of its own: the choice, the exclusion and the
 * active switch come in with filters and go out through onChange, one field at a time.
 */
import { useMemo } from 'react';
import { ACTIVE_CLIENT_STATUSES } from '#core/lib/clientStatuses.ts';
import type { Client } from '#core/records/client.ts';
import { ClientMark } from '../../clients/ClientMark.tsx';
import { ChoiceColumn } from './ChoiceColumn.tsx';
import type { TimeFilters } from './reportFilters.ts';

type ClientFilters = Pick<TimeFilters, 'selectedClients' | 'notClient' | 'isActiveClient'>;

interface ClientColumnProps {
  readonly clients: readonly Pick<Client, 'id' | 'name' | 'color' | 'status'>[];
  readonly filters: ClientFilters;
  readonly onChange: (changes: Partial<ClientFilters>) => void;
  readonly height?: number;
}

/** The clients of a report to choose from. */
export function ClientColumn({ clients, filters, onChange, height }: ClientColumnProps) {
  const { selectedClients, notClient, isActiveClient } = filters;
  // ChoiceColumn derives its rows and ids from the identity of groups, so this must stay the same
  // while clients and the switch do. The switch merely hides rows: a chosen client that is no
  // longer listed stays in selectedClients.
  const groups = useMemo(() => {
    const options = clients.filter(({ status }) => !isActiveClient || ACTIVE_CLIENT_STATUSES.has(status));
    return [{ key: 'clients', options }];
  }, [clients, isActiveClient]);
  return (
    <ChoiceColumn
      kind="client"
      title="Clients"
      groups={groups}
      chosen={selectedClients}
      onChoose={(ids) => onChange({ selectedClients: ids })}
      isExcluding={notClient}
      onExclude={(isExcluding) => onChange({ notClient: isExcluding })}
      isActiveOnly={isActiveClient}
      height={height}
      onActiveOnly={(isActive) => onChange({ isActiveClient: isActive })}
    >
      {({ name, color }) => (
        <>
          <ClientMark color={color} />
          <span className="truncate">{name}</span>
        </>
      )}
    </ChoiceColumn>
  );
}
