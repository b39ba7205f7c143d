import { useContext, useState } from 'react';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { takeChangedClient } from '#core/clients/takeChangedClient.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { findMoneyError } from '#core/lib/money.ts';
import { findEmailError } from '#core/lib/typedEmails.ts';
import type { Client } from '#core/records/client.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { loadAllClients, updateClient } from '#core/services/clients.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useCorrection } from '#ui/forms/useCorrection.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useMaskedParts } from '../presentation/useMaskedParts.ts';
import { clientParts, toClientChanges, toClientForm } from './clientForm.ts';

const CLIENT_MONEY = { default_client_rate: 'clientRate' } as const;

/** The fields of a client and its people as somebody changes them. What others change meanwhile stays. */
export function useClientForm(client: Client) {
  const { id } = client;
  const store = useContext(StoreContext)!;
  const parts = useMaskedParts(clientParts(useSelect('clients', (clients) => clients)), CLIENT_MONEY);
  const { opened, correct, reopen } = useCorrection(parts, toClientForm(client));
  const [form, change, draft] = useFormDraft('Edit Client', opened, { of: id, parts });
  /** Ids of the people who are taken off the client with the next save. */
  const [removed, setRemoved] = useState<readonly number[]>([]);

  async function save(): Promise<ServiceResult<{ readonly client: Client }>> {
    const rate = form.default_client_rate;
    const errors = Object.entries({
      name: form.name.trim() ? undefined : 'A client needs a name.',
      email: findEmailError(form.email, opened.email),
      accounting_email: findEmailError(form.accounting_email, opened.accounting_email),
      default_client_rate: rate === opened.default_client_rate ? undefined : findMoneyError(rate),
    }).flatMap(([field, error]) => (error ? [[field, [error]]] : []));
    if (errors.length > 0) return { ...ownRefusal(''), errors: Object.fromEntries(errors) };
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
