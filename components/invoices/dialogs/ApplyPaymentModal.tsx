/*
 * Opens a dialog on an invoice's payments, with one tab to enter a payment and one to list those
 * there are. The sums above the tabs are worked out from the invoice's payments at each render, so
 * they move once the opener takes in what onUpdateItem reports and passes the invoice down again.
 * The remaining balance also goes to the form for a new payment.
 */
import { balance, invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { ListDialog, ListFoot } from '#ui/dialogs/ListDialog.tsx';
import { hasFormDraft } from '#ui/forms/useFormDraft.ts';
import { Sum, Sums } from '#ui/lists/Sums.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { Money } from '../../presentation/Money.tsx';
import { InvoiceFacts } from './InvoiceFacts.tsx';
import { NEW_PAYMENT, NewPayment } from './NewPayment.tsx';
import { PaymentList } from './PaymentList.tsx';

interface ApplyPaymentModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly invoice: Invoice;
  /** What the client has to pay by the document in view, where the opener shows one; else the stored sum counts. */
  readonly amount?: number;
  /** Gets what has changed of the invoice, once the server has it. */
  readonly onUpdateItem: (changed: Partial<Invoice>) => void;
}

/** Records what came in for an invoice, and lists it. */
export function ApplyPaymentModal({ isOpen, ...props }: ApplyPaymentModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <PaymentDialog {...props} />
    </FadeOut>
  );
}

/**
 * Serves both as the tab's title and as the value of start, so the two must stay the same text.
 */
const LIST = 'Payment List';

function PaymentDialog({
  onClose,
  invoice,
  amount = invoiceAmount(invoice),
  onUpdateItem,
}: Omit<ApplyPaymentModalProps, 'isOpen'>) {
  const { paid, remaining } = balance(amount, invoice.payments);
  // The order of the entries matters: the signs are picked by position and the third entry is
  // drawn as the result. With 500 invoiced and 200 paid, the row reads 500 − 200 = 300.
  const sums = { 'Invoice Amount:': amount, Paid: paid, 'Remaining Balance': remaining };
  // A payment that was begun and not saved opens its own tab, so that the typed words are in view
  // again; otherwise the list comes first.
  return (
    <ListDialog
      title="Apply Payment"
      className="w-[1024px]"
      onClose={onClose}
      start={hasFormDraft(NEW_PAYMENT, invoice.id) ? NEW_PAYMENT : LIST}
      above={
        <div className="mb-4 flex flex-wrap items-end justify-between gap-x-8 gap-y-3 rounded-card bg-fill px-4 py-3">
          <InvoiceFacts invoice={invoice} />
          <Sums>
            {Object.entries(sums).map(([name, dollars], at) => (
              <Sum
                key={name}
                name={name}
                sign={([undefined, '−', '='] as const)[at]}
                isResult={at === 2}
                isLoading={false}
              >
                <Money amount={dollars} kind="clientRate" />
              </Sum>
            ))}
          </Sums>
        </div>
      }
      tabs={[
        {
          title: NEW_PAYMENT,
          content: <NewPayment invoice={invoice} remaining={remaining} onUpdateItem={onUpdateItem} onClose={onClose} />,
        },
        {
          title: LIST,
          content: (
            <>
              <PaymentList invoice={invoice} onUpdateItem={onUpdateItem} />
              <ListFoot />
            </>
          ),
        },
      ]}
    />
  );
}
