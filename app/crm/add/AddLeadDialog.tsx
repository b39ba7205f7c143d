import { type ComponentProps, useState } from 'react';
import { explained } from '#core/api/explained.ts';
import { LEAD_SOURCES, LEAD_STAGES } from '#core/crm/leadStages.ts';
import { parsePastedLead } from '#core/crm/parsePastedLead.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { zoneFromPhone } from '#core/lib/leads/zoneFromPhone.ts';
import type { Lead } from '#core/records/lead.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { useSequences } from '../state/useSequences.ts';
import { addLeadOnce } from './addLeadOnce.ts';
import { BLANK_LEAD, FIRST_STAGES, LEAD_PARTS, type NewLeadForm, readSequenceDay, takeOver } from './newLeadForm.ts';
import { PasteField } from './PasteField.tsx';
import { SequenceFields } from './SequenceFields.tsx';

interface AddLeadDialogProps {
  /** Called as soon as the server has the lead, also where its sequence has failed. */
  readonly onAdded: (lead: Lead) => void;
  /** With the lead that was added, if one was. */
  readonly onClose: (added?: Lead) => void;
}

const PAIRS = 'grid grid-cols-2 gap-x-4 gap-y-3 *:min-w-0';
const STAGES = LEAD_STAGES.filter(({ value }) => FIRST_STAGES.includes(value));

/** Takes a lead in: as it was pasted, or as it is typed. */
export function AddLeadDialog({ onAdded, onClose }: AddLeadDialogProps) {
  const { sequences, isLoading, failure, reload } = useSequences();
  const first = sequences.find(({ is_default }) => is_default) ?? sequences[0];
  const blank = { ...BLANK_LEAD, cadence_id: first ? String(first.id) : '' };
  const [typed, change, draft] = useFormDraft('Add a lead', blank, { parts: LEAD_PARTS, isNew: true });
  const isThere = sequences.some(({ id }) => String(id) === typed.cadence_id);
  const form: NewLeadForm = isThere ? typed : { ...typed, cadence_id: '' }; // somebody may have deleted it
  /** With what was in the form then. */
  const [stored, setStored] = useState<{ readonly lead: Lead; readonly form: NewLeadForm }>();
  const zone = zoneFromPhone(form.phone);

  function fillIn(text: string) {
    if (!text.trim()) return;
    const found = parsePastedLead(text, form.name.trim() !== '');
    const count = Object.keys(found).length;
    if (count === 0) return toastError("Couldn't pick anything out of that — fill it in below.");
    change(takeOver(form, found));
    toastSuccess(`Filled in ${count} ${count === 1 ? 'field' : 'fields'}.`);
  }

  async function save() {
    const day = readSequenceDay(form.cadence_day);
    if (!form.name.trim() && !form.company_name.trim()) {
      return { errors: { name: 'Give the lead a name or a company' } };
    }
    if (form.cadence_id && !day) return { errors: { cadence_day: 'From 1 to 365' } };
    const answer = await addLeadOnce({ ...form, cadence_day: day ?? 1 }, draft.sent, (lead) => {
      setStored({ lead, form });
      onAdded(lead);
    });
    if (!answer.success) {
      void reload(); // its sequence may be gone
      return explained(answer);
    }
    draft.forget();
    onClose(answer.lead);
  }

  const text = (name: keyof NewLeadForm, label: string, others: Partial<ComponentProps<typeof TextField>> = {}) => (
    <TextField
      name={name}
      label={label}
      value={form[name]}
      placeholder=""
      autoComplete="off"
      onChange={(value) => change({ [name]: value })}
      {...others}
    />
  );
  const choice = (
    name: 'status' | 'source',
    label: string,
    options: readonly { readonly value: string; readonly label: string }[],
  ) => (
    <FormField name={name} label={label} value={form[name]}>
      {(control) => (
        <SelectInput {...control} value={form[name]} onChange={({ target }) => change({ [name]: target.value })}>
          {options.map((option) => (
            <option key={option.value} value={option.value}>
              {option.label}
            </option>
          ))}
        </SelectInput>
      )}
    </FormField>
  );

  return (
    <FormDialog
      title="Add a lead"
      className={`w-[620px] md:max-h-[88dvh] ${FULL_ON_PHONES}`}
      bodyClassName="tlm-scrollbar grid scroll-py-8 gap-3.5 overflow-auto px-6 py-4 *:min-w-0 max-md:flex-1 max-md:content-start max-md:px-4 tlm-small-fields [&_.input-label]:mb-1 [&_.input-label]:text-13 max-md:[&_.tlm-form-input]:py-2.5"
      isChanged={!isEqualObject(form, stored?.form ?? blank)}
      draft={draft}
      onClose={() => onClose(stored?.lead)}
      save={save}
      saveLabel="Add lead"
      busyLabel="Adding…"
      canSave={!isLoading}
      saveHint="The sequences are still loading."
      failureText="Couldn't add that lead"
    >
      <PasteField onPaste={fillIn} />
      <div className={PAIRS}>
        <FormField name="name" label="Name" value={`${form.name}${form.company_name}`}>
          {(control) => (
            <TextInput
              {...control}
              isFocused
              autoComplete="off"
              value={form.name}
              onChange={({ target }) => change({ name: target.value })}
            />
          )}
        </FormField>
        {text('company_name', 'Company')}
        {text('email', 'Email', { type: 'email' })}
        {text('phone', 'Phone', { type: 'tel' })}
        {text('website', 'Website', { placeholder: 'example.com' })}
        {text('city', 'City')}
        {text('timezone', 'Timezone', {
          placeholder: zone ?? 'America/New_York',
          hint: zone && !form.timezone ? `Their area code says ${zone}` : undefined,
        })}
        {choice('status', 'Stage', STAGES)}
      </div>
      <div className={`border-t border-line pt-3.5 ${PAIRS}`}>
        {choice('source', 'Source', LEAD_SOURCES)}
        {text('source_detail', 'Campaign')}
        {text('ad_set', 'Ad set')}
        {text('ad_creative', 'Creative')}
      </div>
      {failure !== undefined && sequences.length === 0 && (
        <FailureNotice onRetry={reload}>
          The sequences couldn&apos;t be loaded. The lead begins without one.
        </FailureNotice>
      )}
      {sequences.length > 0 && <SequenceFields sequences={sequences} form={form} onChange={change} />}
      {text('notes', 'Notes', { rows: 2, placeholder: 'Where they came from, what they asked about' })}
    </FormDialog>
  );
}
