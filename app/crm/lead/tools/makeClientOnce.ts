import { createOnce } from '#core/api/createOnce.ts';
import { newestLead } from '#core/crm/newestLead.ts';
import type { Lead } from '#core/records/lead.ts';
import { invalidateClientsCache, loadClients } from '#core/services/clients.ts';
import { convertLead } from '#core/services/leads.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { upsert } from '#core/store/lists.ts';

/** Makes a client of a lead once, though the answer to a try may be lost. */
export const makeClientOnce = () =>
  createOnce(
    (id: Lead['id']) => convertLead(id).finally(invalidateClientsCache),
    async (_sent, id) => {
      const newest = await newestLead(id);
      return newest.success && !newest.lead.converted_client_id ? undefined : newest;
    },
  );

/** Brings the client that was made of a lead into the store, where all pickers look. */
export async function takeClientOf(id: Lead['id'], store: AppStore): Promise<Lead | undefined> {
  const [newest, loaded] = await Promise.all([newestLead(id), loadClients({ force: true })]);
  const made = newest.success ? newest.lead : undefined;
  const client = loaded.success && loaded.clients.find((one) => one.id === made?.converted_client_id);
  if (client) {
    // Who has none yet is asked for all of them: one alone would be taken for the whole list.
    store.setItemFn('clients', (clients) => (clients.length === 0 ? loaded.clients : upsert(clients, client)));
  }
  return made;
}
