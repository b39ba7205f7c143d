/*
 * Describes the table of payments column by column: its head, its place on a phone and how a cell
 * is drawn from a payment. The function needs only the two steps behind the buttons; sums and
 * invoice numbers come from the helpers that belong to the sorting and filtering. Missing values
 * mostly become a dash.
 */
import { Pencil, Trash2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { ClientMark } from '#components/clients/ClientMark.tsx';
import { useColleague } from '#components/people/useColleague.ts';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { Money } from '#components/presentation/Money.tsx';
import { readInstant } from '#core/lib/time.ts';
import type { ClientPayment } from '#core/records/invoice.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import type { Column } from '#ui/lists/column.ts';
import { leftAmount, paidInvoices, type PaymentOrder } from './listPayments.ts';

interface PaymentSteps {
  readonly edit: (payment: ClientPayment) => void;
  readonly remove: (payment: ClientPayment) => void;
}

/**
 * Ties a column to an order that listPayments knows. Columns without a key, such as the creator
 * and the actions, offer none.
 */
type PaymentColumn = Column<ClientPayment> & { readonly sortKey?: PaymentOrder['key'] };

const NONE = <span className="text-ink-3">-</span>;

export const clientPaymentColumns = ({ edit, remove }: PaymentSteps): readonly PaymentColumn[] => [
  {
    head: 'Type',
    sortKey: 'type',
    width: 84,
    onPhone: 'off',
    // A payment without a type is shown as CHECK; 'ach' becomes ACH.
    cell: ({ type }) => <span className="tlm-badge">{(type ?? 'check').toUpperCase()}</span>,
  },
  {
    head: 'Client',
    sortKey: 'client',
    width: 176,
    grows: true,
    onPhone: 'title',
    cell: ({ client }) =>
      client ? (
        <span className="flex items-center gap-2 font-medium">
          <ClientMark color={client.color} isRound />
          <span className="truncate" title={client.name}>
            {client.name}
          </span>
        </span>
      ) : (
        <span className="text-ink-3">Unassigned</span>
      ),
  },
  {
    head: 'Check# / Txn ID',
    sortKey: 'check_no',
    width: 152,
    onPhone: 'off',
    cell: ({ check_no }) => (check_no ? <span className="wrap-anywhere">{check_no}</span> : NONE),
  },
  {
    head: 'Invoices',
    sortKey: 'invoices',
    width: 160,
    onPhone: 'fact',
    cell(payment) {
      const numbers = paidInvoices(payment);
      if (numbers.length === 0) return NONE;
      // The numbers alone don't tell the status, so those of voided invoices are gathered first.
      // The empty array makes flatMap skip the other parts, including any whose invoice is
      // missing.
      const voided = new Set(
        payment.invoice_payments.flatMap(({ invoice }) => (invoice?.status === 'voided' ? invoice.invoice_id : [])),
      );
      // A number can serve as key because paidInvoices names an invoice once, even if two parts of
      // the payment went to it.
      return numbers.map((number) => (
        <span key={number} className={`tlm-badge mr-1 ${voided.has(number) ? 'badge-warning' : 'badge-info'}`}>
          {voided.has(number) ? `on voided invoice ${number}` : `#${number}`}
        </span>
      ));
    },
  },
  {
    head: 'Amount',
    sortKey: 'amount',
    width: 112,
    kind: 'number',
    onPhone: 'key',
    cell: ({ amount }) => <Money amount={amount} kind="clientRate" className="font-semibold" />,
  },
  {
    head: 'Left Amount',
    sortKey: 'left_amount',
    width: 116,
    kind: 'number',
    onPhone: 'fact',
    cell: (payment) => <LeftAmount left={leftAmount(payment)} />,
  },
  {
    head: 'Created By',
    width: 100,
    onPhone: 'off',
    cell: ({ company_user_id }) => (company_user_id ? <Creator id={company_user_id} /> : NONE),
  },
  {
    head: 'Payment Date',
    sortKey: 'payment_date',
    width: 128,
    onPhone: 'fact',
    // Cuts the day out of the text without reading it as a point in time, so no time zone can
    // shift it. The creation time below is read as an instant instead.
    cell: ({ payment_date }) => (payment_date ? <Day>{payment_date.slice(0, 10)}</Day> : NONE),
  },
  {
    head: 'Created At',
    sortKey: 'created_at',
    width: 108,
    onPhone: 'off',
    cell: ({ created_at }) => <Day>{readInstant(created_at)?.format('YYYY-MM-DD')}</Day>,
  },
  {
    head: <span className="block text-right">Actions</span>,
    width: 84,
    kind: 'controls',
    onPhone: 'end',
    cell(payment) {
      const { client, check_no, payment_date } = payment;
      // Tells the buttons of different rows apart, as in 'Birch & Co, b7'. An empty number falls
      // back to the payment date, and absent parts leave no stray comma.
      const subject = [client?.name, check_no || payment_date].filter(Boolean).join(', ');
      return (
        <span className="-my-1 flex justify-end">
          <IconButton Icon={Pencil} label="Edit" subject={subject} onClick={() => edit(payment)} />
          <IconButton Icon={Trash2} label="Delete" subject={subject} onClick={() => remove(payment)} />
        </span>
      );
    },
  },
];

const Day = ({ children }: { readonly children: ReactNode }) => <span className="tlm-num">{children}</span>;

function LeftAmount({ left }: { readonly left: number }) {
  // Comparing with exactly 0 works because leftAmount counts in whole cents: 90.30 less 30.10 and
  // 60.20 is 0, with no tiny remainder.
  if (left === 0) {
    return (
      <span role="img" aria-label="Fully applied" className="font-semibold text-success-ink">
        ✓
      </span>
    );
  }
  // Below 0 more was applied than paid: 1000 with 1200 applied leaves -200. Above 0 some is still
  // to be applied.
  const className = `font-semibold ${left < 0 ? 'text-danger-ink' : 'text-warning-ink'}`;
  return <Money amount={left} kind="clientRate" className={className} />;
}

/**
 * A component of its own, since useColleague is a hook and a cell is a plain function that may run
 * for some rows and not for others.
 */
function Creator({ id }: { readonly id: number }) {
  return <UserAvatar user={useColleague(id)} size="sm" className="-my-1" />;
}
