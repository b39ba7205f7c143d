import { useContext, useState } from 'react';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { takeChangedClient } from '#core/clients/takeChangedClient.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Client } from '#core/records/client.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { loadAllClients, updateClient } from '#core/services/clients.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useCorrection } from '#ui/forms/useCorrection.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { clientParts, toClientChanges, toClientForm } from './clientForm.ts';

/** The fields of a client and its people as somebody changes them. What others change meanwhile stays. */
export function useClientForm(client: Client) {
  const { id } = client;
  const store = useContext(StoreContext)!;
  const parts = clientParts(useSelect('clients', (clients) => clients));
  const { opened, correct, reopen } = useCorrection(parts, toClientForm(client));
  const [form, change, draft] = useFormDraft('Edit Client', opened, { of: id, parts });
  /** Ids of the people who are taken off the client with the next save. */
  const [removed, setRemoved] = useState<readonly number[]>([]);

  async function save(): Promise<ServiceResult<{ readonly client: Client }>> {
    if (!form.name.trim()) return { ...ownRefusal(''), errors: { name: ['A client needs a name.'] } };
    let newest = client;
    const answer = await correct({
      form,
      change,
      async load() {
        const loaded = await loadAllClients();
        if (!loaded.success) return loaded;
        const found = loaded.clients.find((one) => one.id === id);
        if (!found) return ownRefusal('Somebody has deleted this client meanwhile.');
        if (removed.length > 0 && !withoutStandIns<Partial<Client>>(found).users) {
          return ownRefusal("The client's people couldn't all be read, so nobody can be taken off it now.");
        }
        newest = found;
        return { success: true, newest: toClientForm(found) };
      },
      async send(_, changed) {
        const changes = toClientChanges(changed, removed, newest);
        return Object.keys(changes).length > 0 ? updateClient(id, changes) : { success: true, clients: newest };
      },
    });
    if (!answer.success) return answer;
    const saved = { ...newest, ...withoutStandIns(answer.clients) };
    takeChangedClient(store, saved);
    draft.forget();
    reopen(toClientForm(saved)); // the dialog may stay
    change(toClientForm(saved));
    setRemoved([]);
    return { success: true, client: saved };
  }

  const isChanged = removed.length > 0 || !isEqualObject(form, opened);
  return { opened, form, change, draft, removed, setRemoved, isChanged, save };
}
