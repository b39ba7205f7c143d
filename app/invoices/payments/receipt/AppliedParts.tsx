/*
 * Lists the parts of a payment in a table where one row at a time can turn into an amount field.
 * The row whose id matches `edited` swaps its money text for the field, and its pencil and bin for
 * save and cancel. What is typed comes in with the receipt and goes out through `actions`, so
 * nothing but refs is kept here. When the editing ends, the focus returns to the pencil of that
 * row.
 */
import { Check, Pencil, Trash2, X } from 'lucide-react';
import { type KeyboardEvent, useId, useLayoutEffect, useRef } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { readInstant } from '#core/lib/time.ts';
import type { InvoicePayment } from '#core/records/invoice.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { useFormDialog } from '#ui/dialogs/useFormDialog.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { DollarInput } from './DollarInput.tsx';
import { transactionKey } from './transactionKey.ts';
import type { useParts } from './useParts.ts';
import type { Receipt } from './useReceipt.ts';

interface AppliedPartsProps {
  readonly receipt: Receipt;
  readonly actions: ReturnType<typeof useParts>;
}

const ICON = 'btn-ghost btn-icon btn-sm text-ink-3';

/** Which invoices got something of the payment. */
export function AppliedParts({ receipt: { parts, refund, edited, loading }, actions }: AppliedPartsProps) {
  const ownId = useId();
  // Enter clicks this button rather than calling `actions.saveEdited`, so the keyboard goes
  // through `FormAction` just as the mouse does.
  const saveButton = useRef<HTMLButtonElement>(null);
  const { running } = useFormDialog();
  // Outlives `edited`, which is already undefined when the focus has to move. As a ref it can
  // change without another render.
  const lastEdited = useRef<InvoicePayment['id']>(undefined);
  // Who has corrected a part goes on at its row.
  useLayoutEffect(() => {
    // An open edit only has its id noted. Once `edited` is gone, a dialog that is still `running`
    // holds the focus back, and the effect comes again when `running` changes.
    if (edited) lastEdited.current = edited.id;
    else if (!running && lastEdited.current !== undefined) {
      // This is the id that the pencil gets in `buttonsOf`. A layout effect runs after the row is
      // back in the page, so the pencil can be found; if the part is gone, nothing is focused.
      document.getElementById(`${ownId}${lastEdited.current}`)?.focus({ preventScroll: true });
      // Without this, the next time `running` ends, for whatever action, the focus would jump back
      // to this row.
      lastEdited.current = undefined;
    }
  }, [edited, running, ownId]);
  const onKeyDown = (event: KeyboardEvent) => {
    // An Enter or Escape that belongs to an input method stays with the text, and other keys pass
    // on untouched.
    if (isComposing(event.nativeEvent) || !['Enter', 'Escape'].includes(event.key)) return;
    event.preventDefault(); // it is for this part: the dialog neither saves nor closes
    // A held Enter repeats, but only its first press saves. The button exists whenever this runs,
    // because the field and the button appear under the same test of `edited.id`.
    if (event.key === 'Escape') actions.cancelEdit();
    else if (!event.repeat) saveButton.current!.click();
  };
  const amountOf = ({ id, amount, invoice_id }: InvoicePayment) =>
    id === edited?.id ? (
      <FormField
        name="edited"
        label={`Amount for invoice ${invoice_id}`}
        value={edited.typed}
        className="[&>.input-label]:sr-only"
      >
        {(control) => (
          <DollarInput
            {...control}
            isFocused
            className="text-right"
            value={edited.typed}
            onChange={actions.typeEdited}
            onKeyDown={onKeyDown}
          />
        )}
      </FormField>
    ) : (
      <Money amount={amount} kind="clientRate" className="font-semibold" />
    );
  // An open edit also blocks the buttons of the other rows, so there is one `edited` and one save
  // button for the ref at a time.
  const isOff = edited !== undefined || refund !== undefined; // what went back is corrected on its invoice
  const buttonsOf = (part: InvoicePayment) =>
    part.id === edited?.id ? (
      <>
        <FormAction ref={saveButton} className={ICON} aria-label="Save amount" work={actions.saveEdited}>
          <Check className="tlm-i tlm-i-14" />
        </FormAction>
        <IconButton Icon={X} label="Cancel" subject={part.invoice_id} onClick={actions.cancelEdit} />
      </>
    ) : (
      <>
        <IconButton
          Icon={Pencil}
          id={`${ownId}${part.id}`}
          label="Edit"
          subject={part.invoice_id}
          disabled={isOff}
          onClick={() => actions.edit(part)}
        />
        <FormAction
          className={ICON}
          aria-label={`Delete: ${part.invoice_id}`}
          disabled={isOff}
          work={() => actions.remove(part)}
        >
          <Trash2 className="tlm-i tlm-i-14" />
        </FormAction>
      </>
    );
  const columns: readonly Column<InvoicePayment>[] = [
    {
      head: 'Tx Id',
      width: 148,
      grows: true,
      onPhone: 'whole',
      cell: (part) => <code className="text-11 text-ink-2">{transactionKey(part)}</code>,
    },
    {
      head: 'Invoice Id',
      width: 164,
      onPhone: 'title',
      cell: ({ invoice_id, invoice }) =>
        invoice?.status === 'voided' ? (
          <span className="text-warning-ink">on voided invoice {invoice_id}</span>
        ) : (
          <span className="max-md:before:content-['#']">{invoice_id}</span>
        ),
    },
    { head: 'Amount', width: 128, kind: 'number', onPhone: 'key', cell: amountOf },
    { head: 'Payment Date', width: 116, onPhone: 'fact', cell: ({ check_date }) => check_date?.slice(0, 10) ?? '—' },
    {
      head: 'Created At',
      width: 104,
      onPhone: 'off',
      // A time that can't be read leaves the cell empty, while a missing payment date shows a
      // dash.
      cell: ({ created_at }) => readInstant(created_at)?.format('YYYY-MM-DD'),
    },
    {
      head: <span className="block text-right">Actions</span>,
      width: 84,
      kind: 'controls',
      onPhone: 'end',
      cell: (part) => <span className="-my-1 flex justify-end">{buttonsOf(part)}</span>,
    },
  ];
  // The failure takes the place of the rows only while there are no parts. If parts are already
  // there, they stay and the failure isn't shown here.
  return (
    <DataTable
      label="Applied payments"
      className="[--room:4rem]"
      columns={columns}
      rows={parts}
      lookOf={(part) => (part.id === edited?.id ? 'edited' : undefined)}
      failure={!parts && loading.failure && <FailureNotice onRetry={loading.reload}>{loading.failure}</FailureNotice>}
      empty="No invoice applied"
    />
  );
}
