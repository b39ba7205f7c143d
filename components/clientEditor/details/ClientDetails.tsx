import type { ReactNode } from 'react';
import type { Client } from '#core/records/client.ts';
import type { ClientForm } from '../clientForm.ts';
import { ClientFields } from './ClientFields.tsx';
import { ClientRates } from './ClientRates.tsx';
import { EmailWatcher } from './EmailWatcher.tsx';

interface ClientDetailsProps {
  readonly client: Client;
  /** The form as it was before anybody typed here. */
  readonly opened: ClientForm;
  readonly form: ClientForm;
  readonly change: (changes: Partial<ClientForm>) => void;
  readonly removed: readonly number[];
  readonly setRemoved: (removed: readonly number[]) => void;
  /** Offers the client a workspace of its own. */
  readonly invite: ReactNode;
}

/** Twenty fields stand in one window. Fingers keep theirs. */
const COMPACT =
  '[&_.input-label]:mb-1 [&_.input-label]:text-12 [&_.input-label]:leading-4 [&_.tlm-form-input:not(.input-sm)]:px-3 [&_.tlm-form-input:not(.input-sm)]:py-1.5 max-md:[&_.tlm-form-input:not(.input-sm)]:py-2.5 [&_.tlm-form-input]:text-13';

/** What goes on invoices at the left; mail, people and the client's own workspace at the right. */
export function ClientDetails({ client, opened, form, change, removed, setRemoved, invite }: ClientDetailsProps) {
  return (
    <div className={`@container min-h-full ${COMPACT}`}>
      <div className="grid min-h-full grid-cols-1 @min-[900px]:grid-cols-[minmax(0,1fr)_380px]">
        <ClientFields client={client} form={form} onChange={change} />
        <div className="border-line px-6 py-5 *:not-last:mb-5 *:not-last:border-b *:not-last:border-line *:not-last:pb-5 max-md:px-4 @max-[900px]:border-t @min-[900px]:border-l">
          <EmailWatcher opened={opened} form={form} onChange={change} />
          <ClientRates client={client} removed={removed} onChange={setRemoved} />
          {invite}
        </div>
      </div>
    </div>
  );
}
