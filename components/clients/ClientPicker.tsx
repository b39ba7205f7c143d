import { ChevronDown } from 'lucide-react';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import type { LoadState } from '#ui/loading/useRequest.ts';
import { DropdownButton } from '#ui/overlay/DropdownButton.tsx';
import { ClientMark } from './ClientMark.tsx';
import { ClientMenu, type PickerClient } from './ClientMenu.tsx';

interface ClientPickerProps<C extends PickerClient> {
  readonly clients?: readonly C[];
  /** The request for them, while there are none. */
  readonly request?: Pick<LoadState<unknown>, 'isLoading' | 'failure' | 'reload'> | undefined;
  /** The client's own id: many clients have no company. */
  readonly selectedClientId?: Id | null;
  readonly onSelect: (client: C) => void;
  /** Given the typed name; without it no client can be created here. */
  readonly onCreate?: (name: string) => void;
  /** While a client is being created. */
  readonly isLoading?: boolean;
  readonly placeholder?: string;
  readonly hasError?: boolean;
  readonly className?: string;
  /** Offers only clients for whom work goes on. */
  readonly filterActive?: boolean;
  /** A typed name finds the others, too: they may still owe something. */
  readonly findsAll?: boolean;
}

const NONE: readonly never[] = [];

/** The field with which forms choose a client, or create one from a typed name. */
export function ClientPicker<C extends PickerClient>({
  clients = NONE,
  request,
  selectedClientId,
  onSelect,
  onCreate,
  isLoading = false,
  placeholder = 'Select Client',
  hasError = false,
  className = '',
  filterActive = true,
  findsAll = false,
}: ClientPickerProps<C>) {
  const selected = clients.find(({ id }) => sameId(id, selectedClientId));

  return (
    <DropdownButton
      aria-label="Client"
      aria-invalid={hasError}
      aria-busy={isLoading}
      className={`tlm-form-input input-sm flex min-w-50 items-center gap-2 pr-3 text-left ${hasError ? 'ring-1 ring-danger-ink' : ''} ${className}`}
      panelLabel="Clients"
      panelClassName="tlm-menu w-[250px]"
      panel={(close) => (
        <ClientMenu
          clients={clients}
          request={request}
          selected={selected}
          onlyCurrent={filterActive}
          findsAll={findsAll}
          onSelect={(client) => {
            close();
            onSelect(client);
          }}
          onCreate={
            onCreate &&
            ((name) => {
              close();
              onCreate(name);
            })
          }
          isCreating={isLoading}
        />
      )}
    >
      {selected ? (
        <ClientMark color={selected.color} />
      ) : (
        <i className="size-3 flex-none rounded-[3px] border border-dashed border-field" />
      )}
      <span className={`flex-1 truncate ${selected ? '' : 'text-ink-3'}`}>{selected?.name ?? placeholder}</span>
      {isLoading ? <Spinner size="md" /> : <ChevronDown className="tlm-i tlm-i-12 text-field" />}
    </DropdownButton>
  );
}
