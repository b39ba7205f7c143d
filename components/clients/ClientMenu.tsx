import { Plus } from 'lucide-react';
import { useId, useMemo, useRef, useState, type KeyboardEvent } from 'react';
import type { Client } from '#core/records/client.ts';
import { useHighlight } from '#ui/forms/useHighlight.ts';
import { OptionList } from '#ui/lists/OptionList.tsx';
import { OptionSearch } from '#ui/lists/OptionSearch.tsx';
import { isComposing } from '#ui/overlay/useEscape.ts';
import { ClientMark } from './ClientMark.tsx';
import { findClients, newClientName } from './findClients.ts';

/** What the picker reads of a client. */
export type PickerClient = Pick<Client, 'id' | 'client_company_id' | 'name' | 'color' | 'status'>;

interface ClientMenuProps<C extends PickerClient> {
  readonly clients: readonly C[];
  readonly selected: C | undefined;
  readonly onlyCurrent: boolean;
  readonly onSelect: (client: C) => void;
  readonly onCreate: ((name: string) => void) | undefined;
  readonly isCreating: boolean;
}

const HEIGHT = 250;
const CREATE_HEIGHT = 44; // on touch screens

/** The search for a client. Enter in it creates one; the arrow down leads into the list, where Enter picks. */
export function ClientMenu<C extends PickerClient>({
  clients,
  selected,
  onlyCurrent,
  onSelect,
  onCreate,
  isCreating,
}: ClientMenuProps<C>) {
  const listId = useId();
  const search = useRef<HTMLInputElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const [query, setQuery] = useState('');
  const listed = useMemo(() => findClients(clients, query, onlyCurrent), [clients, query, onlyCurrent]);
  const groups = useMemo(() => [{ key: 'clients', options: listed }], [listed]);
  const { highlighted, setHighlighted, onKeyDown } = useHighlight(listed.length, (at) => onSelect(listed[at]!));
  const newName = onCreate ? newClientName(query, listed) : '';
  const create = () => newName && !isCreating && onCreate?.(newName);

  const onSearchKey = (event: KeyboardEvent) => {
    if (isComposing(event.nativeEvent) || (event.key !== 'Enter' && event.key !== 'ArrowDown')) return;
    event.preventDefault();
    if (event.key === 'Enter') create();
    else if (listed.length > 0) list.current?.focus();
  };
  const onListKey = (event: KeyboardEvent) => {
    const isTyping = /^(\S|Backspace)$/.test(event.key);
    if (isTyping || (event.key === 'ArrowUp' && highlighted === 0)) search.current?.focus();
    else onKeyDown(event);
  };

  return (
    <>
      <div className="tlm-menu-head">
        <OptionSearch
          ref={search}
          placeholder="Search clients..."
          value={query}
          onChange={(text) => {
            setQuery(text);
            setHighlighted(0);
          }}
          onKeyDown={onSearchKey}
          listId={listId}
          focusAfterMs={100}
        />
      </div>
      <OptionList
        ref={list}
        id={listId}
        label="Clients"
        groups={groups}
        emptyText={newName ? undefined : 'No clients found'}
        isChosen={(client) => client === selected}
        onPick={onSelect}
        highlighted={highlighted}
        tabIndex={0}
        onKeyDown={onListKey}
        height={newName ? HEIGHT - CREATE_HEIGHT : HEIGHT}
      >
        {({ name, color }) => (
          <>
            <ClientMark color={color} isRound />
            <span className="truncate">{name}</span>
          </>
        )}
      </OptionList>
      {newName && (
        <button type="button" className="tlm-menu-item text-primary-ink" disabled={isCreating} onClick={create}>
          <Plus className="tlm-i tlm-i-12 text-primary-ink" />
          <span className="truncate">{isCreating ? 'Creating...' : `Create "${newName}"`}</span>
        </button>
      )}
    </>
  );
}
