import type { Client } from '#core/records/client.ts';
import type { ClientForm } from '../clientForm.ts';
import { ClientWorkspaceInvite } from '../ClientWorkspaceInvite.tsx';
import type { useRemovedPeople } from '../useRemovedPeople.ts';
import { ClientFields } from './ClientFields.tsx';
import { ClientRates } from './ClientRates.tsx';
import { EmailWatcher } from './EmailWatcher.tsx';

interface ClientDetailsProps {
  readonly client: Client;
  /** The form as it was before anybody typed here. */
  readonly opened: ClientForm;
  readonly form: ClientForm;
  readonly change: (changes: Partial<ClientForm>) => void;
  readonly people: ReturnType<typeof useRemovedPeople>;
}

/** What goes on invoices at the left; mail, people and the client's own workspace at the right. */
export function ClientDetails({ client, opened, form, change, people }: ClientDetailsProps) {
  return (
    <div className="grid min-h-full lg:grid-cols-[minmax(0,1fr)_380px]">
      <ClientFields client={client} form={form} onChange={change} />
      <div className="border-line px-6 py-5 *:mb-5 *:border-b *:border-line *:pb-5 *:last:mb-0 *:last:border-0 *:last:pb-0 max-lg:border-t max-md:px-4 lg:border-l">
        <EmailWatcher opened={opened} form={form} onChange={change} />
        <ClientRates client={client} people={people} />
        <ClientWorkspaceInvite client={client} />
      </div>
    </div>
  );
}
