/*
 * Renders a dropdown button that reads the chosen client, and in its panel a searchable list to
 * choose another from. The chosen id comes from the caller and goes back through `onChange`; the
 * search text is state of the panel alone. The button hands its other props on to the panel
 * unread, together with the `close` that it gets from the dropdown.
 */
import { ChevronDown } from 'lucide-react';
import { useMemo, useState } from 'react';
import { ClientMark } from '#components/clients/ClientMark.tsx';
import { findClients } from '#components/clients/findClients.ts';
import { useClient } from '#components/clients/useClient.ts';
import type { Client } from '#core/records/client.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { SearchPicker } from '#ui/lists/SearchPicker.tsx';
import { DropdownButton } from '#ui/overlay/DropdownButton.tsx';

interface ClientFilterProps {
  /** Its id; empty for all. */
  readonly client: Client['id'];
  /**
   * Gets the empty string when "All Clients" is picked.
   */
  readonly onChange: (client: Client['id']) => void;
  /**
   * The switch in the panel shows the reverse: "Show Inactive" is on while this is false.
   */
  readonly onlyActive: boolean;
  readonly onOnlyActive: (onlyActive: boolean) => void;
}

/** Lists the invoices of one client alone. */
export function ClientFilter({ client, ...choices }: ClientFilterProps) {
  // Nothing is found for the empty id, nor for one that the store lacks; `client` itself tells the
  // two apart below.
  const chosen = useClient(client);
  // Links and steps back may name one that is deleted, or of another company: it hides invoices all the same.
  const name = chosen?.name ?? (client ? 'One client' : undefined);
  return (
    <DropdownButton
      aria-label={`Client: ${name ?? 'all'}`}
      className={`tlm-form-input input-sm flex w-45 items-center gap-2 pr-3 text-left ${name ? 'is-filtering' : ''}`}
      panelLabel="Clients"
      panelClassName="tlm-menu w-85"
      isSticky
      panel={(close) => <ClientChoice client={client} {...choices} onClose={close} />}
    >
      {chosen?.color && <ClientMark color={chosen.color} />}
      <span className={`flex-1 truncate ${name ? '' : 'font-normal text-ink-3'}`}>{name ?? 'Select Client'}</span>
      <ChevronDown className="tlm-i tlm-i-12 text-field" />
    </DropdownButton>
  );
}

interface ClientChoiceProps extends ClientFilterProps {
  readonly onClose: () => void;
}

function ClientChoice({ client, onChange, onlyActive, onOnlyActive, onClose }: ClientChoiceProps) {
  // The selector returns the store's own array, so the memo below holds until that array, the
  // query or the switch changes.
  const clients = useSelect('clients', (all) => all);
  const [query, setQuery] = useState('');
  const groups = useMemo(
    () => [{ key: 'clients', options: findClients(clients, query, onlyActive) }],
    [clients, query, onlyActive],
  );
  // A client and "All Clients" both end here, the latter with the empty id.
  const pick = (id: Client['id']) => {
    onClose();
    onChange(id);
  };
  return (
    <SearchPicker
      label="Clients"
      placeholder="Search Client"
      query={query}
      onQuery={setQuery}
      groups={groups}
      emptyText="No clients found"
      isChosen={({ id }) => id === client}
      onPick={({ id }) => pick(id)}
      none={{ label: 'All Clients', isChosen: client === '', onPick: () => pick('') }}
      tools={
        <ToggleSwitch
          text="Show Inactive"
          className="px-1 whitespace-nowrap [&>span]:text-12"
          isChecked={!onlyActive}
          onToggle={() => onOnlyActive(!onlyActive)}
        />
      }
      onClose={onClose}
      height={300}
    >
      {({ name, color }) => (
        <>
          {color ? <ClientMark color={color} /> : <i className="size-3 flex-none" />}
          <span className="truncate">{name}</span>
        </>
      )}
    </SearchPicker>
  );
}
