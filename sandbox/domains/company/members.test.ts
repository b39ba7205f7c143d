import { afterEach, beforeEach, expect, it } from 'vitest';
import type { CompanyUser, PendingInvite } from '#core/records/person.ts';
import { projectId, taskId, who } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox()));
afterEach(() => server.close());

const { mara, priya, theo, sam } = who;

it('shows what people cost and where they live to owners and to themselves', async () => {
  const listFor = async (user: number) => {
    const ask = await signIn(server, user);
    const { users, pending_invites } = await ask<{ users: CompanyUser[]; pending_invites: PendingInvite[] }>(
      'GET load-users',
    );
    const costs = users.filter((row) => row.default_user_rate !== null || row.phone !== null).map(({ id }) => id);
    return { people: users.length, costs, invites: pending_invites.length };
  };
  expect(await listFor(1)).toEqual({
    people: 9,
    costs: [mara, priya, who.lena, theo, who.ivo, who.tomas, who.june],
    invites: 2,
  });
  expect(await listFor(4)).toEqual({ people: 9, costs: [theo], invites: 0 });
  expect(await listFor(6)).toEqual({ people: 9, costs: [], invites: 0 });
});

it('counts among the open tasks of somebody those that are theirs alone', async () => {
  const ask = await signIn(server, 1);
  const open = async () =>
    (await ask<{ users: CompanyUser[] }>('GET load-users')).users.find(({ id }) => id === theo)!.task_stats.total;
  const before = await open();
  for (const [index, users] of [[], [priya]].entries()) {
    const task = { id: taskId(900 + index), title: 'Water levels', project_id: projectId(1), owner: theo, users };
    await ask('POST tasks', { task });
  }
  expect(await open()).toBe(before + 1);
});

it.each([
  ['an owner', 1, theo, { user_role: 'admin', default_user_rate: '62.5', phone: '' }, 200],
  ['a member, for himself,', 4, theo, { name: 'Theo O.', color: '#123456' }, 200],
  ['a member, for himself,', 4, theo, { name: 'Theo O.', user_role: 'admin' }, 403],
  ['a member, for himself,', 4, theo, { default_user_rate: '900' }, 403],
  ['a member, for somebody else,', 4, sam, { color: '#123456' }, 403],
  ["an owner, for another company's member,", 1, 1101, { color: '#123456' }, 404],
  ['an owner', 1, theo, { name: ' ' }, 422],
  ['an owner', 1, theo, { default_user_rate: '-5' }, 422],
  ['an owner', 1, theo, { user_role: 'root' }, 422],
  ['a partner, for the primary owner,', 2, mara, { status: 'inactive' }, 422],
])('answers %s who changes a member (%i, %i, %o) with %i', async (_, user, member, sent, http) => {
  const ask = await signIn(server, user);
  const before = structuredClone(server.records.companyUsers);
  expect(await ask(`PUT company_users/${member}`, sent)).toMatchObject({ http });
  if (http !== 200) expect(server.records.companyUsers).toEqual(before);
});

it('tells colleagues of a change at once, each as much as they may know', async () => {
  const pages = [await listen(server, 2), await listen(server, 4)];
  const askAsMara = await signIn(server, 1);
  await askAsMara(`PUT company_users/${who.june}`, { default_user_rate: '70' });
  await expect.poll(() => pages.map((heard) => heard.length)).toEqual([1, 1]);
  const [toPriya, toTheo] = pages.map((heard) => JSON.parse(String(heard[0]!.value)));
  expect(toPriya).toMatchObject({ id: who.june, default_user_rate: 70 });
  expect(toTheo).toMatchObject({ id: who.june, default_user_rate: null });
});

it("tells a client's guest their own address, and none of the team", async () => {
  const [mara, guest, heard] = [await signIn(server, 1), await signIn(server, 6), await listen(server, 6)];
  await mara(`PUT company_users/${who.tomas}`, { email: 'tomas@demo.test', aliases: 'T. Vidal' });
  await mara('POST direct-chats', { type: 'direct', member_ids: [sam] });
  await expect.poll(() => heard.length).toBeGreaterThan(0);
  const requests = ['GET load-users', 'GET bootstrap', 'GET direct-chats/users', `GET tasks/${taskId(7)}/quick`];
  const said = JSON.stringify([heard, ...(await Promise.all(requests.map((request) => guest(request))))]);
  expect(said).toContain('Tomas Vidal');
  expect(new Set(said.match(/[\w.]+@demo\.test|T\. Vidal/g))).toEqual(new Set(['user6@demo.test']));
});

it("keeps a person's picture, which no owner changes for other companies too", async () => {
  const [ask, picture] = [await signIn(server), new File(['<svg/>'], 'me.svg', { type: 'image/svg+xml' })];
  const send = async (user: number, member: number, avatar = picture) => {
    const session = await ask('POST login', { email: `user${user}@demo.test`, password: 'demo-Pass1' });
    const body = new FormData();
    body.append('avatar', avatar);
    body.append('color', '#123456');
    const response = await fetch(`${server.url}/api/company_users/${member}/avatar`, {
      method: 'POST',
      headers: { authorization: `Bearer ${String(session.access_token)}` },
      body,
    });
    const answer: { company_user: CompanyUser } = await response.json();
    return { http: response.status, ...answer };
  };
  expect(await send(4, mara)).toMatchObject({ http: 403 });
  expect(await send(4, theo, new File(['<html/>'], 'me.html', { type: 'text/html' }))).toMatchObject({ http: 422 });
  const { company_user } = await send(4, theo);
  expect(company_user.color).toBe('#123456');
  expect(await (await fetch(server.url + company_user.image_url!)).text()).toBe('<svg/>');

  expect(await send(2, theo)).toMatchObject({ http: 200 });
  expect(await send(2, mara)).toMatchObject({ http: 403 }); // she has a company of her own as well
  expect(await send(1, mara)).toMatchObject({ http: 200 });
});
