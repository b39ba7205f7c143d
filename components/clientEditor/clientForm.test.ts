/*
 * Checks what would be sent to the server when a form is compared both with the client as it was
 * opened and with a newer one that a colleague has changed. Each row is run through `correctionOf`
 * and then `toClientChanges`.
 */
import { expect, test } from 'vitest';
import type { ClientChanges } from '#core/services/clients.ts';
import { sampleClient, sampleClientUser } from '#testing/samples/client.ts';
import { correctionOf } from '#ui/forms/formChanges.ts';
import { type ClientForm, clientParts, toClientChanges, toClientForm } from './clientForm.ts';

/**
 * The opened client has the people 2 and 3; the newest has 4 as well. Taking off 3 must therefore
 * send 2 and 4.
 */
const users = [2, 3, 4].map((id) => sampleClientUser({ id }));
const OPENED = sampleClient({
  email: 'a@kestrel.example',
  color: '#2E7D5B',
  billable_client_id: 'c2',
  default_client_rate: 800,
  watch_emails: ['a@kestrel.example', 'b@kestrel.example'],
  users: users.slice(0, 2),
});

// In each row: its name, what was typed, the ids taken off, and what is sent.
test.each<[string, Partial<ClientForm>, readonly number[], ClientChanges]>([
  ['nothing', {}, [], {}],
  ['a name with blanks', { name: ' Kestrel ' }, [], { name: 'Kestrel' }],
  ['an emptied field', { email: '' }, [], { email: '' }],
  ['no other client for the invoices', { billable_client_id: '' }, [], { billable_client_id: '' }],
  ['no colour', { color: '' }, [], {}],
  ['a corrected rate', { default_client_rate: '$80.00' }, [], { default_client_rate: 80 }],
  ['one sender less', { watch_emails: 'b@kestrel.example' }, [], { watch_emails: 'b@kestrel.example' }],
  ['somebody taken off, after a colleague has added another', {}, [3], { users: [2, 4] }],
  ['somebody whom a colleague has taken off already', {}, [9], {}],
])('%s: only what was changed here is sent', (_, typed, removed, sent) => {
  const opened = toClientForm(OPENED);
  const newest = { ...OPENED, city: 'Pinefield', users }; // changed by a colleague
  const { changes } = correctionOf(clientParts([]), opened, { ...opened, ...typed }, toClientForm(newest), []);
  expect(toClientChanges(changes, removed, newest)).toEqual(sent);
});
