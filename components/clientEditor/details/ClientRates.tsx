import { useContext } from 'react';
import type { Client } from '#core/records/client.ts';
import { isOwner } from '#core/session/role.ts';
import { StoreContext, useAppContext } from '#core/store/useAppContext.ts';
import { RatesTable } from '../../people/rates/RatesTable.tsx';
import { setClientRate } from '../setClientRate.ts';
import type { useRemovedPeople } from '../useRemovedPeople.ts';

interface ClientRatesProps {
  readonly client: Client;
  readonly people: ReturnType<typeof useRemovedPeople>;
}

/** What colleagues cost for this client. */
export function ClientRates({ client, people }: ClientRatesProps) {
  const store = useContext(StoreContext)!;
  const { userData } = useAppContext().state;
  if (!isOwner(userData)) return null;
  const ours = client.users.filter(
    ({ id, status, company_id: company }) =>
      status === 'active' && company === userData?.companyUser.company_id && !people.removed.includes(id),
  );
  return (
    <section>
      <h3 className="mb-2 text-14 font-semibold">Client User Rates (Admin Only)</h3>
      {ours.length > 0 ? (
        <RatesTable
          kind="clientRate"
          people={ours}
          onRate={(linkId, rate) => setClientRate(store, client, linkId, rate)}
          onRemove={({ id, name, fullname }) => people.remove(id, fullname || name || `User ${id}`)}
          className="table-fixed [&_:is(td,th)]:px-1 [&_th:nth-child(2)]:w-23 [&_th:nth-child(3)]:w-19"
        />
      ) : (
        <p className="text-ink-3">No client users found</p>
      )}
    </section>
  );
}
