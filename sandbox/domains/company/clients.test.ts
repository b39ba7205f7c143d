import { randomUUID } from 'node:crypto';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { clientId } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox()));
afterEach(() => server.close());

it('shows clients with their prices to owners, without them to members, and a guest their own', async () => {
  const clientsOf = async (user: number) => (await (await signIn(server, user))('GET load-clients')).clients;
  expect(await clientsOf(1)).toHaveLength(9);
  expect(await clientsOf(1)).toContainEqual(
    expect.objectContaining({
      id: clientId(1),
      default_client_rate: 140,
      users: [
        expect.objectContaining({ id: 1006, fullname: 'Sam Whitfield' }),
        expect.objectContaining({ id: 1004, default_user_rate: 55 }),
      ],
    }),
  );
  expect(await clientsOf(4)).toContainEqual(
    expect.objectContaining({
      id: clientId(1),
      default_client_rate: null,
      users: [expect.anything(), expect.objectContaining({ id: 1004, default_user_rate: null })],
    }),
  );
  expect(await clientsOf(6)).toMatchObject([{ id: clientId(1) }]);
});

it('tells a guest nothing of how their client is judged, was won or is watched', async () => {
  const [mara, sam] = await Promise.all([signIn(server, 1), signIn(server, 6)]);
  const heard = await listen(server, 6);
  await mara(`PUT clients/${clientId(1)}`, { status: 'churn-risk' });
  await mara(`PUT clients/${clientId(1)}/pipeline-stage`, { pipeline_stage: 'in_decline' });
  await expect.poll(() => heard.length).toBeGreaterThan(0);
  const said = [await sam('GET load-clients'), await sam('GET load-projects'), heard].map((all) => JSON.stringify(all));
  expect(said.join()).not.toMatch(/churn-risk|in_decline|Referral from|sam@kestrel/);
  expect(await sam('GET load-clients')).toMatchObject({ clients: [{ status: 'active' }] });
});

it('takes a client in once, however often a page asks, and shows it to everybody at once', async () => {
  const heard = await listen(server, 4);
  const mara = await signIn(server, 1);
  const clients = { id: randomUUID(), name: 'Gull Ferries', url: 'gull.example' };
  const first = await mara('POST clients', { clients });
  expect(first).toMatchObject({ clients: { ...clients, url: 'https://gull.example', client_company_id: null } });
  expect(await mara('POST clients', { clients })).toEqual(first);
  expect(server.records.clients.filter((row) => row.id === clients.id)).toHaveLength(1);
  await expect.poll(() => heard.map((event) => event.item_type)).toEqual(['NEW_CLIENT']);
  expect(await mara('POST clients', { clients: { id: randomUUID(), name: ' ' } })).toMatchObject({ http: 422 });
});

it('saves what was sent of a client, shows it to everybody at once, and keeps the rest', async () => {
  const heard = await listen(server, 4);
  const mara = await signIn(server, 1);
  const fund = `PUT clients/${clientId(3)}`;
  const sent = { name: 'Trail Fund', default_client_rate: '95.5', watch_domains: '@Fund.example, gmail.com' };
  expect(await mara(fund, { ...sent, billable_client_id: '' })).toMatchObject({
    clients: { ...sent, default_client_rate: 95.5, watch_domains: ['fund.example'], billable_client_id: null },
  });
  expect(server.records.clients[2]).toMatchObject({ email: 'fund@kestrel.example', parent_client_id: clientId(1) });
  await expect.poll(() => heard.at(-1)).toMatchObject({ item_type: 'UPDATE_CLIENT' });
  expect(JSON.parse(String(heard.at(-1)!.value))).toMatchObject({ name: 'Trail Fund', default_client_rate: null });
});

it('lets members change a client, but not how it is billed', async () => {
  const theo = await signIn(server, 4);
  const kestrel = `PUT clients/${clientId(1)}`;
  const unseen = { default_client_rate: '', invoice_notes: '' };
  expect(await theo(kestrel, { ...unseen, phone: '(207) 555-0141' })).toMatchObject({ http: 200 });
  expect(server.records.clients[0]).toMatchObject({ phone: '(207) 555-0141', default_client_rate: 140 });
  for (const sent of [{ default_client_rate: 1 }, { accounting_email: 'me@demo.test' }, { users: [] }]) {
    expect(await theo(kestrel, sent)).toMatchObject({ http: 403 });
  }
  expect(await (await signIn(server, 6))(kestrel, { phone: '' })).toMatchObject({ http: 403 });
});

it.each([
  ['no name', 1, { name: ' ' }],
  ['itself as the one that pays', 3, { billable_client_id: clientId(3) }],
  ['another one that pays for an independent client', 2, { billable_client_id: clientId(1) }],
])('refuses a client with %s', async (_, client, sent) => {
  const mara = await signIn(server, 1);
  expect(await mara(`PUT clients/${clientId(client)}`, sent)).toMatchObject({ http: 422 });
});
