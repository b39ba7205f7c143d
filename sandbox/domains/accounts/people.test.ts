/*
 * Runs the routes for vendors, invitations and profiles against a real sandbox server, as
 * signed-in people would call them. Each test starts its own server, so changes to the records
 * don't reach the next one. The tests check answers through requests, but read server.records
 * directly for what no answer shows, such as running timers and sent mails. Links are taken from
 * those mails, the way their reader would follow them.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { CompanyUser } from '#core/records/person.ts';
import { who } from '../../demoIds.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox()));
afterEach(() => server.close());

it('adds people whose time is tracked, and stops the timer of whoever is shut out', async () => {
  const mara = await signIn(server, 1);
  const vendor = { name: 'Upwork crew', email: '', user_role: 'worker', color: '#123456' };
  expect(await mara('POST add-worker', vendor)).toMatchObject({ company_user: { name: 'Upwork crew', email: '' } });
  expect(await mara('POST add-worker', { ...vendor, name: 'Another crew' })).toMatchObject({ http: 200 });
  expect(await mara('POST login', { email: '', password: '' })).toMatchObject({ http: 401 });
  // Account 4 is a member but no owner, and only owners may add vendors.
  expect(await (await signIn(server, 4))('POST add-worker', vendor)).toMatchObject({ http: 403 });

  const theo = await signIn(server, 4);
  const isRunning = () =>
    server.records.timers.some((row) => row.status === 'running' && row.company_user_id === who.theo);
  for (const change of [{ user_role: 'guest_user' }, { status: 'inactive' }]) {
    // The first round leaves Theo a guest, so he is made a user again before he starts the next
    // timer. Otherwise the second round wouldn't begin from the same state.
    await mara(`PUT company_users/${who.theo}`, { user_role: 'user' });
    await theo('POST timer/start-project-timer', { notes: 'Maps' });
    expect(isRunning()).toBe(true);
    await mara(`PUT company_users/${who.theo}`, change);
    expect(isRunning()).toBe(false);
  }
});

it('lets a vendor sign in once they are made a member, with the address that they are given then', async () => {
  const mara = await signIn(server, 1);
  const { company_user } = await mara<{ company_user: CompanyUser }>('POST add-worker', { name: 'Ole', email: '' });
  // Leaving out the argument sends no address, which is the first case refused below. The second
  // is refused because the address is somebody else's.
  const promote = (email?: string) => mara(`PUT company_users/${company_user.id}`, { user_role: 'user', email });
  expect(await promote()).toMatchObject({ http: 422 });
  expect(await promote('user4@demo.test')).toMatchObject({ http: 422 });
  expect(await promote('ole@crew.test')).toMatchObject({ http: 200 });

  const [email, password] = ['ole@crew.test', 'new-Pass1'];
  // The vendor's account was opened with a random password that nobody was told, so a reset link
  // is how they get one of their own.
  await mara('POST forgot-password', { email });
  // The token is the last part of the link's path in the newest mail.
  const token = server.records.mails.at(-1)!.link!.split('/').at(-1);
  await mara('POST reset-password', { token, email, password, password_confirmation: password });
  expect(await mara('POST login', { email, password })).toMatchObject({ http: 200, role: 'user' });
});

it.each([
  ['a member', 1, 'GET invite-data'],
  ["a client's guest", 2, 'GET guset-invite-token'],
])(
  'mails %s the same link again, good for another week, once for each request, and withdraws it',
  async (_, id, read) => {
    const mara = await signIn(server, 1);
    const { records } = server;
    // Dates every invitation far back, so that its link has run out. The first read therefore
    // answers 404, and the later one succeeds only because asking again renewed the date.
    records.invites = records.invites.map((row) => ({ ...row, created_at: '2020-01-01 10:00:00' }));
    const { email, token } = records.invites.find((row) => row.id === id)!;
    const first = records.mails.find(({ to }) => to === email)!;
    const before = records.mails.length;
    expect(await mara(read, { email, token })).toMatchObject({ http: 404 });
    // The repeated 'again-1' stands for a page that got no answer. Three requests therefore lead
    // to two mails, both with the link of the very first one.
    for (const request of ['again-1', 'again-1', 'again-2']) {
      expect(await mara('POST re-invite', { invite_id: id, token: request })).toMatchObject({ http: 200 });
    }
    expect(records.mails.slice(before).map(({ to, link }) => [to, link])).toEqual(
      [1, 2].map(() => [email, first.link]),
    );
    expect(await mara(read, { email, token })).toMatchObject({ data: { company: 'Northlight Studio' } });
    await mara(`DELETE pending_invites/${id}`);
    expect(await mara(read, { email, token })).toMatchObject({ http: 404 });
    expect(await mara(`DELETE pending_invites/${id}`)).toMatchObject({ http: 404 });
  },
);

it('changes how somebody signs in everywhere, but to no address of others, nor without the password', async () => {
  const mara = await signIn(server, 1);
  const current_password = 'demo-Pass1';
  const change = (fields: Record<string, unknown>) => mara('POST users/profile', fields);
  // The first is the address of account 4 in other letter case, the second has a comma too many.
  // The right password is sent along, so that only the address can be the reason.
  for (const email of ['User4@demo.test', 'mara@new.test,']) {
    expect(await change({ email, current_password })).toMatchObject({ errors: { email: [expect.any(String)] } });
  }
  // This link is asked for before the address changes, and further down it must no longer work.
  await mara('POST forgot-password', { email: 'user1@demo.test' });
  const token = server.records.mails.at(-1)!.link!.split('/').at(-1);
  const before = server.records.mails.length;
  // Each wrong password goes with the reason that the page should show. The last one differs from
  // the right one only in the case of a letter.
  for (const [wrong, reason] of [
    [undefined, /needs your current password.* Reload/], // of a page that has no field for it
    ['', /needs your current password\.$/],
    ['demo-pass1', /not your password/],
  ]) {
    const refused = await change({ email: 'mara@new.test', current_password: wrong });
    expect(refused).toMatchObject({ http: 422, errors: { current_password: [expect.stringMatching(reason!)] } });
  }
  expect(await change({ name: 'Mara', email: 'User1@demo.test' })).toMatchObject({ http: 200 });
  expect(server.records.mails).toHaveLength(before);

  // The second time its answer was lost.
  for (const _ of [1, 2]) await change({ name: 'Mara L.', email: 'mara@new.test', current_password });
  // The second, equal request finds the address already in place, so it counts as no change and
  // only one letter is sent, to the former address.
  const [letter, ...others] = server.records.mails.slice(before);
  expect(letter).toMatchObject({ to: 'User1@demo.test', text: expect.stringContaining('mara@new.test') });
  expect([letter!.link, others]).toEqual([undefined, []]);
  // Whoever reads the former mailbox knows the new address, and may have an older link.
  const password = { password: 'secret-1', password_confirmation: 'secret-1' };
  expect(await mara('POST reset-password', { token, email: 'mara@new.test', ...password })).toMatchObject({
    http: 422,
  });
  // Account 1 belongs to two companies, and the new name and address have to reach both
  // memberships.
  const memberships = server.records.companyUsers.filter(({ user_id }) => user_id === 1);
  expect(memberships.map(({ name, email }) => [name, email])).toEqual([
    ['Mara L.', 'mara@new.test'],
    ['Mara L.', 'mara@new.test'],
  ]);
  expect(await mara('POST login', { email: 'mara@new.test', password: 'demo-Pass1' })).toMatchObject({ http: 200 });
});
