import { screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test } from 'vitest';
import type { Amount } from '#core/records/amount.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { InvoiceBarStrip } from './InvoiceBarStrip.tsx';

const COLORS = { open: 'red', sent: 'gold', paid: 'green', voided: 'purple' };
const invoice = (number: string, amount: Amount, status: InvoiceStatus | '' = 'paid') => ({
  invoice_id: invoiceNumber(number),
  amount,
  status,
  date: '2026-11-02',
});
const show = (...details: ReturnType<typeof invoice>[]) =>
  renderInApp(<InvoiceBarStrip details={details} colors={COLORS} />);

test.each([
  [499.99, '1px'],
  [500, '1px'],
  [750, '0.5px'],
  ['1500.00', '2px'],
  [5000, '9px'],
])('an invoice of %s is %s wide', (amount, width) => {
  show(invoice('7', amount));
  expect((screen.getByRole('link').firstChild as HTMLElement).style.width).toBe(width);
});

test('each bar opens its invoice and tells of it, also by keyboard', async () => {
  const user = userEvent.setup();
  show(invoice('2043', 8400, 'sent'), invoice('2044', '12.5', ''));
  const [sent, voided] = screen.getAllByRole('link');
  expect(sent!.getAttribute('href')).toBe('/invoice/2043');
  expect((voided!.firstChild as HTMLElement).style.backgroundColor).toBe('purple');

  await user.hover(sent!);
  expect(screen.getByRole('tooltip').textContent).toBe('#2043 | $8,400.00 | sent | 2026-11-02');
  await user.unhover(sent!);
  expect(screen.queryByRole('tooltip')).toBeNull();

  await user.keyboard('{Tab}{ArrowRight}');
  expect(document.activeElement).toBe(voided);
  expect(screen.getByRole('tooltip').textContent).toBe('#2044 | $12.50 | voided | 2026-11-02');
  await user.keyboard('{Tab}');
  expect(document.activeElement).toBe(document.body);
});
