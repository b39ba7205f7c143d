/*
 * Draws the payments tab in the app with payments put into the store, and works it as a person
 * would: opening transactions, correcting a payment and adding to one. The server is replaced by a
 * spy on Requests.post where a test saves something. The tests cover the order of the rows and
 * what becomes of typed words when the tab, the list or the payment goes away.
 */
import { act, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Requests } from '#core/api/Requests.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleWorkerPayment } from '#testing/samples/workerPayment.ts';
import { hasFormDraft } from '#ui/forms/useFormDraft.ts';
import { PayablePaymentsTab } from './PayablePaymentsTab.tsx';

const showTimers = vi.fn();
const tab = (isShown = true) => (
  <PayablePaymentsTab isShown={isShown} isLoading={false} onShowTimersByPaymentId={showTimers} refresh={vi.fn()} />
);
const cells = (row: HTMLElement) =>
  within(row)
    .getAllByRole('cell')
    .map(({ textContent }) => textContent);

test('payments stand newest first, each with its own transactions below it', async () => {
  // They are handed over with the oldest first and one without a date, so the expected order can't
  // come from the store; the undated one ends up last.
  const payments = [
    sampleWorkerPayment({ id: 1, payed_at: null, type: null, check_no: null, amount: 0, status: 'UNPAID' }),
    sampleWorkerPayment({ id: 2, payed_at: '2026-01-04', type: 'usdc', check_no: '123456789012345678901' }, 20),
    sampleWorkerPayment({ id: 3, payed_at: '2026-01-05', amount: 385, left_amount: 135, status: 'UNPAID', fee: 2.4 }),
  ];
  const { user } = renderInApp(tab(), { state: { payments } });
  // Asked for anew each time, since opened transactions add rows. The first row is the header.
  const rows = () => screen.getAllByRole('row').slice(1);
  expect(rows().map((row) => cells(row).slice(0, 6))).toEqual([
    ['ACH', 'ACH-55207', '$385.00', '$135.00', '$2.40', '2026-01-05'],
    ['USDC', '12345678901234567890....', '$382.50', '', '', '2026-01-04'],
    ['-', '', '', '', '', ''],
  ]);

  // The lower payment is opened first: a line below the upper one would move it from row 1 to row
  // 2. Afterwards row 1 belongs to payment 3 and row 3 to payment 2.
  for (const at of [1, 0]) await user.click(within(rows()[at]!).getByRole('button', { name: /^Transactions/ }));
  expect(cells(rows()[1]!)).toEqual(['No transactions recorded yet.']);
  expect(cells(rows()[3]!).slice(0, 3)).toEqual(['WISE', 'WISE-1', '$20.00']);
  await user.click(screen.getByRole('button', { name: '$385.00' }));
  expect(showTimers).toHaveBeenCalledWith(3);
});

test('an open editor and what is typed there survive a change of tab and a list without that payment', async () => {
  const payments = [sampleWorkerPayment({ id: 1 }), sampleWorkerPayment({ id: 2, check_no: 'ACH-2' })];
  const { user, rerender, store } = renderInApp(tab(), { state: { payments } });
  await user.click(screen.getByRole('button', { name: 'Edit: ACH-2' }));
  const number = () => screen.findByRole<HTMLInputElement>('textbox', { name: 'Number' });
  await user.type(await number(), '0');
  // The component stays mounted and just its table goes, so the editor's state outlives the change
  // of tab.
  rerender(tab(false));
  expect(screen.queryByRole('table')).toBeNull();
  rerender(tab());
  expect((await number()).value).toBe('ACH-20');

  // Payment 2 leaves the list while it is being corrected. Its field goes with the row and comes
  // back with the typed number once the payment does.
  act(() => store.setItem('payments', payments.slice(0, 1)));
  expect(screen.queryByRole('textbox')).toBeNull();
  act(() => store.setItem('payments', payments));
  await vi.waitFor(async () => expect((await number()).value).toBe('ACH-20'));
  // Opening another payment must not drop the unsaved number silently.
  await user.click(screen.getByRole('button', { name: 'Edit: ACH-55207' }));
  expect(await screen.findByText('You have unsaved data.')).toBeDefined();
});

test('a refused transaction shows what is left of the payment by now', async () => {
  const payment = sampleWorkerPayment({ id: 3, left_amount: 135, status: 'UNPAID' });
  // The reload of the list is answered with 35 left and any other post is refused, as if somebody
  // else had paid 100 of the 135 meanwhile.
  vi.spyOn(Requests.prototype, 'post').mockImplementation(async (path) =>
    path === 'payable-timers'
      ? { success: true, timers: [], payments: [{ ...payment, left_amount: 35 }] }
      : { success: false, status: 409, message: 'Only $35.00 of this payment are left.' },
  );
  const { user } = renderInApp(tab(), { state: { payments: [payment] } });
  await user.click(screen.getByRole('button', { name: /^Add Payment/ }));
  await user.click(await screen.findByRole('button', { name: 'Save' }));
  await screen.findByText('Only $35.00 of this payment are left.');
  // getByText compares the whole text of an element, so the sentence of the refusal, which also
  // has this amount in it, doesn't match.
  await vi.waitFor(() => screen.getByText('$35.00'));
});

test('who corrects a payment that was deleted meanwhile reads once more what they typed', async () => {
  // Every post brings a list without payments, so payment 4 no longer exists as far as the tab can
  // tell.
  vi.spyOn(Requests.prototype, 'post').mockResolvedValue({ success: true, timers: [], payments: [] });
  const { user } = renderInApp(tab(), { state: { payments: [sampleWorkerPayment({ id: 4 })] } });
  await user.click(screen.getByRole('button', { name: /^Edit/ }));
  // Typing goes on at the end of "ACH-55207", and Enter submits the form among the row's actions.
  await user.type(await screen.findByRole('textbox', { name: 'Number' }), '-B{Enter}');
  await screen.findByText('This payment has been deleted meanwhile. You had typed “ACH-55207-B”.');
  expect(screen.queryByRole('textbox')).toBeNull();
  // The draft has to go too, as there is no payment left that it could be restored to.
  expect(hasFormDraft('Edit Payment', 4)).toBe(false);
});
