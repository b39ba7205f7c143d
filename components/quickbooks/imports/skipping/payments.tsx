/*
 * Describes the import of payments to SkippingImport, which lists them and sends those left in. A
 * payment hangs on its invoice: while that one isn't imported, the row stays blocked and its cell
 * says so.
 */
import { Money } from '#components/presentation/Money.tsx';
import { counted } from '#core/lib/counted.ts';
import type { QuickBooksPayment } from '#core/records/accounting.ts';
import {
  commitQuickBooksPayments,
  type Counts,
  idOfPayment,
  previewQuickBooksPayments,
} from '#core/services/quickBooksImport.ts';
import { Found } from '../Found.tsx';
import { NotImported } from './NotImported.tsx';
import type { SkippingKind } from './SkippingImport.tsx';

type PaymentCounts = Counts<'fetched' | 'already_imported' | 'standalone_skipped' | 'invoice_not_imported'>;

/**
 * Has no `startsSkipped`, so a payment that isn't blocked is included until somebody skips it.
 */
export const PAYMENTS: SkippingKind<QuickBooksPayment, PaymentCounts> = {
  noun: 'payment',
  preview: previewQuickBooksPayments,
  commit: commitQuickBooksPayments,
  idOf: idOfPayment,
  isBlocked: ({ invoice_not_imported }) => invoice_not_imported,
  blockedText: 'Skipped',
  // Gives "payment of #7, 2026-03-02", or "payment of 2026-03-02" where there is no invoice
  // number.
  nameOf: ({ date, invoice_number }) => `payment of ${invoice_number ? `#${invoice_number}, ` : ''}${date}`,
  // A missing `fetched` counts as none. The warning tells the person which import to run first to
  // unblock the rows.
  summary: ({ fetched, already_imported, standalone_skipped, invoice_not_imported }) => (
    <>
      Fetched {counted(fetched ?? 0, 'QuickBooks payment')}.
      <Found count={already_imported}>already imported (skipped).</Found>
      <Found count={standalone_skipped}>
        weren't tied to any invoice (skipped — these would be client credits we don't model yet).
      </Found>
      <Found count={invoice_not_imported} warning="can't be imported yet">
        — their QuickBooks invoice hasn't been imported into Tallowmere. Run the invoice import first.
      </Found>
    </>
  ),
  columns: [
    {
      head: 'Date',
      width: 112,
      onPhone: 'fact',
      cell: ({ sent: { date } }) => <span className="tlm-num">{date}</span>,
    },
    {
      head: 'Invoice',
      width: 200,
      grows: true,
      onPhone: 'title',
      // Goes by the number and not by `isBlocked`, so the text depends on whether there is a
      // number to show.
      cell: ({ sent: { invoice_number } }) =>
        invoice_number ? (
          <span className="tlm-num">#{invoice_number}</span>
        ) : (
          <NotImported>QB invoice not imported</NotImported>
        ),
    },
    {
      head: 'Amount',
      width: 112,
      kind: 'number',
      onPhone: 'key',
      cell: ({ sent: { amount } }) => <Money amount={amount} kind="clientRate" format="plain" />,
    },
    { head: 'Type', width: 112, onPhone: 'fact', cell: ({ sent: { type } }) => type },
    {
      head: 'Ref',
      width: 112,
      onPhone: 'fact',
      // Check numbers may wrap anywhere, so a long one doesn't burst the narrow column; a dash
      // marks a payment without one.
      cell: ({ sent: { check_no } }) =>
        check_no ? <span className="tlm-num wrap-anywhere">{check_no}</span> : <span className="text-ink-3">—</span>,
    },
  ],
};
