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

it('tells owners alone how a client was won and is watched, and a guest nothing of how theirs is judged', async () => {
  const mara = await signIn(server, 1);
  const others = await Promise.all(
    [4, 6].map(async (user) => ({ ask: await signIn(server, user), heard: await listen(server, user) })),
  );
  await mara(`PUT clients/${clientId(1)}`, { status: 'churn-risk' });
  await mara(`PUT clients/${clientId(1)}/pipeline-stage`, { pipeline_stage: 'in_decline' });
  await expect.poll(() => others.every(({ heard }) => heard.length > 1)).toBe(true);
  const [toTheo, toSam] = await Promise.all(
    others.map(async ({ ask, heard }) =>
      JSON.stringify([heard, await ask('GET load-clients'), await ask('GET load-projects')]),
    ),
  );
  expect(toTheo + toSam!).not.toMatch(/in_decline|established|Referral from|sam@kestrel/);
  expect(toTheo).toContain('churn-risk');
  expect(toSam).not.toContain('churn-risk');
  expect(await others[1]!.ask('GET load-clients')).toMatchObject({ clients: [{ status: 'active' }] });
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

it('lets members change a client, but not how it is billed or watched', async () => {
  const theo = await signIn(server, 4);
  const kestrel = `PUT clients/${clientId(1)}`;
  const unseen = { default_client_rate: '', invoice_notes: '', source: '', watch_emails: '', watch_domains: '' };
  const before = server.records.clients[0]!;
  expect(await theo(kestrel, { ...unseen, phone: '(207) 555-0141' })).toMatchObject({ http: 200 });
  expect(server.records.clients[0]).toEqual({ ...before, phone: '(207) 555-0141' });
  const refused = [
    { default_client_rate: 1 },
    { accounting_email: 'me@demo.test' },
    { users: [] },
    { source: 'Me' },
    { watch_emails: 'me@demo.test' },
  ];
  for (const sent of refused) expect(await theo(kestrel, sent)).toMatchObject({ http: 403 });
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
