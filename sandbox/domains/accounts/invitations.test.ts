import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Project } from '#core/records/project.ts';
import { type TestClock, testClock } from '../../clock.ts';
import { clientId, projectId, who } from '../../demoIds.ts';
import { type Ask, askWith, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let clock: TestClock;
let server: Sandbox;
let ask: Ask;
beforeEach(async () => {
  clock = testClock('2026-03-02T10:00:00Z');
  server = await startSandbox({ clock });
  ask = await signIn(server);
});
afterEach(() => server.close());

const nora = { token: 'demo-invite', email: 'nora.vance@demo.test' };
const hugo = { token: 'demo-guest', email: 'hugo.birch@demo.test' };
const chosen = { name: 'Nora', password: 'secret-1' };
/** What the link in the newest mail proves. */
const mailed = () => Object.fromEntries(new URL(server.records.mails.at(-1)!.link!, server.url).searchParams);

it('takes an invited member in, once, with the projects chosen for her', async () => {
  expect(await ask('GET invite-data', nora)).toMatchObject({
    data: { company: 'Northlight Studio', company_user: 'Mara Lindqvist' },
  });
  const { user, company_user } = await ask<{ user: { id: number }; company_user: { id: number } }>(
    'POST accept-invite',
    { ...nora, ...chosen },
  );
  expect(await ask('POST accept-invite', { ...nora, ...chosen })).toMatchObject({ http: 404 });
  expect(await ask('POST login', { email: nora.email, password: chosen.password })).toMatchObject({
    user_id: user.id,
    role: 'user',
    companyUser: { ...company_user, company_id: 101, color: '#FFC107' },
  });
  expect(server.records.projectUsers.at(-1)).toMatchObject({
    project_id: projectId(1),
    company_user_id: company_user.id,
  });
});

it('shows a guest the projects that they were invited or taken into, and no others', async () => {
  const mara = await signIn(server, 1);
  const [shop, studio, trails] = [projectId(2), projectId(4), projectId(1)];
  const gus = { email: 'gus@fjord.example', token: 'for-gus' };
  await mara('POST invite', { ...gus, name: 'Gus', user_role: 'guest_user', project_ids: [shop, studio] });
  const { company_user } = await ask<{ company_user: { id: number } }>('POST accept-invite', { ...gus, ...chosen });
  const session = await ask('POST login', { email: gus.email, password: chosen.password });
  const seen = async () => {
    const answer = await askWith(server, session.access_token)<{ projects: Project[] }>('GET load-only-projects');
    return answer.projects.map(({ id }) => id);
  };
  expect(await seen()).toEqual([shop, studio]);
  await mara(`PUT projects/${trails}/assign-users`, { users: [who.mara, company_user.id] });
  expect(await seen()).toEqual([trails, shop, studio]);
});

it("takes a client's guest in, who sees that client alone", async () => {
  expect(await ask('GET guset-invite-token', hugo)).toMatchObject({ data: { company_user: 'Priya Nair' } });
  expect(await ask('POST accept-guest_invite', { ...hugo, ...chosen })).toMatchObject({ success: true });
  const session = await ask('POST login', { email: hugo.email, password: chosen.password });
  expect(await askWith(server, session.access_token)('GET load-clients')).toMatchObject({
    clients: [{ id: clientId(2) }],
  });
});

it('invites a guest into one project, and into another by the same link; what has run out opens nothing more', async () => {
  const email = 'ada@kestrel.example';
  let mara = await signIn(server, 1);
  await mara(`POST clients/${clientId(1)}/invite-guest`, { token: 'earlier', email, access_all: 'true' });
  clock.pass(8 * 86_400);
  mara = await signIn(server, 1);
  const [trails, fund] = [projectId(1), projectId(6)];
  server.records.projects = server.records.projects.map((row) => ({ ...row, client_id: clientId(1) }));
  const invite = (email: string, ...projects: string[]) =>
    mara(`POST clients/${clientId(1)}/invite-guest`, {
      token: `t-${projects.length}`,
      email,
      access_all: 'false',
      projects,
    });
  expect(await invite('user4@demo.test', trails)).toMatchObject({ http: 422 });
  expect(await invite(email)).toMatchObject({ http: 422 });
  const before = server.records.mails.length;
  for (let tries = 0; tries < 2; tries++) await invite(email, trails); // the first answer was lost
  await invite(email, trails, fund);
  const [one, ...others] = server.records.mails.slice(before);
  expect(others).toMatchObject([{ to: email, link: one!.link }]);

  // Whoever invites knows what they have sent, and could come as the client.
  expect(await ask('POST accept-guest_invite', { email, token: 't-1', ...chosen })).toMatchObject({ http: 404 });
  await ask('POST accept-guest_invite', { ...mailed(), ...chosen });
  const session = await ask('POST login', { email, password: chosen.password });
  const { projects } = await askWith(server, session.access_token)('GET load-only-projects');
  expect(projects).toMatchObject([{ id: trails }, { id: fund }]);
});

it('shows a guest no project that went to another client before they came', async () => {
  const mara = await signIn(server, 1);
  const gus = { email: 'gus@kestrel.example', token: 'for-gus' };
  await mara(`POST clients/${clientId(1)}/invite-guest`, { ...gus, projects: [projectId(1)] });
  const link = mailed();
  await mara(`PUT projects/${projectId(1)}`, { client_id: clientId(2) });
  await ask('POST accept-guest_invite', { ...link, ...chosen });
  const session = await ask('POST login', { email: gus.email, password: chosen.password });
  const seen = askWith(server, session.access_token);
  expect(await seen('GET load-only-projects')).toMatchObject({ projects: [] });
  expect(await seen('GET load-clients')).toMatchObject({ clients: [{ id: clientId(1) }] });
});

it('lets a guest of one client be the guest of another too', async () => {
  server.records.invites = server.records.invites.map((row) => ({ ...row, email: 'user6@demo.test' }));
  const sam = { email: 'user6@demo.test', name: 'Sam', password: 'demo-Pass1' };
  expect(await ask('POST accept-guest_invite', { ...sam, token: hugo.token })).toMatchObject({ success: true });
  const { projects } = await (await signIn(server, 6))('GET load-only-projects');
  expect(projects).toMatchObject([{ id: projectId(1) }, { id: projectId(2) }]);
});

it("a teammate's invitation raises a guest to its role, with the account they have, and lowers nobody", async () => {
  const mara = await signIn(server, 1);
  const email = 'user6@demo.test';
  const sam = () => server.records.companyUsers.find(({ id }) => id === who.sam)!;
  const accept = () => ask('POST accept-invite', { ...mailed(), name: 'Sam', password: 'demo-Pass1' });
  expect(await mara('POST invite', { email, user_role: 'guest_user' })).toMatchObject({ http: 422 });
  const { results } = await mara('POST invites/bulk', { invites: [{ email }] });
  expect(results).toMatchObject([{ status: 'invited', message: expect.stringContaining(`${sam().name} is a guest`) }]);
  const invited = server.records.invites.at(-1)!;
  await mara('POST re-invite', { invite_id: invited.id, token: 'again' });
  const letters = server.records.mails.slice(-2).map(({ text }) => text);
  expect(letters).toEqual([1, 2].map(() => expect.stringContaining('the password that signs you in')));
  expect(await accept()).toMatchObject({ company_user: { id: who.sam } });
  const session = await signIn(server, 6);
  expect((await session<{ projects: Project[] }>('GET load-only-projects')).projects.length).toBeGreaterThan(2);

  await mara(`PUT company_users/${who.sam}`, { user_role: 'guest_user' });
  await mara('POST invite', { email, user_role: 'user' });
  await mara(`PUT company_users/${who.sam}`, { user_role: 'admin' });
  await accept();
  expect(sam().user_role).toBe('admin');
});

it('whoever was taken off a client comes back to the projects alone that they are invited to', async () => {
  const mara = await signIn(server, 1);
  const sam = await signIn(server, 6);
  const [trails, fund] = [projectId(1), projectId(6)];
  const seen = async () => {
    const { projects } = await sam<{ projects: Project[] }>('GET load-only-projects');
    return projects.map(({ id }) => id);
  };
  const invite = (sent: object) =>
    mara(`POST clients/${clientId(1)}/invite-guest`, { token: 'again', email: 'user6@demo.test', ...sent });
  await mara(`PUT projects/${fund}`, { client_id: clientId(1) });
  await mara(`PUT projects/${fund}/assign-users`, { users: [who.mara, who.sam] });
  await invite({ access_all: 'true' }); // which he leaves alone
  expect(await seen()).toEqual([trails, fund]);

  await mara(`PUT clients/${clientId(1)}`, { users: [who.theo] });
  expect(await seen()).toEqual([]);
  await invite({ projects: [fund] });
  const accepted = { ...mailed(), name: 'Sam', password: 'demo-Pass1' };
  expect(await ask('POST accept-guest_invite', accepted)).toMatchObject({ success: true });
  expect(await seen()).toEqual([fund]);
});

it('names an inactive guest to whoever invites them, and lets nobody in who could not sign in', async () => {
  const mara = await signIn(server, 1);
  const email = 'user6@demo.test';
  const toClient = { token: 'for-sam', email, access_all: 'true' };
  await mara(`POST clients/${clientId(2)}/invite-guest`, toClient);
  const accepted = { ...mailed(), name: 'Sam', password: 'demo-Pass1' };
  await mara(`PUT company_users/${who.sam}`, { status: 'inactive' });
  const refusal = { http: 422, errors: { email: [expect.stringMatching(/^This .+ Sam .+ not active now\.$/)] } };
  expect(await mara(`POST clients/${clientId(2)}/invite-guest`, toClient)).toMatchObject(refusal);
  expect(await mara('POST invite', { email })).toMatchObject(refusal);
  expect(await ask('POST accept-guest_invite', accepted)).toMatchObject({ http: 422 });
  await mara(`PUT company_users/${who.sam}`, { status: 'active' });
  expect(await ask('POST accept-guest_invite', accepted)).toMatchObject({ success: true });
});

it.each([
  ['for another address', 0, 'POST accept-invite', { ...nora, email: hugo.email }],
  ['on the page for guests', 0, 'POST accept-guest_invite', nora],
  ['a week old', 5 * 86_400 + 900, 'POST accept-invite', nora],
])('refuses an invitation that is used %s', async (_, later, request, sent) => {
  clock.pass(later);
  expect(await ask(request, { ...sent, ...chosen })).toMatchObject({ http: 404, success: false });
  expect(server.records.users).toHaveLength(9);
});

it('asks the owner of an account for its password before an invitation adds a company to it', async () => {
  const mara = await signIn(server, 1);
  await mara('POST set-current-company/102');
  await mara('POST invites/bulk', { invites: [{ email: 'user4@demo.test' }] });
  const link = new URL(server.records.mails.at(-1)!.link!, server.url).searchParams;
  const accept = (password: string) =>
    ask('POST accept-invite', { ...Object.fromEntries(link), name: 'Theo', password });
  expect(await accept('secret-1')).toMatchObject({ http: 422, errors: { password: [expect.any(String)] } });
  expect(await accept('demo-Pass1')).toMatchObject({ user: { id: 4 } });
  expect(await (await signIn(server, 4))('GET get_my_companies')).toMatchObject({
    companies: [{ id: 101 }, { id: 102 }],
    current_company_id: 101,
  });
});

it('invites many at once and tells what became of each', async () => {
  const invites = [
    { email: ' ines@holm.example ', name: '', user_role: 'admin' },
    { email: 'NORA.VANCE@demo.test', user_role: 'user' },
    { email: 'user5@demo.test', user_role: 'user' },
    { email: 'at@home', user_role: 'user' },
    { email: 'ann@holm.example,bo@holm.example', user_role: 'user' },
    { email: 'root@holm.example', user_role: 'worker' },
    null,
  ];
  const mails = server.records.mails.length;
  expect(await (await signIn(server, 4))('POST invites/bulk', { invites })).toMatchObject({ http: 403 });
  const mara = await signIn(server, 1);
  const answer = await mara('POST invites/bulk', { invites });
  expect(answer).toMatchObject({ totals: { invited: 2, skipped_existing: 1, invalid: 4, failed: 0 } });
  expect(answer.results).toMatchObject(
    ['invited', 'invited', 'skipped_existing', 'invalid', 'invalid', 'invalid', 'invalid'].map((status) => ({
      status,
    })),
  );
  expect(answer.results).toContainEqual(
    expect.objectContaining({ message: expect.stringMatching(/Ivo .+ not active/) }),
  );
  expect(server.records.mails.slice(mails).map(({ to }) => to)).toEqual(['ines@holm.example', 'NORA.VANCE@demo.test']);
  // Nora's first mail still leads in, and she is listed once.
  expect(await ask('GET invite-data', nora)).toMatchObject({ success: true });
  expect((await mara('GET load-users')).pending_invites).toMatchObject([
    { id: 1, name: 'Nora Vance', email: 'NORA.VANCE@demo.test' },
    { name: null, email: 'ines@holm.example', user_role: 'admin' },
    { email: hugo.email, user_role: 'guest_user', client_name: 'Birch & Co' },
  ]);
});
