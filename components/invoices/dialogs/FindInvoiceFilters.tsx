/*
 * Draws the filters of an invoice search: text, client, project and statuses. It holds none of
 * their values itself: they come in as search, and each control reports just the fields it
 * changes, which the owner has to merge into the rest. The projects on offer depend on the chosen
 * client, so choosing or clearing a client also clears the project.
 */
import { X } from 'lucide-react';
import { useId, useMemo } from 'react';
import { ClientPicker } from '#components/clients/ClientPicker.tsx';
import { useKnownClients } from '#components/clients/useKnownClients.ts';
import { byName } from '#core/lib/byName.ts';
import { ALL_INVOICE_STATUSES, INVOICE_STATUSES } from '#core/lib/payments.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { FilterCheckbox } from '#ui/forms/FilterCheckbox.tsx';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { SearchField } from '#ui/forms/SearchField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { ALL_OPEN, type InvoiceSearch } from './invoiceSearch.ts';

interface FindInvoiceFiltersProps {
  readonly search: InvoiceSearch;
  /**
   * Gets the changed fields alone; those left out are meant to stay as they are.
   */
  readonly onChange: (changes: Partial<InvoiceSearch>) => void;
}

const LINK = 'tlm-target font-medium text-primary-ink hover:underline';

/** What invoices are searched by. */
export function FindInvoiceFilters({ search, onChange }: FindInvoiceFiltersProps) {
  // Keeps the ids of the fields unique on the page, so that the labels find their own inputs.
  const id = useId();
  const { client, statuses } = search;
  const known = useKnownClients().clients;
  // Clients without a name are left out, as there would be nothing to read in the list. toSorted
  // makes a copy, so the shared list keeps its order.
  const clients = useMemo(() => known.filter(({ name }) => name).toSorted(byName), [known]);
  // Without a client, all projects that have a name are offered; with one, just that client's. A
  // project kept from another client would still filter the search though the list no longer
  // offers it, which is why both client handlers reset projectId.
  const projects = useSelect('projects', (all) =>
    all.filter(({ name, client_id }) => name && (!client || client_id === client.id)).toSorted(byName),
  );
  // Reports the whole new list, never the one status. With open and sent on, ticking paid gives
  // open, sent, paid; unticking sent then gives open, paid. The list in search is not altered, so
  // a comparison by identity sees the change.
  const toggle = (status: InvoiceStatus, isOn: boolean) =>
    onChange({ statuses: isOn ? [...statuses, status] : statuses.filter((other) => other !== status) });

  // "All" ticks each status there is. "Reset" goes back to the statuses that a search starts with
  // and leaves text, client and project as they are.
  return (
    <>
      <div>
        <InputLabel value="Search" />
        <SearchField
          label="Search"
          placeholder="Invoice #, client name, or project name"
          text={search.text}
          onChange={(text) => onChange({ text })}
          isFocused
        />
      </div>
      <div className="grid grid-cols-2 gap-3 max-sm:grid-cols-1">
        <div>
          <InputLabel value="Client" />
          <div className="flex items-center gap-1">
            <ClientPicker
              className="w-full"
              clients={clients}
              selectedClientId={client?.id}
              onSelect={(chosen) => onChange({ client: chosen, projectId: '' })}
              placeholder="All clients"
            />
            {client && (
              <HoverTooltip text="Show all clients">
                <button
                  type="button"
                  className="tlm-btn btn-ghost btn-icon btn-sm"
                  aria-label="Clear client filter"
                  onClick={() => onChange({ client: undefined, projectId: '' })}
                >
                  <X className="tlm-i" />
                </button>
              </HoverTooltip>
            )}
          </div>
        </div>
        <div>
          <InputLabel htmlFor={`${id}-project`} value="Project" />
          <SelectInput
            id={`${id}-project`}
            size="sm"
            className="w-full"
            value={search.projectId}
            onChange={({ target }) => onChange({ projectId: target.value })}
          >
            <option value="">All projects</option>
            {projects.map((project) => (
              <option key={project.id} value={project.id}>
                {project.name}
              </option>
            ))}
          </SelectInput>
        </div>
      </div>
      <div role="group" aria-label="Status" className="flex flex-wrap items-center gap-x-4 gap-y-2">
        <span className="input-label m-0">Status</span>
        {ALL_INVOICE_STATUSES.map((status) => (
          <FilterCheckbox
            key={status}
            id={`${id}-${status}`}
            label={INVOICE_STATUSES[status]}
            isChecked={statuses.includes(status)}
            onChange={(isOn) => toggle(status, isOn)}
          />
        ))}
        <button type="button" className={LINK} onClick={() => onChange({ statuses: ALL_INVOICE_STATUSES })}>
          All
        </button>
        <button type="button" className={LINK} onClick={() => onChange({ statuses: ALL_OPEN.statuses })}>
          Reset
        </button>
      </div>
    </>
  );
}
