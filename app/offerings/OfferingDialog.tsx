/*
 * Edits an offering, or makes a new one, in a dialog. `opened` is the state that the edit started
 * from and `form` is what stands in the fields now. `save` checks the form, then creates the
 * offering or hands over to `update`, which reads the newest state first and sends just what was
 * changed here, or nothing at all if a field is contested. Tries that got no answer are kept in
 * `tries`, so that a later save doesn't take their effects for somebody else's.
 */
import { useState } from 'react';
import { ContractTypeInput } from '#components/contracts/ContractTypeInput.tsx';
import { createOfferingOnce } from '#components/contracts/createOfferingOnce.ts';
import { NumberInput } from '#components/presentation/NumberInput.tsx';
import { useMaskedParts } from '#components/presentation/useMaskedParts.ts';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { explained } from '#core/api/explained.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Offering } from '#core/records/contract.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { listOfferings, updateOffering } from '#core/services/offerings.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { followUntouched } from '#ui/forms/formChanges.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import {
  contestedFieldText,
  correctOffering,
  findOfferingErrors,
  OFFERING_PARTS,
  type OfferingForm,
  toOfferingForm,
  toOfferingTerms,
} from './offeringForm.ts';

interface OfferingDialogProps {
  /** None for a new one. */
  readonly offering: Offering | undefined;
  /** The catalogue has changed. Also called when no answer says so. */
  readonly onSaved: () => void;
  readonly onClose: () => void;
}

const KINDS = { rate: 'clientRate', amount: 'clientRate' } as const;

/**
 * The keys are what is stored and what a row shows after the price, as in `/monthly`; the labels
 * stand in the select, in this order.
 */
const PERIODS = { monthly: 'Month', weekly: 'Week', fixed: 'Fixed period' } as const;

export function OfferingDialog({ offering, onSaved, onClose }: OfferingDialogProps) {
  // Set when the dialog mounts, so a reload of the list behind it doesn't move the starting point.
  // `update` moves it on when fields are contested.
  const [opened, setOpened] = useState(() => toOfferingForm(offering));
  const title = offering ? 'Edit offering' : 'New offering';
  const [form, change, draft] = useFormDraft(title, opened, {
    of: offering?.id,
    parts: useMaskedParts(OFFERING_PARTS, KINDS),
    isNew: !offering,
  });
  /** The server may have them though no answer came. */
  const [tries, setTries] = useState<readonly OfferingForm[]>([]);
  // The type decides which price fields are shown: a rate for `hourly`, none for `at_cost`, an
  // amount for the others, and a period as well for a `retainer`. Changing it leaves the hidden
  // fields as typed, and `toOfferingTerms` drops them on saving.
  const { type } = form;
  const moneyText = useMoneyText();

  async function update({ id }: Offering): Promise<ServiceResult<object>> {
    // Archived ones are asked for too, as the offering may have been archived since the dialog
    // opened. Without them it would be taken for removed.
    const answer = await listOfferings({ includeArchived: true });
    if (!answer.success) return answer;
    const found = answer.offerings.find((other) => other.id === id);
    if (!found) return ownRefusal('Somebody has removed this offering meanwhile.');
    const newest = toOfferingForm(found);
    const { changes, contested } = correctOffering(opened, form, newest, tries);
    if (contested.length > 0) {
      // With 1040 opened, 1200 typed and 1100 found, this save stops with an error at the amount.
      // 1100 then becomes the opened value, so the next save sees 1200 as a plain change and sends
      // it, unless the amount has changed yet again.
      change(followUntouched(OFFERING_PARTS, opened, form, newest, tries).form);
      setOpened(newest); // who saves once more has seen it
      const writeMoney = (amount: string) => moneyText(amount, 'clientRate');
      const errors = contested.map((name) => [name, [contestedFieldText(newest, name, writeMoney)]]);
      return { ...ownRefusal(''), errors: Object.fromEntries(errors) };
    }
    // The server already has what the form says, so `save` can finish as after a real update.
    if (Object.keys(changes).length === 0) return { success: true };
    const saving = await updateOffering(id, changes);
    // A refusal that did arrive is not kept, since just a try without an answer leaves open what
    // the server has done.
    if (!saving.success && isUnanswered(saving)) setTries([...tries, form]);
    return saving;
  }

  async function save() {
    const errors = findOfferingErrors(form);
    if (errors) return { errors };
    // Nothing to send, so the dialog closes without a request or a toast. After an unanswered try
    // even an unchanged form goes to `update`: that try may have been saved, and putting the old
    // values back is then a change.
    const isSame = offering && tries.length === 0 && isEqualObject(form, opened);
    if (!isSame) {
      // The form has no fields for the budgets, so a new offering starts without them. An edit
      // doesn't send these terms; its budgets stay as they are.
      const terms = { ...toOfferingTerms(form), budgeted_hours: null, budgeted_amount: null };
      const answer = await (offering ? update(offering) : createOfferingOnce(draft.sent)(terms));
      // The list is reloaded without an answer too, for those who close the dialog instead of
      // trying again. A failure returns below, before the draft is forgotten, so the typed values
      // stay.
      if (answer.success || isUnanswered(answer)) onSaved();
      if (!answer.success) return explained(answer);
      toastSuccess(offering ? 'Offering updated.' : 'Offering added.');
    }
    draft.forget();
    onClose();
  }

  // What the three plain text fields have in common; each change hands over its own field alone.
  const text = (name: 'name' | 'short_code' | 'description') => ({
    name,
    value: form[name],
    onChange: (value: string) => change({ [name]: value }),
  });
  return (
    <FormDialog
      title={title}
      className="w-[480px]"
      isChanged={!isEqualObject(form, opened)}
      draft={draft}
      onClose={onClose}
      save={save}
      busyLabel="Saving…"
      failureText="Couldn't save that."
    >
      <TextField {...text('name')} label="Name" placeholder="Monthly Bookkeeping" isFocused autoComplete="off" />
      <div className="grid grid-cols-2 gap-3">
        <TextField {...text('short_code')} label="Short code" placeholder="Optional" autoComplete="off" />
        <FormField name="type" label="How it's priced" value={type}>
          {(control) => <ContractTypeInput {...control} value={type} onChange={(next) => change({ type: next })} />}
        </FormField>
      </div>
      {type !== 'at_cost' && (
        <div className="grid grid-cols-2 gap-3">
          {type === 'hourly' ? (
            <PriceField name="rate" label="Rate per hour" value={form.rate} onChange={(rate) => change({ rate })} />
          ) : (
            <PriceField name="amount" label="Amount" value={form.amount} onChange={(amount) => change({ amount })} />
          )}
          {type === 'retainer' && (
            <FormField name="period" label="Every" value={form.period}>
              {(control) => (
                <SelectInput
                  {...control}
                  value={form.period || 'monthly'}
                  onChange={({ target }) => change({ period: target.value as OfferingForm['period'] })}
                >
                  {Object.entries(PERIODS).map(([value, label]) => (
                    <option key={value} value={value}>
                      {label}
                    </option>
                  ))}
                </SelectInput>
              )}
            </FormField>
          )}
        </div>
      )}
      <TextField
        {...text('description')}
        label="What it is"
        rows={2}
        placeholder="Optional. What someone buying this actually gets."
      />
    </FormDialog>
  );
}

interface PriceFieldProps {
  readonly name: string;
  readonly label: string;
  readonly value: string;
  readonly onChange: (typed: string) => void;
}

/**
 * `onChange` is taken out because it belongs to the input, while the name, label and value go to
 * the field around it.
 */
function PriceField({ onChange, ...field }: PriceFieldProps) {
  return (
    <FormField {...field}>
      {(control) => <NumberInput {...control} kind="clientRate" value={field.value} onChange={onChange} />}
    </FormField>
  );
}
