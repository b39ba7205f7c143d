/*
 * Runs the operator requests against a started sandbox, signed in as an operator and as ordinary
 * users. Some checks look past the answers into the server's records, to see timers and messages.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { AGENCY, taskId, who } from '../../demoIds.ts';
import { askWith, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
// Each test gets a server of its own, because they close companies and use up mails.
beforeEach(async () => void (server = await startSandbox()));
afterEach(() => server.close());

it.each([
  'GET load-all-accounts',
  'GET superadmin/users',
  'GET crash-log',
  'GET support/logs',
  'GET notification-event-logs',
  'GET superadmin/ai-usage',
  'GET superadmin/storage-usage',
  'GET superadmin/inbound-mail',
  'POST impersonate_by_email',
  'PUT company_status_update',
])('keeps %s for operators', async (request) => {
  // User 1 is not among the operators, so each request has to fail by role, even without its
  // fields.
  expect(await (await signIn(server, 1))(request)).toMatchObject({ http: 403 });
});

it('shuts out the people of a company that closes, stops their timers, and closes nobody from within', async () => {
  const [mara, operator] = [await signIn(server, 1), await signIn(server, 3)];
  // The operator works in the agency, so closing it is refused.
  expect(await operator('PUT company_status_update', { id: AGENCY, status: 0 })).toMatchObject({ http: 422 });

  await operator('PUT company_status_update', { id: 102, status: 0 });
  expect(await mara('GET get_my_companies')).toMatchObject({ companies: [{ id: AGENCY }] });
  expect(await mara('POST set-current-company/102')).toMatchObject({ http: 404 });
  // Opened again so that Mara can enter it; her timer has to run in company 102 for the next
  // closing to stop it.
  await operator('PUT company_status_update', { id: 102, status: 1 });
  await mara('POST set-current-company/102');

  // A function, so that each check reads the timers afresh.
  const running = () => server.records.timers.filter(({ status }) => status === 'running');
  await mara('POST timer/start-project-timer', { notes: 'Sorting shells' });
  expect(running().some(({ company_user_id }) => company_user_id === 1101)).toBe(true);
  await operator('PUT company_status_update', { id: 102, status: 0 });
  expect(running().some(({ company_user_id }) => company_user_id === 1101)).toBe(false);
  // This time the closed company was her current one, so her session ends. The first time she was
  // in the agency and merely lost 102 from her list.
  expect(await mara('GET load-users')).toMatchObject({ http: 401 });
});

it('signs an operator in as somebody else, unless no company lets that person in', async () => {
  const operator = await signIn(server, 3);
  const session = await operator('POST impersonate_by_email', { email: 'user4@demo.test' });
  expect(session).toMatchObject({ user_id: 4, is_superadmin: false });
  // The new session has the rights of user 4, not those of the operator who opened it.
  expect(await askWith(server, session.access_token)('GET load-all-accounts')).toMatchObject({ http: 403 });
  expect(await operator('POST impersonate_by_email', { email: 'user5@demo.test' })).toMatchObject({ http: 422 });
});

it('places a mail on a task once', async () => {
  const operator = await signIn(server, 3);
  expect(await operator('GET superadmin/inbound-mail', { all: 0 })).toMatchObject({
    waiting: 1,
    messages: [{ id: 1 }],
  });
  const place = (task_id: string) => operator('POST superadmin/inbound-mail/1/place', { task_id });
  // A failed attempt must leave the mail waiting, or the next one could not succeed.
  expect(await place('nowhere')).toMatchObject({ http: 422 });
  await place(taskId(1));
  // The message is written in the operator's name, not the sender's.
  expect(server.records.messages.at(-1)).toMatchObject({ chat_id: taskId(1), company_user_id: who.lena });
  expect(await place(taskId(1))).toMatchObject({ http: 409 });
  expect(await operator('POST superadmin/inbound-mail/poll')).toMatchObject({ tally: { read: 1 } });
  expect(await operator('POST superadmin/inbound-mail/poll')).toMatchObject({ tally: { read: 0 } });
});
