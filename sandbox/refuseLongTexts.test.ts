import { afterEach, beforeEach, expect, test } from 'vitest';
import { signIn } from './signIn.ts';
import { type Sandbox, startSandbox } from './startSandbox.ts';

let server: Sandbox;
beforeEach(async () => {
  server = await startSandbox({});
});
afterEach(() => server.close());

const long = 'n'.repeat(201);
const id = 'f0000000-0000-4000-8000-000000000001';
const account = { email: 'a@b.example', company: 'B', password: 'secret-1', confirm_password: 'secret-1' };

test.each([
  ['POST register', { ...account, name: long }, 'name'],
  ['POST register', { ...account, name: 'Ada', company: long }, 'company'],
  ['POST users/profile', { name: long, email: 'user1@demo.test' }, 'name'],
  ['POST company', { name: long }, 'name'],
  ['PUT company-information', { name: long }, 'name'],
  ['POST clients', { clients: { id, name: long } }, 'name'],
  ['POST projects', { projects: { id, name: long } }, 'name'],
  ['POST invites/bulk', { invites: [{ email: 'a@b.example', name: long }] }, 'name'],
  ['POST crm/leads', { company_name: long }, 'company_name'],
])('%s takes no new name of more than 200 letters', async (request, sent, field) => {
  const ask = await signIn(server, 1);
  const reason = 'A name has at most 200 letters.';
  expect(await ask(request, sent)).toMatchObject({ http: 422, message: reason, errors: { [field]: [reason] } });
});

test('a long name that is stored comes back with other changes, and 200 letters of any script are enough', async () => {
  const ask = await signIn(server, 1);
  const client = server.records.clients[0]!;
  server.records.clients = server.records.clients.with(0, { ...client, name: long });
  const save = (name: string) => ask(`PUT clients/${client.id}`, { name, city: 'Oslo' });
  expect(await save(long)).toMatchObject({ http: 200, clients: { name: long, city: 'Oslo' } });
  expect(await save(`${long}!`)).toMatchObject({ http: 422 });
  expect(await save('🌲'.repeat(200))).toMatchObject({ http: 200 });
});

test('texts of guests end at a million letters, those of the team hold pictures', async () => {
  const guest = server.records.companyUsers.find(({ user_role }) => user_role === 'guest_user')!;
  const [asGuest, asOwner] = await Promise.all([signIn(server, guest.user_id), signIn(server, 1)]);
  const ticket = { id, subject: 'Plan', detail: 'd'.repeat(1_000_001) };
  expect(await asGuest('POST support_task', ticket)).toMatchObject({
    http: 422,
    errors: { detail: [expect.stringContaining('a million letters')] },
  });
  expect(await asOwner('POST today_note', { notes: ticket.detail })).toMatchObject({ http: 200 });
  expect(await asGuest('POST support_task', ticket)).toMatchObject({ http: 200 }); // it is stored by now
});
