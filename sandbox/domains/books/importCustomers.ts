/*
 * Turns QuickBooks customers into clients and remembers which became which. The preview shows
 * customers without a current client and warns of equal names; a commit follows the owner's choice
 * for each, and a sync decides by name alone. Both end in takeIn, which adds the clients that are
 * needed and then stores the links.
 */
import { randomUUID } from 'node:crypto';
import { foldText } from '#core/lib/foldText.ts';
import { typedAddress } from '#core/lib/linkAddress.ts';
import type { QuickBooksCustomer, SyncPhase } from '#core/records/accounting.ts';
import { type Call, invalid, Refusal } from '../../call.ts';
import { change } from '../../rows.ts';
import { line } from '../../sentFields.ts';
import type { ClientRow } from '../company/clientRecords.ts';
import { visibleClients } from '../company/clients.ts';
import { addClient } from '../company/newClient.ts';
import type { BookedCustomer } from './bookRecords.ts';
import { connectedBooks } from './connectedBooks.ts';
import { sentRows } from './sentRows.ts';

/** The clients that QuickBooks customers became, by the customer's id. One whose client was deleted has none. */
export function customerClients(call: Call): ReadonlyMap<string, ClientRow> {
  const clients = new Map(visibleClients(call).map((row) => [row.id, row]));
  return new Map(
    connectedBooks(call).customerLinks.flatMap(({ qb_id, client_id }) => {
      const client = clients.get(client_id);
      return client ? [[qb_id, client] as const] : [];
    }),
  );
}

export function previewCustomers(call: Call) {
  const { customers } = connectedBooks(call);
  const linked = customerClients(call);
  // A customer whose client was deleted is offered again here, while a sync leaves it out.
  const rows = customers
    .filter(({ qb_id }) => !linked.has(qb_id))
    .map((customer): QuickBooksCustomer => {
      const namesake = findNamesake(customer, call);
      return { ...customer, name_collision: Boolean(namesake), collision_existing_id: namesake?.id ?? null };
    });
  const name_collision = rows.filter((row) => row.name_collision).length;
  return { rows, stats: { fetched: customers.length, already_linked: customers.length - rows.length, name_collision } };
}

/** Takes customers in as owners decided on each: as a new client, or as one that they have. */
export function importCustomers(call: Call): Required<Pick<SyncPhase, 'created' | 'linked'>> {
  const linked = customerClients(call);
  // All rows are checked before takeIn writes anything, so one refused row leaves no half-done
  // import. Customers that already have a client are skipped, which makes sending the same commit
  // twice harmless.
  const decided = sentRows(call, connectedBooks(call).customers, ({ qb_id }) => String(qb_id))
    .filter(([, { qb_id }]) => !linked.has(qb_id))
    .map(([row, customer]) => {
      const client = visibleClients(call).find(({ id }) => id === row.link_to);
      if (row.link_to !== undefined && !client) {
        const { name } = customer;
        throw new Refusal(409, `The client to link ${name} to was deleted meanwhile. Open the import again.`);
      }
      const typed = { name: line(row.name) ?? '', email: line(row.email), phone: line(row.phone) };
      if (!client && !typed.name) throw invalid({ name: ['A client needs a name.'] });
      // What was typed replaces the customer's own fields, but matters just for a new client: when
      // linking, takeIn uses the id alone and the existing client keeps its details. That is why a
      // name may be empty then.
      return [{ ...customer, ...typed }, client] as const;
    });
  return takeIn(decided, call);
}

/** Takes in all customers that were never here: as the client of their name, else as a new one. */
export function syncCustomers(call: Call): SyncPhase {
  const { customers, customerLinks } = connectedBooks(call);
  // Taken from the stored links and not from customerClients, so that a deleted client doesn't
  // come back by a sync.
  const known = new Set(customerLinks.map(({ qb_id }) => qb_id));
  const added = customers.filter(({ qb_id }) => !known.has(qb_id));
  return takeIn(
    added.map((customer) => [customer, findNamesake(customer, call)]),
    call,
  );
}

function takeIn(customers: readonly (readonly [BookedCustomer, ClientRow | undefined])[], call: Call) {
  // Namesakes were looked up before this adds anyone, so two new customers of the same name become
  // two clients.
  const links = customers.map(([customer, client]) => {
    return { qb_id: customer.qb_id, client_id: (client ?? addClient(clientFields(customer), call)).id };
  });
  const books = connectedBooks(call);
  // An old link of the same customer, say to a deleted client, gives way to the new one. This
  // keeps one link for each customer.
  const others = books.customerLinks.filter(({ qb_id }) => !links.some((link) => link.qb_id === qb_id));
  change(call.records.quickbooks, books, { customerLinks: [...others, ...links] });
  const linked = customers.filter(([, client]) => client).length;
  return { created: customers.length - linked, linked };
}

/**
 * The QuickBooks id is kept in the link and not on the client. The country is dropped, and the
 * note becomes the client's invoice notes.
 */
function clientFields({ qb_id: _id, country: _country, note, url, ...written }: BookedCustomer) {
  return {
    ...written,
    id: randomUUID(),
    url: (url && typedAddress(url)) || null,
    invoice_notes: note,
    status: 'active',
    pipeline_stage: 'established',
  } as const;
}

/** The client that has a customer's name, however that is spaced and in whichever letters. */
function findNamesake({ name }: BookedCustomer, call: Call): ClientRow | undefined {
  // Both names are compared without any spaces, so "Juniper Press" also matches "JuniperPress".
  const plain = (text: string) => foldText(text).replace(/\s+/g, '');
  return visibleClients(call).find((client) => plain(client.name) === plain(name));
}
