import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Client, ClientSnapshot } from '#core/records/client.ts';
import { testClock } from '../../clock.ts';
import { clientId, projectId, who } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { type Ask, askWith, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask; // an owner
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

it('a snapshot names the same sum as past due as the home page', async () => {
  const debts = server.records.clients.filter(({ company_id }) => company_id === 101);
  let sum = 0;
  for (const { id } of debts) {
    const { snapshot } = await mara<{ snapshot: ClientSnapshot }>(`GET clients/${id}/snapshot`);
    expect(snapshot.past_due_amount! <= snapshot.unpaid_amount!).toBe(true);
    expect(snapshot.past_due_count > 0).toBe(snapshot.past_due_oldest_days !== null);
    sum += snapshot.past_due_amount!;
  }
  const { totals } = await mara<{ totals: { past_due_amount: number } }>('GET home/owner-summary');
  expect(sum).toBeCloseTo(totals.past_due_amount);
});

it('a client is deleted only when nothing hangs on it', async () => {
  expect(await mara(`DELETE clients/${clientId(6)}`)).toMatchObject({ success: false, blocked: true });
  const { clients } = await mara<{ clients: Client }>('POST clients', {
    clients: { id: clientId(77), name: 'New', country: 'Norway', default_client_rate: 0 },
  });
  expect(clients).toMatchObject({ country: 'Norway', default_client_rate: null });
  const priced = await mara<{ clients: Client }>(`PUT clients/${clientId(77)}`, { default_client_rate: 80 });
  expect(priced.clients.default_client_rate).toBe(80);
  expect(await mara(`DELETE clients/${clientId(77)}`)).toMatchObject({ success: true });
  const all = await mara<{ clients: Client[] }>('GET load-all-clients');
  expect(all.clients.map(({ id }) => id)).not.toContain(clientId(77));
});

it('a deleted project holds up the deletion of its client only with time that is still to be billed', async () => {
  const [kept, gone] = [clientId(78), clientId(79)];
  for (const id of [kept, gone]) {
    const project = id.replace(/^./, 'f');
    await mara('POST clients', { clients: { id, name: 'New' } });
    await mara('POST projects', { projects: { id: project, name: 'Site', client_id: id } });
    if (id === kept) {
      await mara('POST timer/start-project-timer', { project_id: project, client_id: id });
    }
    expect(await mara(`DELETE clients/${id}`)).toMatchObject({ blocked: true, related: { project: 1 } });
    await mara(`DELETE projects/${project}`);
  }
  expect(await mara(`DELETE clients/${gone}`)).toMatchObject({ success: true });
  expect(await mara(`DELETE clients/${kept}`)).toMatchObject({ related: { project: 0, timer: 1 } });
});

it('a rate for one client reaches owners alone', async () => {
  const [owner, member] = await Promise.all([listen(server, 1), listen(server, 4)]);
  await mara('PUT client_users/2', { id: 2, default_user_rate: 62.5 });
  await expect.poll(() => [owner.length, member.length]).toEqual([1, 1]);
  const rates = [owner, member].map(([event]) => {
    const { users }: Pick<Client, 'users'> = JSON.parse(String(event!['value']));
    return users.map(({ pivot }) => pivot.default_user_rate);
  });
  expect(rates).toEqual([
    [null, 62.5],
    [null, null],
  ]);
});

it('a client takes over its workspace by the mailed link, once it is signed in with that address', async () => {
  const path = `clients/${clientId(1)}/claim-invite`;
  expect(await mara(`GET ${path}`)).toMatchObject({ state: 'available' });
  await mara(`POST ${path}`, { email: 'sam@nowhere.example' });
  const link = () => server.records.mails.at(-1)!.link!.replace('/claim/', 'claim/');
  const nobody = await signIn(server);
  expect(await nobody(`POST ${link()}`)).toMatchObject({ success: false, needs_account: true });
  const former = link();
  await mara(`POST ${path}`, { email: 'User6@demo.test' });
  expect(await nobody(`GET ${former}`)).toMatchObject({ success: false, http: 404 });
  expect(await nobody(`GET ${link()}`)).toMatchObject({
    company_name: 'Kestrel Outdoors',
    inviter_name: 'Mara Lindqvist',
    email: 'User6@demo.test',
  });
  // A stranger may have opened the account of that address.
  for (const other of [nobody, mara]) {
    expect(await other(`POST ${link()}`)).toMatchObject({ http: 422, needs_sign_in: true });
  }
  expect(await askWith(server, 'of yesterday')(`POST ${link()}`)).toMatchObject({ http: 401 });
  const sam = await signIn(server, 6);
  expect(await sam(`POST ${link()}`)).toMatchObject({ success: true });
  expect(await mara(`GET ${path}`)).toMatchObject({ state: 'taken' });
  const { companies } = await sam<{ companies: { name: string }[] }>('GET get_my_companies');
  expect(companies.map(({ name }) => name)).toContain('Kestrel Outdoors');
  // Their guest is one person still, not another one from the client's company.
  expect(await mara(`GET load-projects/${projectId(1)}`)).toMatchObject({
    project_users: expect.arrayContaining([expect.objectContaining({ id: who.sam })]),
    linked_company_users: [],
  });
});

it('a client whose account no company lets in takes its workspace over, but not whoever knows the former password', async () => {
  await mara(`PUT company_users/${who.sam}`, { status: 'inactive' });
  const [email, password] = ['user6@demo.test', 'demo-Pass1'];
  expect(await mara('POST login', { email, password })).toMatchObject({ http: 401 });
  await mara(`POST clients/${clientId(1)}/claim-invite`, { email });
  const nobody = await signIn(server);
  const page = askWith(server, 'of yesterday'); // no company renews it
  const link = server.records.mails.at(-1)!.link!.slice(1);
  expect(await page(`POST ${link}`)).toMatchObject({ success: true, needs_new_password: true });
  expect(await nobody('POST login', { email, password })).toMatchObject({ http: 401 });
  await nobody('POST forgot-password', { email });
  const token = server.records.mails.at(-1)!.link!.split('/').at(-1);
  await nobody('POST reset-password', { token, email, password, password_confirmation: password });
  expect(await nobody('POST login', { email, password })).toMatchObject({ companyUser: { company_id: 201 } });
});
