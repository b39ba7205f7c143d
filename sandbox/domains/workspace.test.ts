/*
 * Checks through signed-in requests what different people see of the clients, the workflow and the
 * note for today. Each test runs against a server that is started before it and closed after it.
 * People are picked by number: 1 acts as the owner, 4 as a member and 6 as a guest.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { clientId } from '../demo/ids.ts';
import { signIn } from '../signIn.ts';
import { type Sandbox, startSandbox } from '../startSandbox.ts';

let server: Sandbox;
// void drops the value of the assignment, so the hook hands nothing to Vitest, which would treat a
// returned function as a cleanup.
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
  // The member gets the same client, with the rates present but null rather than left out.
  expect(await clientsOf(4)).toContainEqual(
    expect.objectContaining({
      id: clientId(1),
      default_client_rate: null,
      users: [expect.anything(), expect.objectContaining({ id: 1004, default_user_rate: null })],
    }),
  );
  // toMatchObject also compares the length of a list, so a second client would fail the test.
  expect(await clientsOf(6)).toMatchObject([{ id: clientId(1) }]);
});

it('keeps the workflow as its owner orders it, for everybody', async () => {
  const [owner, member] = [await signIn(server, 1), await signIn(server, 4)];
  const { statuses } = (await owner('GET status-list')) as unknown as { statuses: { value: string }[] };
  // Reversing shows that the order is kept, and slice(1) drops one status, so that the member's
  // list below has 12 left of 13.
  const turned = statuses.toReversed().slice(1);
  expect(await owner('PUT status-list/update/all', turned)).toMatchObject({
    statuses: turned.map(({ value }, order) => ({ value, order })),
  });
  expect((await member('GET status-list')).statuses).toHaveLength(12);
});

const open = { value: 'open', title: 'TODO' };
// Each row gives the words for the test's name, the list to send and a pattern for the message.
it.each([
  ['no status at all', [], /at least one/],
  ['two of one value', [open, open], /two statuses "TODO"/],
  ['a stage without its next step', [open, { value: 'qa', title: 'QA', parent_value: 'done' }], /"QA".*comes next/],
])('refuses a workflow with %s', async (_, rows, message) => {
  const owner = await signIn(server, 1);
  const before = await owner('GET status-list');
  expect(await owner('PUT status-list/update/all', rows)).toMatchObject({
    http: 422,
    message: expect.stringMatching(message),
  });
  // A refused list must leave the workflow as it was, with no part of it saved.
  expect(await owner('GET status-list')).toEqual(before);
});

it("keeps each person's own note for today", async () => {
  const [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
  expect(await theo('GET today_note')).toMatchObject({ notes: '' });
  await theo('POST today_note', { notes: '<p>Buy stamps</p>' });
  // The empty note is saved after the other person's, so a note shared by both would be wiped and
  // the next check would fail.
  await mara('POST today_note', { notes: '' });
  expect(await theo('GET today_note')).toMatchObject({ notes: '<p>Buy stamps</p>' });
  expect(await mara('GET today_note')).toMatchObject({ notes: '' });
});
