import { isStillThere } from '#core/api/isStillThere.ts';
import { readInstant } from '#core/lib/time.ts';
import type { Invoice, InvoicePayment } from '#core/records/invoice.ts';
import { deleteInvoicePayment } from '#core/services/invoicePayments.ts';
import { useConfirmDelete } from '#ui/dialogs/useConfirmDelete.ts';
import type { Column } from '#ui/lists/column.ts';
import { EditableTable } from '#ui/lists/EditableTable.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { useColleague } from '../../people/useColleague.ts';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { Money } from '../../presentation/Money.tsx';
import { useMoneyText } from '../../presentation/useMoneyText.ts';
import { EDITED_PAYMENT, EditedPayment } from './EditedPayment.tsx';

const COLUMNS: readonly Column<InvoicePayment>[] = [
  {
    head: 'Type',
    width: 96,
    onPhone: 'title',
    cell: ({ type }) => <span className="tlm-badge">{(type ?? 'check').toUpperCase()}</span>,
  },
  { head: 'Number', width: 120, grows: true, onPhone: 'whole', cell: ({ check_no }) => check_no },
  {
    head: 'Amount',
    width: 116,
    kind: 'number',
    onPhone: 'key',
    cell: ({ amount }) => <Money amount={amount} kind="clientRate" className="font-semibold" />,
  },
  {
    head: 'Fee',
    width: 88,
    kind: 'number',
    onPhone: 'fact',
    cell: ({ fee }) => <Money amount={fee ?? 0} kind="clientRate" className={fee ? '' : 'text-ink-3'} />,
  },
  { head: 'Payment Date', width: 120, onPhone: 'fact', cell: ({ check_date }) => check_date?.slice(0, 10) },
  {
    head: 'Created By',
    width: 96,
    onPhone: 'off',
    cell: ({ company_user_id }) => <Recorder id={company_user_id} />,
  },
  {
    head: 'Created At',
    width: 112,
    onPhone: 'off',
    cell: ({ created_at }) => readInstant(created_at)?.format('YYYY-MM-DD'),
  },
];

function Recorder({ id }: { readonly id: InvoicePayment['company_user_id'] }) {
  const person = useColleague(id);
  return person && <UserAvatar user={person} size="sm" className="-my-1" />;
}

const nameOf = ({ check_no, check_date, id }: InvoicePayment) => check_no || check_date || String(id);

interface PaymentListProps {
  readonly invoice: Invoice;
  readonly onUpdateItem: (changed: Partial<Invoice>) => void;
}

/** What an invoice received so far. */
export function PaymentList({ invoice, onUpdateItem }: PaymentListProps) {
  const ask = useConfirmDelete();
  const moneyText = useMoneyText();
  const { payments, status } = invoice;

  const remove = (payment: InvoicePayment) =>
    ask({
      title: 'Delete this payment?',
      message: `${moneyText(payment.amount, 'clientRate')} will no longer count as received.${status === 'paid' ? ' The invoice stays “Paid”.' : ''}`,
      async onConfirm() {
        const answer = await deleteInvoicePayment(payment.id);
        if (isStillThere(answer)) return toastFailure(answer, 'Failed to delete payment.');
        onUpdateItem({ payments: payments.filter(({ id }) => id !== payment.id) });
        toastSuccess('Delete payment successfully.');
      },
    });
  return (
    <EditableTable
      label="Payments"
      columns={COLUMNS}
      rows={payments}
      empty="No list exist"
      nameOf={nameOf}
      formName={EDITED_PAYMENT}
      form={(payment, close) => (
        <EditedPayment
          payment={payment}
          onSaved={(saved) => onUpdateItem({ payments: payments.map((one) => (one.id === saved.id ? saved : one)) })}
          onClose={close}
        />
      )}
      onDelete={remove}
    />
  );
}
