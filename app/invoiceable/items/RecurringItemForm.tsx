/*
 * Adds an amount that is billed repeatedly, or corrects the one passed in. The form holds text;
 * save checks project and cost, converts the terms and sends them through addItem for a new item
 * or correct for an existing one. The two links to expenses can be set only when adding, so a
 * correction neither shows nor sends them. The expenses come from the parent, and a saved item
 * reaches the list by way of the store.
 */
import { useContext } from 'react';
import { loadItem, RECURRING } from '#components/invoices/items/itemKinds.ts';
import { AmountField } from '#components/presentation/AmountField.tsx';
import { useMaskedParts } from '#components/presentation/useMaskedParts.ts';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { explained } from '#core/api/explained.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { readAmount } from '#core/lib/money.ts';
import type { Expense } from '#core/records/expense.ts';
import type { RecurringItem } from '#core/records/invoice.ts';
import { updateRecurringItem } from '#core/services/recurringItems.ts';
import { StoreContext, useAppContext } from '#core/store/useAppContext.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { NewEntryForm } from '#ui/forms/NewEntryForm.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useCorrection } from '#ui/forms/useCorrection.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { addItem } from './addItem.ts';
import { findPriceError } from './findPriceError.ts';
import { ProjectField } from './ProjectField.tsx';

interface Form {
  /**
   * Choosing another project clears both expense ids.
   */
  readonly project_id: string;
  readonly description: string;
  /**
   * Shown and masked as a client rate, in spite of its name, whereas the amounts of expenses are
   * shown as worker rates.
   */
  readonly cost: string;
  /** Ids, empty for none. */
  readonly amortizes_expense_id: string;
  readonly linked_expense_id: string;
}

/**
 * Serves both as the opened form of a new item and as the base that toForm fills in.
 */
const BLANK: Form = { project_id: '', description: '', cost: '', amortizes_expense_id: '', linked_expense_id: '' };
/**
 * Together the parts cover each field of the form. The project gives no words of its own, as its
 * field holds just an id.
 */
const PARTS: readonly FormPart<Form>[] = [
  { label: 'Project', fields: ['project_id'], words: () => '' },
  { label: 'Description', fields: ['description'] },
  { label: 'Cost', fields: ['cost'] },
  { label: 'Expenses', fields: ['amortizes_expense_id', 'linked_expense_id'] },
];
const MONEY = { cost: 'clientRate' } as const;

/**
 * The expense ids stay empty even for an item that has links, which is harmless because a
 * correction leaves them out. A cost of 40 becomes "40" and a missing one an empty string.
 */
const toForm = ({ project_id, description, cost }: RecurringItem): Form => ({
  ...BLANK,
  project_id,
  description,
  cost: String(cost ?? ''),
});

/** Of a form without errors. */
const termsOf = ({ project_id, description, cost }: Form) => ({
  project_id,
  description: description.trim(),
  cost: readAmount(cost)!,
});

/** Under which typed words are kept. */
export const NEW_RECURRING = 'Add recurring item';
/**
 * RecurringItemList passes the same name to its table as formName, so the two must not drift
 * apart.
 */
export const EDITED_RECURRING = 'Edit recurring item';

interface RecurringItemFormProps {
  /** None for a new one. */
  readonly item?: RecurringItem;
  /**
   * The choices for both links. The first narrows them by project, the second offers them all.
   */
  readonly expenses: readonly Expense[];
  readonly onClose: () => void;
}

/** Writes down an amount that is billed again and again, or corrects it. */
export function RecurringItemForm({ item, expenses, onClose }: RecurringItemFormProps) {
  const store = useContext(StoreContext)!;
  const { recurringItems } = useAppContext().state;
  const parts = useMaskedParts(PARTS, MONEY);
  const { opened, correct } = useCorrection(parts, item ? toForm(item) : BLANK);
  // The name parts new items from corrected ones, and the id parts one corrected item from
  // another.
  const [form, change, draft] = useFormDraft(item ? EDITED_RECURRING : NEW_RECURRING, opened, {
    of: item?.id ?? '',
    parts,
    isNew: !item,
  });
  const isChanged = !isEqualObject(form, opened);
  useUnsavedChangesGuard(isChanged, undefined, false, draft.forget);

  // Resolves to the errors or the refusal if the item was not saved, and to nothing once it was.
  const save = async () => {
    const errors = {
      project_id: form.project_id ? undefined : 'Choose a project.',
      cost: findPriceError(form.cost),
    };
    // termsOf asserts a readable cost, so it must not run before this check has passed.
    if (errors.project_id || errors.cost) return { errors };
    if (item) {
      // load fetches the item anew in the shape of the form, and send takes its terms from the
      // form that correct passes on, which need not be the one on screen.
      const answer = await correct({
        form,
        change,
        load: () => loadItem(RECURRING, item.id, toForm),
        send: (corrected) => updateRecurringItem({ id: item.id, ...termsOf(corrected) }),
      });
      // The draft is still there at this point, so a refused correction loses no typing.
      if (!answer.success) return explained(answer);
      draft.forget();
      store.updateItem('recurringItems', answer.recurring_items);
    } else {
      // An empty id becomes 0 and then the empty string that stands for no link; "7" becomes 7.
      const expenseIds = {
        amortizes_expense_id: Number(form.amortizes_expense_id) || ('' as const),
        linked_expense_id: Number(form.linked_expense_id) || ('' as const),
      };
      // A new item starts as active. Corrections do not send is_active, so they leave it out of
      // the update. The const assertion keeps 1 a literal type.
      const terms = { ...termsOf(form), ...expenseIds, is_active: 1 } as const;
      // On success addItem has already forgotten the draft and put the item into the store.
      const refusal = await addItem(RECURRING, terms, recurringItems, draft, store);
      if (refusal) return refusal;
    }
    onClose();
    toastSuccess(item ? 'Update item successfully.' : 'Create a new recurring item successfully.');
  };
  // An expense without a project is offered for amortizing under any project, and until a project
  // is chosen all of them are. Once project A is chosen, an expense of project B drops out.
  return (
    <NewEntryForm
      title={item ? 'Edit Item' : 'Add Item'}
      saveLabel="Save"
      isChanged={isChanged}
      draft={draft}
      save={save}
      failureText={item ? 'Failed to update item.' : 'Failed to create recurring item.'}
      onClose={onClose}
    >
      <ProjectField
        value={form.project_id}
        onChange={(project_id) => {
          // Compared before the change is made. An expense picked for the old project may no
          // longer be among the choices, so both links are emptied, but picking the same project
          // again keeps them.
          const isOther = project_id !== form.project_id;
          change({ project_id, ...(isOther && { amortizes_expense_id: '', linked_expense_id: '' }) });
        }}
      />
      <TextField
        name="description"
        label="Description"
        value={form.description}
        onChange={(description) => change({ description })}
      />
      <AmountField name="cost" label="Cost" kind="clientRate" value={form.cost} onChange={(cost) => change({ cost })} />
      {!item && (
        <>
          <ExpenseField
            name="amortizes_expense_id"
            label="Amortizes one-time expense (optional)"
            hint="Pick a lumpy upfront expense — each generated invoice draws down from it."
            expenses={expenses.filter(
              (row) => !row.project_id || !form.project_id || row.project_id === form.project_id,
            )}
            showsRest
            value={form.amortizes_expense_id}
            onChange={(amortizes_expense_id) => change({ amortizes_expense_id })}
          />
          <ExpenseField
            name="linked_expense_id"
            label="Linked ongoing cost (optional, for margin tracking)"
            hint="Pick a recurring underlying cost — margin column shows revenue − cost so you see thin-margin items at a glance."
            expenses={expenses}
            value={form.linked_expense_id}
            onChange={(linked_expense_id) => change({ linked_expense_id })}
          />
        </>
      )}
    </NewEntryForm>
  );
}

interface ExpenseFieldProps {
  readonly name: string;
  readonly label: string;
  readonly hint: string;
  readonly expenses: readonly Expense[];
  /** Says how much is left of those that were billed in part. */
  readonly showsRest?: boolean;
  /**
   * The id as text, empty for the "none" option.
   */
  readonly value: string;
  readonly onChange: (id: string) => void;
}

/**
 * What is not taken out here, namely name, label, hint and value, goes on to FormField as it is.
 */
function ExpenseField({ expenses, showsRest = false, onChange, ...field }: ExpenseFieldProps) {
  const moneyText = useMoneyText();
  // The rest is added only where something has been amortized. An expense of 500 with 200
  // amortized shows 500 and the 300 that remain; an untouched one shows just 500. A missing
  // amortized amount does not count as above zero.
  return (
    <FormField {...field} className="col-span-full">
      {(control) => (
        <SelectInput {...control} value={field.value} onChange={({ target }) => onChange(target.value)}>
          <option value="">— none —</option>
          {expenses.map(({ id, notes, expense, amortized_amount, remaining_amount }) => (
            <option key={id} value={id}>
              {`${notes || '(no description)'} — ${moneyText(expense, 'workerRate')}`}
              {showsRest && Number(amortized_amount) > 0 && ` (${moneyText(remaining_amount, 'workerRate')} left)`}
            </option>
          ))}
        </SelectInput>
      )}
    </FormField>
  );
}
