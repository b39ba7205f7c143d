import { useContext } from 'react';
import { explained } from '#core/api/explained.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Client } from '#core/records/client.ts';
import { loadAllClients, updateClient } from '#core/services/clients.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FormTabs } from '#ui/dialogs/FormTabs.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useCorrection } from '#ui/forms/useCorrection.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useGuardedSteps } from '#ui/hooks/useGuardedSteps.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { ClientMark } from '../clients/ClientMark.tsx';
import { type ClientForm, clientParts, toClientChanges, toClientForm } from './clientForm.ts';
import { ClientDetails } from './details/ClientDetails.tsx';
import { useRemovedPeople } from './useRemovedPeople.ts';

export type ClientTab = 'snapshot' | 'details' | 'projects' | 'contracts';

interface EditClientModalProps {
  /** From `useAllClients`: with its people and the senders that are watched. */
  readonly client: Client;
  /** The one that it opens on; its details without. */
  readonly tab?: ClientTab | undefined;
  /** Called as well once all is saved, unless a contract is still being written. */
  readonly onClose: () => void;
  /** Called once the server has the client's new details, which the store has by then. */
  readonly onUpdated: (client: Client) => void;
}

const TITLE = 'Edit Client';
const TITLES: Readonly<Record<ClientTab, string>> = {
  snapshot: 'Snapshot',
  details: 'Details',
  projects: 'Projects',
  contracts: 'Contracts',
};

/** All that the company keeps about a client. */
export function EditClientModal(props: EditClientModalProps) {
  return <OpenClient key={`${props.client.id} ${props.tab}`} {...props} />;
}

function OpenClient({ client, tab = 'details', onClose, onUpdated }: EditClientModalProps) {
  const { id, name, color } = client;
  const store = useContext(StoreContext)!;
  const parts = clientParts(useSelect('clients', (clients) => clients));
  const { opened, correct, reopen } = useCorrection(parts, toClientForm(client));
  const [form, change, draft] = useFormDraft(TITLE, opened, { of: id, parts });
  const people = useRemovedPeople();
  /** What is written in the form of a contract would be lost with the dialog, too. */
  const contracts = useGuardedSteps();

  async function save(): Promise<Refusal | void> {
    if (!form.name.trim()) return { errors: { name: 'A client needs a name.' } };
    let newest = client;
    const answer = await correct({
      form,
      change,
      async load() {
        const loaded = await loadAllClients();
        if (!loaded.success) return loaded;
        const found = loaded.clients.find((one) => one.id === id);
        if (!found) return ownRefusal('Somebody has deleted this client meanwhile.');
        newest = found;
        return { success: true, newest: toClientForm(found) };
      },
      async send(_, changed: Partial<ClientForm>) {
        const changes = toClientChanges(changed, people.removed, newest);
        return Object.keys(changes).length > 0 ? updateClient(id, changes) : { success: true, clients: newest };
      },
    });
    if (!answer.success) return explained(answer);
    const saved = { ...newest, ...answer.clients };
    store.updateItem('clients', saved);
    draft.forget();
    reopen(toClientForm(saved));
    change(toClientForm(saved));
    people.settle();
    toastSuccess('Update client info successfully.');
    onUpdated(saved);
    contracts.guard(onClose);
  }

  const details = <ClientDetails client={client} opened={opened} form={form} onChange={change} people={people} />;
  return (
    <FormDialog
      title={TITLE}
      head={
        <span className="ml-2 flex min-w-0 flex-1 items-center gap-2.5 text-14 font-medium text-ink-2">
          <ClientMark color={color} isRound />
          <span className="truncate">{name}</span>
        </span>
      }
      className={`w-280 md:max-w-[calc(100vw-48px)] [&_.tlm-dialog-head]:border-b-0 ${FULL_ON_PHONES}`}
      backdrop="flex items-start justify-center bg-backdrop md:py-8"
      bodyClassName="flex min-h-0 flex-1 flex-col"
      isChanged={!isEqualObject(form, opened)}
      draft={draft}
      onClose={() => contracts.guard(onClose)}
      save={save}
      saveLabel="Update"
      savesOnEnter={false}
      failureText="Failed to update client info."
    >
      <FormTabs
        label="Parts of the client"
        start={TITLES[tab]}
        isSticky
        tabs={[{ title: TITLES.details, content: details }]}
      />
    </FormDialog>
  );
}
