/*
 * Takes an expense row from preview to commit through a stubbed `fetch`.
 */
import { expect, test, vi } from 'vitest';
import { commitQuickBooksExpenses, previewQuickBooksExpenses } from './quickBooksImport.ts';

test('a row is read for the screen, once, and goes back to the server as it came', async () => {
  const sent = { qb_id: 9, date: '2026-03-02', amount: '12.50', AccountRef: { value: '41' } };
  // Both ids read as '9', so the two rows count as one, and the later, `sent`, is kept.
  const server = vi.fn<typeof fetch>(async () =>
    Response.json({ rows: [{ qb_id: '9' }, sent], stats: null, pagination: { has_more: false, next_cursor: null } }),
  );
  vi.stubGlobal('fetch', server);
  const preview = await previewQuickBooksExpenses();
  expect(preview).toMatchObject({ rows: [{ qb_id: '9', amount: 12.5 }], stats: null });
  // Pass the preview's own row objects: the raw rows are found by identity, not by id.
  await commitQuickBooksExpenses(preview.success ? preview.rows : []);
  expect(JSON.parse(String(server.mock.lastCall![1]!.body))).toEqual({ rows: [sent] });
});
