import { useRef } from 'react';
import { confirmNamesake } from '#components/clients/confirmNamesake.ts';
import { NumberInput } from '#components/presentation/NumberInput.tsx';
import { useMaskedParts } from '#components/presentation/useMaskedParts.ts';
import { keptAsText } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
import { CLIENT_STATUS_CHOICES } from '#core/clients/clientStatusTags.ts';
import { createClientOnce } from '#core/clients/createClientOnce.ts';
import { getTextColor } from '#core/lib/colors.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { findMoneyError, readAmount } from '#core/lib/money.ts';
import { getNameReduction } from '#core/lib/names.ts';
import { findEmailError } from '#core/lib/typedEmails.ts';
import { unusedColor } from '#core/lib/unusedColor.ts';
import type { Client, ClientStatus } from '#core/records/client.ts';
import type { NewClient } from '#core/services/clients.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { ColorPicker } from '#ui/forms/ColorPicker.tsx';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import type { Work } from '#ui/forms/useSubmission.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { BLANK_CLIENT, type ClientForm, type ClientText, HELP, LABELS } from './clientForm.ts';

interface AddClientModalProps {
  readonly isOpen: boolean;
  /** Those that have a colour already. */
  readonly clients: readonly Client[] | undefined;
  readonly onClose: () => void;
  /** Takes the client in, and closes the dialog. */
  readonly onCreated: (client: Client) => void;
}

export function AddClientModal({ isOpen, ...props }: AddClientModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <AddClientDialog {...props} />
    </FadeOut>
  );
}

const PARTS: readonly FormPart<ClientForm>[] = (Object.keys(BLANK_CLIENT) as (keyof ClientForm)[]).map((name) => ({
  label: LABELS[name],
  fields: [name],
  ...((name === 'color' || name === 'status' || name === 'email_on_invoice_paid') && { words: () => '' }),
}));
const KEYBOARDS: { readonly [Name in ClientText]?: 'email' | 'tel' } = {
  email: 'email',
  accounting_email: 'email',
  phone: 'tel',
};
const STATUSES: readonly ClientStatus[] = ['lead', 'new', 'active', 'inactive', 'archived'];

function AddClientDialog({ clients = [], onClose, onCreated }: Omit<AddClientModalProps, 'isOpen'>) {
  const [form, change, draft] = useFormDraft('Add Client', BLANK_CLIENT, {
    parts: useMaskedParts(PARTS, { default_client_rate: 'clientRate' }),
    isNew: true,
  });
  /** The client keeps its id for the next try. */
  const id = useRef<string>(undefined);
  const { name, color, default_client_rate: rate } = form;

  const typeName = (typed: string) => {
    const isNamed = typed.trim() !== '' && !color;
    change({ name: typed, ...(isNamed && { color: unusedColor(typed, clients) }) });
  };
  const save: Work = async () => {
    const errors = {
      name: name.trim() ? undefined : 'Client name is required.',
      email: findEmailError(form.email),
      accounting_email: findEmailError(form.accounting_email),
      default_client_rate: rate.trim() ? findMoneyError(rate) : undefined,
    };
    if (Object.values(errors).some(Boolean)) return { errors };
    const unanswered = keptAsText<NewClient>(draft.sent);
    id.current ??= unanswered.now()?.id ?? makeUuid();
    if (!(await confirmNamesake(name, id.current))) return { isOwnChoice: true };
    const { outcome, answer } = await createClientOnce(unanswered)({
      ...form,
      id: id.current,
      name: name.trim(),
      default_client_rate: readAmount(rate) ?? 0,
    });
    if (outcome !== 'done') return explained(answer);
    draft.forget();
    toastSuccess('Create a new client successfully.');
    onCreated(answer.clients);
  };

  const text = (field: ClientText, className = 'col-span-full') => (
    <TextField
      name={field}
      label={LABELS[field]}
      type={KEYBOARDS[field]}
      helpText={HELP[field]}
      rows={field === 'invoice_notes' ? 3 : undefined}
      className={className}
      value={form[field]}
      onChange={(typed) => change({ [field]: typed })}
    />
  );
  return (
    <FormDialog
      title="Add Client"
      className={`w-[560px] ${FULL_ON_PHONES}`}
      isChanged={!isEqualObject({ ...form, color: '' }, BLANK_CLIENT)}
      draft={draft}
      onClose={onClose}
      save={save}
      saveLabel="Create"
      failureText="Failed to add client."
    >
      <TextField name="name" label={LABELS.name} required isFocused value={name} onChange={typeName} />
      {text('email')}
      {text('accounting_email')}
      <label className="flex items-center gap-2">
        <Checkbox
          checked={form.email_on_invoice_paid}
          onChange={({ target }) => change({ email_on_invoice_paid: target.checked })}
        />
        {LABELS.email_on_invoice_paid}
      </label>
      {text('invoice_notes')}
      {text('url')}
      <div className="grid grid-cols-2 gap-4">
        <FormField name="default_client_rate" label={LABELS.default_client_rate} value={rate}>
          {(control) => (
            <NumberInput
              {...control}
              kind="clientRate"
              placeholder="0"
              value={rate}
              onChange={(typed) => change({ default_client_rate: typed })}
            />
          )}
        </FormField>
        <FormField name="status" label={LABELS.status} helpText={HELP.status} value={form.status}>
          {(control) => (
            <SelectInput
              {...control}
              value={form.status}
              onChange={({ target }) => change({ status: target.value as ClientStatus })}
            >
              {CLIENT_STATUS_CHOICES.filter(({ value }) => STATUSES.includes(value)).map((choice) => (
                <option key={choice.value} value={choice.value}>
                  {choice.label}
                </option>
              ))}
            </SelectInput>
          )}
        </FormField>
        {text('representative_name')}
        {text('address1')}
        {text('address2')}
        {text('country', '')}
        {text('city', '')}
        {text('state', '')}
        {text('zip', '')}
        {text('phone', '')}
        {text('tax_id', '')}
        {text('source')}
      </div>
      <FormField name="color" label={LABELS.color} value={color}>
        {(control) => (
          <span className="flex items-center gap-3">
            <ColorPicker {...control} value={color} onChange={(chosen) => change({ color: chosen })} />
            {name.trim() && color && (
              <span
                className="tlm-project forced-color-adjust-none"
                style={{ backgroundColor: color, color: getTextColor(color) }}
              >
                {getNameReduction(name)}
              </span>
            )}
            <small className="text-12 text-ink-3">
              {name.trim()
                ? 'Color auto-assigned to avoid duplicates. Click to customize.'
                : 'Color will be auto-assigned when you enter the client name.'}
            </small>
          </span>
        )}
      </FormField>
    </FormDialog>
  );
}
