/*
 * Drives the dialog for worker payments through its visible fields and buttons, then checks what
 * reaches `onCreatePayment` and whether `onClose` follows. The two mocks are shared by the tests
 * and reset before each, while `open` renders either mode with defaults that a test overrides.
 * Between them the tests follow a payment from typing through validation and the question about
 * the rest to sending, and on to a refusal, a lost answer or a restored draft.
 */
import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Unanswered } from '#core/api/createOnce.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { TimesheetPaymentModal } from './TimesheetPaymentModal.tsx';

const onCreatePayment = vi.fn();
const onClose = vi.fn();
const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });
const button = (name: string) => screen.getByRole('button', { name });

// A reset mock returns undefined, which the dialog takes as no refusal, so it closes. Tests that
// need a refusal or a lost answer set that up themselves.
beforeEach(() => void [onCreatePayment, onClose].forEach((mock) => mock.mockReset()));

const THEO = { id: 1002, name: 'Theo', lacksRate: false };
/**
 * What was typed is kept under `of`, so a test that reopens the dialog to find its draft must pass
 * the same one again.
 */
const open = (mode: 'create' | 'transaction' = 'create', owed = 742.5, of = '7', payees = [THEO]) =>
  renderInApp(
    mode === 'create' ? (
      <TimesheetPaymentModal isOpen pay_amount={owed} {...{ of, payees, onCreatePayment, onClose }} />
    ) : (
      <TimesheetPaymentModal isOpen pay_amount={owed} {...{ of, mode, onCreatePayment, onClose }} />
    ),
  );

test('Enter saves a payment only once something was typed', async () => {
  const { user } = open();
  // The amount is prefilled, so the form would be valid here; Enter does nothing because
  // `savesOnEnter` follows `isChanged`.
  await user.type(field('Amount'), '{Enter}');
  expect(onCreatePayment).not.toHaveBeenCalled();

  await user.type(field('Transaction ID'), 'ACH-55342{Enter}');
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(onCreatePayment).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ type: 'other', check_no: 'ACH-55342', amount: 742.5, fee: 0 }),
    expect.anything(),
  );
});

test('a refused payment stays as it was typed, and closing asks', async () => {
  const { user } = open();
  onCreatePayment.mockResolvedValue({ message: 'These timers are paid already.' });
  await user.selectOptions(screen.getByRole('combobox', { name: 'Payment Type' }), 'Check');
  await user.type(field('Check Number'), '2264');
  expect(screen.getByLabelText('Check Date')).toBeDefined();
  await user.click(button('Save'));
  expect(await screen.findByText('These timers are paid already.')).toBeDefined();
  expect(field('Check Number').value).toBe('2264');

  await user.click(button('Cancel'));
  expect(await screen.findByText('You have unsaved data.')).toBeDefined();
  expect(onClose).not.toHaveBeenCalled();
});

// An emptied amount falls back to the 742.5 owed. 800 is more than that, so no rest is left to ask
// about, and -500 stops at validation before anything is sent.
test.each([
  ['', 742.5],
  ['800', 800],
  ['-500', undefined],
])('without payment info, the amount "%s" pays %s', async (typed, amount) => {
  const { user } = open();
  await user.clear(field('Amount'));
  if (typed) await user.type(field('Amount'), typed);
  await user.click(button('Save Without Payment Info'));
  if (amount === undefined) {
    await screen.findByText('Enter an amount like 87.50.');
    expect(onCreatePayment).not.toHaveBeenCalled();
  } else {
    await waitFor(() => expect(onClose).toHaveBeenCalled());
    expect(onCreatePayment.mock.lastCall?.[0]).toEqual({ amount, skip_payment_info: true });
  }
});

// With 500 typed of 742.5, "later" records the full 742.5 and sends 500, or the 20 typed as the
// amount to send. "Never" keeps 500 as the amount.
test.each([
  ['Save', 'Pay it later', '', { amount: 742.5, amount_to_send: 500 }],
  ['Save', 'Pay it later', '20', { amount: 742.5, amount_to_send: 20 }],
  ['Save', 'Never pay it', '20', { amount: 500, amount_to_send: 20 }],
  ['Save Without Payment Info', 'Pay it later', '', { amount: 742.5, amount_to_send: 500, skip_payment_info: true }],
  ['Save Without Payment Info', 'Never pay it', '', { amount: 500, skip_payment_info: true }],
])(
  '"%s" below what was earned asks for the rest, not again after a lost answer: "%s" with "%s" to send',
  async (save, answer, toSend, sent) => {
    const { user } = open();
    // Setting `unanswered` marks the try as sent without a known outcome. This holds for one call;
    // the next returns undefined and closes the dialog.
    onCreatePayment.mockImplementationOnce(async (_details, unanswered: Unanswered<string>) => {
      unanswered.set('{}');
      return { message: 'No answer.' };
    });
    await user.clear(field('Amount'));
    await user.type(field('Amount'), '500');
    if (toSend) await user.type(field('Amount to send'), toSend);
    await user.click(button(save));
    const question = await screen.findByRole('alertdialog', { name: 'Pay the other $242.50 later?' });
    await user.click(within(question).getByRole('button', { name: 'Cancel' }));
    // Cancelling the question makes `settleRest` return undefined, so the save ends before
    // anything is sent.
    expect(onCreatePayment).not.toHaveBeenCalled();

    await user.click(button(save));
    await user.click(await screen.findByRole('button', { name: answer }));
    await screen.findByText('No answer.');
    // The kept try and the unchanged sum "500 of 742.5" let `settleRest` reuse the earlier answer.
    // A new question would leave this save waiting, and `onClose` would not be called.
    await user.click(button(save));
    await waitFor(() => expect(onClose).toHaveBeenCalled());
    expect(onCreatePayment.mock.calls.map(([details]) => details)).toEqual([
      expect.objectContaining(sent),
      expect.objectContaining(sent),
    ]);
  },
);

test('several people get all, so nothing is asked, and who has no rate is named with the way to it', async () => {
  // Two payees make `settleRest` return early, although 500 is less than 742.5.
  const { user } = open('create', 742.5, '9', [THEO, { id: 1003, name: 'Ola', lacksRate: true }]);
  expect(screen.getByRole('link', { name: 'Ola' }).getAttribute('href')).toBe('/users?company_user_id=1003');
  await user.clear(field('Amount'));
  await user.type(field('Amount'), '500');
  await user.click(button('Save'));
  await waitFor(() => expect(onCreatePayment).toHaveBeenCalled());
});

test('a transaction has neither an amount to send nor a way around its details', () => {
  open('transaction');
  expect(screen.getByRole('dialog', { name: 'Add Payment' })).toBeDefined();
  expect(screen.queryByRole('textbox', { name: 'Amount to send' })).toBeNull();
  expect(screen.queryByRole('button', { name: 'Save Without Payment Info' })).toBeNull();
});

test('an amount and a day that were typed are back, though less is owed by then', async () => {
  const { user, unmount } = open('transaction', 135, '8');
  await user.clear(field('Amount'));
  await user.type(field('Amount'), '35.25');
  fireEvent.change(screen.getByLabelText('Transaction Date'), { target: { value: '2026-06-30' } });
  unmount();
  // The same title and `of` find the draft again. Without it the amount would start at the 99.75
  // now owed.
  open('transaction', 99.75, '8');
  await screen.findByText('What you typed is back.');
  expect(field('Amount').value).toBe('35.25');
  expect(screen.getByLabelText<HTMLInputElement>('Transaction Date').value).toBe('2026-06-30');
});
