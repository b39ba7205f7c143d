/*
 * Shows the facts of one invoice beside a field for the amount it is to get. The amount is held by
 * `parts`: typing goes to `parts.type`, and the Apply button runs `parts.apply` without saving the
 * payment itself. Enter in the field presses that button, so both ways run the same work.
 */
import { Copy } from 'lucide-react';
import { type KeyboardEvent, useRef } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { plainAmount } from '#core/lib/money.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { FormField } from '#ui/forms/FormField.tsx';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { copyWithToast } from '#ui/toasts/copyWithToast.ts';
import { DollarInput } from './DollarInput.tsx';
import type { useParts } from './useParts.ts';

interface ChosenInvoiceProps {
  readonly invoice: Invoice;
  readonly parts: ReturnType<typeof useParts>;
  readonly onCancel: () => void;
}

/**
 * A name of exactly 40 characters stays whole; one of 41 is cut to its first 40 and gets three
 * dots.
 */
const LONGEST_NAME = 40;

/** The invoice that gets the next part, and how much. */
export function ChosenInvoice({ invoice, parts, onCancel }: ChosenInvoiceProps) {
  const { amount } = parts;
  // Lets Enter start the work through `FormAction` instead of calling `parts.apply` beside it.
  const applyButton = useRef<HTMLButtonElement>(null);
  const name = invoice.client?.name ?? '';
  // The labels serve as React keys too, so they have to differ. Entries keep the order written
  // here, so on wide screens number, amount and date fill the first line, and start, end and
  // client the second.
  const facts = {
    'Invoice #:': invoice.invoice_id,
    'Invoice Amount:': <Money amount={invoiceAmount(invoice)} kind="clientRate" />,
    'Invoice Date:': invoice.date ?? '—',
    'Start Date:': invoice.start_date ?? '—',
    'End Date:': invoice.end_date ?? '—',
    'Client Name:': name.length > LONGEST_NAME ? `${name.slice(0, LONGEST_NAME)}...` : name,
  };
  const onKeyDown = (event: KeyboardEvent) => {
    // Enter that confirms a composed character must not apply anything. Escape isn't handled here,
    // unlike in the rows of `AppliedParts`.
    if (event.key !== 'Enter' || isComposing(event.nativeEvent)) return;
    event.preventDefault(); // it is for this part, not for the whole payment
    // Holding Enter down would otherwise click Apply again with each repeat.
    if (!event.repeat) applyButton.current!.click();
  };
  // The copy button takes the plain form of the amount, or the text as typed when that form is
  // empty. Copy and Cancel are of type "button", since a button without a type submits the form it
  // stands in.
  return (
    <section
      aria-label={`Invoice ${invoice.invoice_id}`}
      className="flex w-full items-end gap-6 rounded-card px-4 py-3 ring-1 ring-line ring-inset max-md:flex-col max-md:items-stretch max-md:gap-3"
    >
      <dl className="grid flex-1 grid-cols-[repeat(3,auto)] gap-x-4 gap-y-1.5 max-md:grid-cols-2">
        {Object.entries(facts).map(([label, fact]) => (
          <div key={label} className="min-w-0">
            <dt className="text-11 leading-4 text-ink-3">{label}</dt>
            <dd className="text-12 leading-4 font-medium wrap-anywhere">{fact}</dd>
          </div>
        ))}
      </dl>
      <div className="flex items-end gap-2 max-md:flex-wrap">
        <FormField
          name="part"
          label="Amount"
          required
          value={amount}
          className="w-40 max-md:w-full [&_.input-label]:mb-1 [&_.input-label]:text-12 [&_.input-label]:leading-4"
        >
          {(control) => (
            <DollarInput {...control} name="part" value={amount} onChange={parts.type} onKeyDown={onKeyDown}>
              <HoverTooltip text="Copy Amount" className="inline-flex flex-none">
                <button
                  type="button"
                  className="tlm-btn btn-secondary btn-icon"
                  aria-label="Copy Amount"
                  onClick={() => void copyWithToast(plainAmount(amount) || amount, 'Amount copied to clipboard!')}
                >
                  <Copy className="tlm-i tlm-i-14" />
                </button>
              </HoverTooltip>
            </DollarInput>
          )}
        </FormField>
        <button type="button" className="tlm-btn btn-ghost max-md:flex-1" onClick={onCancel}>
          Cancel
        </button>
        <FormAction
          ref={applyButton}
          className="btn-secondary text-primary-ink! ring-1 ring-primary-ink ring-inset max-md:flex-1"
          work={parts.apply}
        >
          Apply
        </FormAction>
      </div>
    </section>
  );
}
