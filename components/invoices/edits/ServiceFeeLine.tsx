/*
 * Shows the invoice's service fee and the two fields that set it, a percentage and a flat sum in
 * dollars. Each field checks and reads its text here, then saves only its own part through
 * changeFee, along with the value it replaces. The resulting fee comes from the document's sums
 * and is shown when above 0, on a fixed invoice too, where the fields are left out.
 */
import { findMoneyError, readAmount } from '#core/lib/money.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import { useInvoice } from '../document/invoiceContext.ts';
import { InvoiceMoney } from '../document/InvoiceMoney.tsx';
import { changeFee } from './changeInvoice.ts';

/**
 * The limit itself is allowed: 99 passes and 100 is refused.
 */
const MOST_PERCENT = 99;

/**
 * The condition joins both tests before the choice: a text that is no valid amount, or one above
 * the limit, gets the same message. A text without an amount counts as 0 in the second test.
 */
const findPercentError = (typed: string) =>
  findMoneyError(typed) || Number(readAmount(typed) ?? 0) > MOST_PERCENT ? 'Enter 0 to 99 percent.' : undefined;

/** Nothing is no fee. */
const readFee = (typed: string) => readAmount(typed) ?? 0;

/**
 * Used both for the value that the field starts from and for reading the fee out of an invoice
 * later, so an unset fee and a fee of 0 count as the same.
 */
const percentOf = ({ service_fee_percent }: Invoice) => service_fee_percent ?? 0;
const flatOf = ({ service_fee_flat }: Invoice) => service_fee_flat ?? 0;

/** As wide as its figure, until it is edited. What is wrong needs more room. */
const FIELD = `has-[[data-edit-field]]:mx-2 has-[[data-edit-field]]:w-9
  **:[[role=alert]]:-ml-17 **:[[role=alert]]:w-max **:[[role=alert]]:text-left`;

/**
 * Neither null nor 0 is written out, which leaves room for the placeholder 0; a fee of 2.5 gives
 * "2.5".
 */
const text = (fee: number | null) => (fee ? String(fee) : '');

/** The fee that a payment service takes, with the fields that set it. */
export function ServiceFeeLine() {
  const open = useInvoice();
  const { service_fee_percent, service_fee_flat } = open.content.invoice;
  // What both fields share. It is spread before each field's own props, which would win if a name
  // occurred twice.
  const field = {
    read: readFee,
    placeholder: '0',
    failureText: "Couldn't save the service fee. Try again.",
    className: 'tlm-quiet-input tlm-target tlm-num w-auto',
  };
  return (
    <div className="no-print">
      <span className="flex items-baseline gap-1 whitespace-nowrap">
        <span className="mr-3">Service Fee</span>
        {!open.isFixed && (
          <>
            <span className={FIELD}>
              <EditableCell
                {...field}
                label="Service fee in percent"
                value={percentOf(open.content.invoice)}
                text={text(service_fee_percent)}
                findError={findPercentError}
                save={async (percent, from) =>
                  changeFee(open, { service_fee_percent: percent }, { from, read: percentOf })
                }
              />
            </span>
            % +
            <span className={FIELD}>
              <EditableCell
                {...field}
                label="Service fee in dollars"
                value={flatOf(open.content.invoice)}
                text={text(service_fee_flat)}
                findError={findMoneyError}
                save={async (flat, from) => changeFee(open, { service_fee_flat: flat }, { from, read: flatOf })}
              />
            </span>
            $
          </>
        )}
      </span>
      {open.sums.fee > 0 && <InvoiceMoney amount={open.sums.fee} />}
    </div>
  );
}
