/*
 * Draws the status as a button to change it and, below, a mark for money that is late. The invoice
 * from the list goes through `useEdited` first, and both parts read what comes out. A picked
 * status goes to `chooseRowStatus`, which reports the outcome through `steps`; nothing is stored
 * here.
 */
import { StatusButton } from '#components/invoices/edits/StatusButton.tsx';
import { invoiceEdits } from '#components/invoices/invoiceEdits.ts';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { isInvoiceOverdue } from '#core/contracts/overdue.ts';
import { balance, invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { readDay } from '#core/lib/time.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { chooseRowStatus } from './chooseRowStatus.ts';
import type { InvoiceRowSteps } from './useInvoiceColumns.tsx';

interface StatusCellProps {
  readonly invoice: Invoice;
  readonly steps: InvoiceRowSteps;
}

/** How far an invoice has got, and whether its money is late. Mailing locks an invoice, which is paid after that. */
export function StatusCell({ invoice: stored, steps }: StatusCellProps) {
  useToday(); // an invoice is overdue from midnight on
  const moneyText = useMoneyText();
  const invoice = useEdited(invoiceEdits, stored.id, stored);
  const { status, invoice_id, due_date } = invoice;
  // What is left decides about the mark, not the status: with 100 to pay and 100 paid it is 0, and
  // a date long past shows nothing. The tooltip's `!` needs `isInvoiceOverdue` to be false without
  // a readable due date.
  const { remaining } = balance(invoiceAmount(invoice), invoice.payments);
  return (
    <>
      <StatusButton
        status={status}
        subject={invoice_id}
        className="w-20 justify-between"
        isColoured
        onPick={(chosen) => void chooseRowStatus(invoice, chosen, steps, moneyText)}
      />
      {remaining > 0 && isInvoiceOverdue(invoice) && (
        <small className="mt-0.5 text-danger-ink">
          <HoverTooltip text={`Due ${readDay(due_date)!.format('MMM DD YYYY')} — past due`}>Overdue</HoverTooltip>
        </small>
      )}
    </>
  );
}
