import { useContext } from 'react';
import type { Client } from '#core/records/client.ts';
import { isOwner } from '#core/session/role.ts';
import { StoreContext, useAppContext } from '#core/store/useAppContext.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { nameOfRated } from '../../people/rates/rateKinds.ts';
import { RatesTable } from '../../people/rates/RatesTable.tsx';
import { setClientRate } from '../setClientRate.ts';

interface ClientRatesProps {
  readonly client: Client;
  /** Ids of the people who are taken off the client with the next save. Until then each can be put back. */
  readonly removed: readonly number[];
  readonly onChange: (removed: readonly number[]) => void;
}

/** What colleagues cost for this client. */
export function ClientRates({ client, removed, onChange }: ClientRatesProps) {
  const store = useContext(StoreContext)!;
  const { userData } = useAppContext().state;
  if (!isOwner(userData)) return null;
  const ours = client.users.filter(
    ({ status, company_id: company }) => status === 'active' && company === userData?.companyUser.company_id,
  );
  const staying = ours.filter(({ id }) => !removed.includes(id));
  return (
    <section>
      <h3 className="mb-2 text-14 font-semibold">Client User Rates (Admin Only)</h3>
      {staying.length > 0 && (
        <RatesTable
          kind="clientRate"
          people={staying}
          onRate={(linkId, rate) => setClientRate(store, client, linkId, rate)}
          onRemove={({ id }) => onChange([...removed, id])}
          className="table-fixed [&_:is(td,th)]:px-1 [&_th:nth-child(2)]:w-23 [&_th:nth-child(3)]:w-19"
        />
      )}
      {ours.length === 0 && <p className="text-ink-3">No client users found</p>}
      <div role="status">
        {ours
          .filter(({ id }) => removed.includes(id))
          .map((person) => (
            <p key={person.id} className="flex items-center gap-2 pt-2 text-12 text-ink-2">
              <span className="min-w-0 flex-1">{nameOfRated(person)} will be removed with “Update”.</span>
              <button
                ref={passFocusOn}
                type="button"
                className="tlm-btn btn-ghost btn-sm text-primary-ink"
                aria-label={rowLabel('Undo', nameOfRated(person))}
                onClick={() => onChange(removed.filter((id) => id !== person.id))}
              >
                Undo
              </button>
            </p>
          ))}
      </div>
    </section>
  );
}
