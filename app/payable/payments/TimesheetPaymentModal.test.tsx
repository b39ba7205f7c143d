import { fireEvent, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { TimesheetPaymentModal } from './TimesheetPaymentModal.tsx';

const onCreatePayment = vi.fn();
const onClose = vi.fn();
const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });
const button = (name: string) => screen.getByRole('button', { name });

beforeEach(() => void [onCreatePayment, onClose].forEach((mock) => mock.mockReset()));

const open = (mode: 'create' | 'transaction' = 'create', owed = 742.5, of = '7') =>
  renderInApp(<TimesheetPaymentModal isOpen pay_amount={owed} {...{ of, mode, onCreatePayment, onClose }} />);

test('Enter saves a payment only once something was typed', async () => {
  const { user } = open();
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

test.each([
  ['', 742.5],
  ['500', 500],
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
  open('transaction', 99.75, '8');
  await screen.findByText('What you typed is back.');
  expect(field('Amount').value).toBe('35.25');
  expect(screen.getByLabelText<HTMLInputElement>('Transaction Date').value).toBe('2026-06-30');
});
