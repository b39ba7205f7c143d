/*
 * Takes the search modal through one session against a stubbed `fetch`: a search with nothing
 * typed, one that finds something, a close and reopen, then a refused search. The order matters,
 * since the vendor typed for the second search must outlast the reopening and is sent again by the
 * last request.
 */
import { screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { FindMissingTransactionModal } from './FindMissingTransactionModal.tsx';

const results = {
  Purchase: { scanned: 14, matches: [] },
  BillPayment: { scanned: 3, matches: [{ qb_id: 'B-211', date: '2026-11-18', amount: '1095.4', vendor: 'Bayberry' }] },
  Check: { matches: [], error: 'No answer from QuickBooks.' },
};

test('what was typed and found stays until its host goes; a failure takes the place of what was found', async () => {
  const server = vi.fn<typeof fetch>(async () => Response.json({ success: true, verdict: 'Found it.', results }));
  vi.stubGlobal('fetch', server);
  const modal = (isOpen: boolean) => <FindMissingTransactionModal isOpen={isOpen} onClose={() => {}} />;
  const { user, rerender } = renderInApp(modal(true));
  await user.click(screen.getByRole('button', { name: 'Search QuickBooks' }));
  await screen.findByText('Specify at least one of: date, amount, vendor.');
  expect(server).not.toHaveBeenCalled();

  await user.type(screen.getByLabelText('Vendor (substring)'), 'bay{Enter}');
  await screen.findByText('Found it.');
  // The untouched days go along as 3, and the fields left empty don't appear in the address at
  // all.
  expect(String(server.mock.lastCall![0])).toMatch(/diagnose-transaction\?days=3&vendor=bay$/);
  within(screen.getByRole('table', { name: 'Found as BillPayment' })).getByText('$1,095.40');
  // This kind came without `scanned`, which shows as 0, and its error stands where the number of
  // matches would be.
  expect(screen.getByRole('row', { name: /^Check/ }).textContent).toBe('Check0error');
  screen.getByText('No answer from QuickBooks.');

  rerender(modal(false));
  rerender(modal(true));
  screen.getByDisplayValue('bay');
  screen.getByText('Found it.');

  server.mockResolvedValue(Response.json({ success: false }, { status: 422 }));
  await user.click(screen.getByRole('button', { name: 'Search QuickBooks' }));
  await screen.findByText('Diagnostic failed.');
  expect(screen.queryByText('Found it.')).toBeNull();
});
