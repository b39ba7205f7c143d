/*
 * Sends requests to the expense routes as a signed-in owner and checks what comes back. A sandbox
 * with 300 expenses and its clock set to 2026-08-05 starts before each test, so what one test adds
 * or deletes is gone in the next. Some tests look for demo records by their notes.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Expense } from '#core/records/expense.ts';
import { testClock } from '../../clock.ts';
import { clientId, projectId } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask; // an owner
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z'), expenses: 300 });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

const list = (query: Readonly<Record<string, unknown>>) =>
  mara<{ rows: Expense[]; matching: number }>('GET expenses', query);

it('takes an expense that somebody adds by hand, and no other', async () => {
  const sent = { expense: '12.50', notes: 'Parking', report_at: '2026-08-04', is_paid: '1' };
  const place = { project_id: projectId(2), client_id: clientId(2) };
  const added = await mara<{ expense: Expense }>('POST expenses', { ...sent, ...place });
  expect(added.expense).toMatchObject({
    ...place,
    expense: 12.5,
    notes: 'Parking',
    kind: null,
    remaining_amount: 12.5,
  });
  // Each entry replaces one field of a request that was accepted above, so the refusal can come
  // from that field alone.
  const refused = [
    { expense: 0 },
    { expense: -3 },
    { expense: 1.234 },
    { report_at: '2026-02-30' },
    { client_id: 'c9' },
  ];
  for (const fault of refused)
    expect(await mara('POST expenses', { ...sent, ...fault })).toMatchObject({ success: false });
  // Both ends of a period are included, so the same day twice finds that one day. The search is in
  // lower case although the note isn't.
  expect(await list({ source: 'manual', q: 'parking', from: '2026-08-04', to: '2026-08-04' })).toMatchObject({
    rows: [added.expense],
  });
});

it('counts what was spent for a deleted project as unattached, and says so', async () => {
  const names = async (status: string) => (await list({ status })).rows.map(({ notes }) => notes);
  expect(await names('attached')).toContain('Drawings for the trail signs');
  await mara(`DELETE projects/${projectId(1)}`);
  expect(await names('attached')).not.toContain('Drawings for the trail signs');
  // The expense loses its project but still names its client.
  const { rows } = await list({ status: 'unattached', q: 'trail signs', kind: 'labor' });
  expect(rows).toMatchObject([{ notes: 'Drawings for the trail signs', project_id: null, client_id: clientId(1) }]);
});

it('has a long list of imported expenses to try, few of them sorted', async () => {
  const { matching, rows } = await list({ limit: 200 });
  // The limit cuts the rows and leaves the count alone: 200 of 300 come back, newest first.
  expect([matching, rows.length, rows[0]!.report_at]).toEqual([300, 200, '2026-08-05']);
  expect((await list({ kind: 'none' })).matching).toBeGreaterThan(200);
});
