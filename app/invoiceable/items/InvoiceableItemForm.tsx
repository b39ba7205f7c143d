/*
 * Adds an item that is billed once, or corrects the one passed in. Typed values stay text in the
 * form and its draft until save checks them and termsOf turns them into numbers. A new item then
 * goes through addItem and an existing one through correct, and both ways leave the store up to
 * date and the draft forgotten. Only after that are onAdded and onClose called, while a refusal is
 * returned to NewEntryForm and leaves the dialog open.
 */
import { useContext, useRef } from 'react';
import { loadItem, SINGLE } from '#components/invoices/items/itemKinds.ts';
import { AmountField } from '#components/presentation/AmountField.tsx';
import { useMaskedParts } from '#components/presentation/useMaskedParts.ts';
import { explained } from '#core/api/explained.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { findMoneyError, readAmount } from '#core/lib/money.ts';
import { dayIn } from '#core/lib/time.ts';
import type { InvoiceableItem } from '#core/records/invoice.ts';
import { updateInvoiceableItem } from '#core/services/invoiceableItems.ts';
import { StoreContext, useAppContext } from '#core/store/useAppContext.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { NewEntryForm } from '#ui/forms/NewEntryForm.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { unfinishedDays } from '#ui/forms/unfinishedDays.ts';
import { useCorrection } from '#ui/forms/useCorrection.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { addItem } from './addItem.ts';
import { BillableExpenseField } from './BillableExpenseField.tsx';
import { findPriceError } from './findPriceError.ts';
import { hiddenText } from './hiddenText.ts';
import type { ItemsModalProps } from './itemsModal.ts';
import { ProjectField } from './ProjectField.tsx';

interface Form {
  /**
   * Choosing another project clears expense_id, because the expenses on offer depend on the
   * project. Choosing the same one again keeps it.
   */
  readonly project_id: string;
  /** An id, empty for none. */
  readonly expense_id: string;
  /**
   * Picking an expense copies its notes here, but only while this is empty.
   */
  readonly description: string;
  /**
   * Must pass findPriceError before termsOf reads it.
   */
  readonly invoice_amount: string;
  /**
   * Picking an expense puts its remaining amount here if this reads as zero or not at all. The "0"
   * of a new form is thus replaced, while a typed "20" stays.
   */
  readonly paid_amount: string;
  /** "YYYY-MM-DD". */
  readonly date: string;
}

const PARTS: readonly FormPart<Form>[] = [
  { label: 'Project', fields: ['project_id', 'expense_id'], words: () => '' },
  { label: 'Description', fields: ['description'] },
  { label: 'Rate', fields: ['invoice_amount'] },
  { label: 'Cost', fields: ['paid_amount'] },
  { label: 'Date', fields: ['date'] },
];
/**
 * The same kinds as on the two amount fields below, so that the masked parts and the inputs treat
 * an amount alike.
 */
const MONEY = { invoice_amount: 'clientRate', paid_amount: 'workerRate' } as const;

/**
 * Gives each input text to hold. A new item starts with an empty rate, a cost of "0" and the day
 * of dayIn(0); an item with a rate of 75 and no cost opens as "75" and "0".
 */
const toForm = (item?: InvoiceableItem): Form => ({
  project_id: item?.project_id ?? '',
  expense_id: String(item?.expense_id ?? ''),
  description: item?.description ?? '',
  invoice_amount: String(item?.invoice_amount ?? ''),
  paid_amount: String(item?.paid_amount ?? 0),
  date: item?.date ?? dayIn(0),
});

/** Of a form without errors. */
const termsOf = ({ description, invoice_amount, paid_amount, date }: Form) => ({
  description: description.trim(),
  invoice_amount: readAmount(invoice_amount)!,
  paid_amount: readAmount(paid_amount) ?? 0,
  date,
});

/** Under which typed words are kept. */
export const NEW_ITEM = 'Add invoiceable item';
/**
 * The list also hands this name to its table as formName, so both must go on using this constant.
 */
export const EDITED_ITEM = 'Edit invoiceable item';

interface InvoiceableItemFormProps extends Pick<ItemsModalProps, 'filter' | 'onAdded' | 'onClose'> {
  /** None for a new one. */
  readonly item?: InvoiceableItem;
}

/** Writes down an amount that is billed once, or corrects it. */
export function InvoiceableItemForm({ item, filter, onAdded, onClose }: InvoiceableItemFormProps) {
  const store = useContext(StoreContext)!;
  const { invoiceItems } = useAppContext().state;
  const parts = useMaskedParts(PARTS, MONEY);
  const { opened, correct } = useCorrection(parts, toForm(item));
  // New and corrected items keep their drafts under different names, and the id tells the draft of
  // one item from that of another.
  const [form, change, draft] = useFormDraft(item ? EDITED_ITEM : NEW_ITEM, opened, {
    of: item?.id ?? '',
    parts,
    isNew: !item,
  });
  // Measured against the opened form, so a rate changed from "75" to "80" and back to "75" is no
  // change.
  const isChanged = !isEqualObject(form, opened);
  useUnsavedChangesGuard(isChanged, undefined, false, draft.forget);
  // Wraps the date input so that unfinishedDays has an element to search. Its "contents" class
  // keeps the wrapper out of the form's layout.
  const fields = useRef<HTMLDivElement>(null);

  const save = async () => {
    // A correction needs no project check, as its project field is not shown. The spread comes
    // last, so what unfinishedDays says about the date replaces "Enter a date."
    const errors = {
      project_id: item || form.project_id ? undefined : 'Choose a project.',
      invoice_amount: findPriceError(form.invoice_amount),
      paid_amount: findMoneyError(form.paid_amount),
      date: form.date ? undefined : 'Enter a date.',
      ...unfinishedDays(fields.current!),
    };
    // Nothing may be sent past an error: termsOf asserts that the rate can be read.
    if (Object.values(errors).some(Boolean)) return { errors };
    if (item) {
      // The terms are built from the form that correct hands to send, not from the one on screen.
      // They hold no project or expense, so an update leaves both out.
      const answer = await correct({
        form,
        change,
        load: () => loadItem(SINGLE, item.id, toForm),
        send: (corrected) => updateInvoiceableItem({ id: item.id, ...termsOf(corrected) }),
      });
      // Returns before the draft is forgotten, so the typed words survive a refusal.
      if (!answer.success) return explained(answer);
      draft.forget();
      store.updateItem('invoiceItems', answer.invoiceable_items);
    } else {
      // Number('') is 0, which falls through to the empty string for no expense, while "42"
      // becomes 42.
      const place = { project_id: form.project_id, expense_id: Number(form.expense_id) || ('' as const) };
      // The items in the store go along so that their ids count as known before the creation.
      // addItem itself forgets the draft and changes the store, so only a refusal is left to
      // handle here.
      const refusal = await addItem(SINGLE, { ...place, ...termsOf(form) }, invoiceItems, draft, store);
      if (refusal) return refusal;
    }
    // Runs after corrections too, not just for new items.
    onAdded();
    onClose();
    const hidden = hiddenText([{ ...form, client_id: item?.client_id }], filter, store.now().projects);
    toastSuccess(`${item ? 'Update item' : 'Create a new invoice item'} successfully.${hidden}`);
  };
  return (
    <NewEntryForm
      title={item ? 'Edit Item' : 'Add Item'}
      saveLabel="Save"
      isChanged={isChanged}
      draft={draft}
      save={save}
      failureText={item ? 'Failed to update item.' : 'Failed to create invoice item.'}
      onClose={onClose}
    >
      {!item && (
        <>
          <ProjectField
            value={form.project_id}
            onChange={(project_id) => change({ project_id, ...(project_id !== form.project_id && { expense_id: '' }) })}
          />
          <BillableExpenseField
            projectId={form.project_id}
            value={form.expense_id}
            onChange={(expense) =>
              change({
                expense_id: String(expense?.id ?? ''),
                ...(expense && !form.description && { description: expense.notes ?? '' }),
                ...(expense && !readAmount(form.paid_amount) && { paid_amount: String(expense.remaining ?? 0) }),
              })
            }
          />
        </>
      )}
      <TextField
        name="description"
        label="Description"
        className="col-span-full"
        value={form.description}
        onChange={(description) => change({ description })}
      />
      <AmountField
        name="invoice_amount"
        label="Rate"
        kind="clientRate"
        value={form.invoice_amount}
        onChange={(invoice_amount) => change({ invoice_amount })}
      />
      <AmountField
        name="paid_amount"
        label="Cost"
        kind="workerRate"
        required={false}
        value={form.paid_amount}
        onChange={(paid_amount) => change({ paid_amount })}
      />
      <div ref={fields} className="contents">
        <TextField name="date" label="Date" value={form.date} type="date" onChange={(day) => change({ date: day })} />
      </div>
    </NewEntryForm>
  );
}
