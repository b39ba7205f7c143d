/*
 * Draws the client's own fields from the form it is given and keeps no state itself: whatever is
 * typed goes up through `onChange` as a change of one field and comes back with the next
 * rendering. Plain texts share one helper, while the status, rate, colour and payer have controls
 * of their own. The store is asked for two things, whether the user is an owner and which clients
 * could pay. Nothing is checked or sent from here.
 */
import { CLIENT_HELP } from '#core/clients/clientLabels.ts';
import { CLIENT_STATUS_CHOICES } from '#core/clients/clientStatusTags.ts';
import { getTextColor } from '#core/lib/colors.ts';
import { getNameReduction } from '#core/lib/names.ts';
import type { Client, ClientStatus } from '#core/records/client.ts';
import { isOwner } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { ColorPicker } from '#ui/forms/ColorPicker.tsx';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { AmountField } from '../../presentation/AmountField.tsx';
import { type ClientForm, type ClientText, LABELS } from '../clientForm.ts';

/**
 * Shared by the fields and by the choice of the payer below them.
 */
interface ClientFieldsProps {
  /**
   * The client as it was handed to the dialog. It decides whether there is a payer to choose and
   * which client can't be offered; the values shown come from `form`.
   */
  readonly client: Client;
  readonly form: ClientForm;
  /**
   * Gets just the field that was changed, so whoever holds the form has to merge it into the rest.
   */
  readonly onChange: (changes: Partial<ClientForm>) => void;
}

/**
 * The grid has six columns at any width. A half takes three of them from `md` on and a whole row
 * below that.
 */
const HALF = 'col-span-6 md:col-span-3';
/**
 * Two of six columns, on phones too: city, state and zip stay side by side in one row.
 */
const THIRD = 'col-span-2';
const WHOLE = 'col-span-6';

/** The client's own fields, most of which go on its invoices. */
export function ClientFields({ client, form, onChange }: ClientFieldsProps) {
  // The rate is drawn for owners alone. For others it is still in the form, unchanged, and so
  // makes no difference to what was opened.
  const isAdmin = useSelect('userData', isOwner);
  // The name is the field's key in the form, in the labels and in the help texts at once, so
  // `text('city', THIRD)` needs nothing else and reports `{ city: … }`. The type leaves out the
  // status and the checkbox, which aren't texts. The invoice notes alone get three rows, and the
  // name alone is marked as required.
  const text = (name: ClientText, className = HALF) => (
    <TextField
      name={name}
      label={LABELS[name]}
      helpText={CLIENT_HELP[name]}
      required={name === 'name'}
      rows={name === 'invoice_notes' ? 3 : undefined}
      autoComplete="off"
      className={className}
      value={form[name]}
      onChange={(typed) => onChange({ [name]: typed })}
    />
  );
  // The order here is the order on the screen and for the Tab key. A colour can be picked or
  // typed, and both write the same text; the sample beside it needs a colour and a name that isn't
  // blank, as it shows the name's short form on that colour.
  return (
    <div className="grid grid-cols-6 content-start gap-x-4 gap-y-3 px-6 py-5 *:min-w-0 max-md:px-4">
      {text('name')}
      {text('email')}
      {text('accounting_email')}
      <label className={`flex items-start gap-2 self-center md:pt-5 ${HALF}`}>
        <Checkbox
          className="mt-0.5"
          checked={form.email_on_invoice_paid}
          onChange={({ target }) => onChange({ email_on_invoice_paid: target.checked })}
        />
        {LABELS.email_on_invoice_paid}
      </label>
      {text('invoice_notes', WHOLE)}
      {text('url')}
      <FormField name="status" label={LABELS.status} required className={HALF} value={form.status}>
        {(control) => (
          <SelectInput
            {...control}
            value={form.status}
            onChange={({ target }) => onChange({ status: target.value as ClientStatus })}
          >
            {CLIENT_STATUS_CHOICES.map(({ value, label }) => (
              <option key={value} value={value}>
                {label}
              </option>
            ))}
          </SelectInput>
        )}
      </FormField>
      {isAdmin && (
        <AmountField
          name="default_client_rate"
          label={LABELS.default_client_rate}
          kind="clientRate"
          required={false}
          hint="The price of an hour where no contract or project has one, also of time that isn't invoiced yet."
          className={WHOLE}
          value={form.default_client_rate}
          onChange={(typed) => onChange({ default_client_rate: typed })}
        />
      )}
      {client.parent_client_id && <BillableClient client={client} form={form} onChange={onChange} />}
      {text('representative_name')}
      {text('phone')}
      {text('address1')}
      {text('address2')}
      {text('city', THIRD)}
      {text('state', THIRD)}
      {text('zip', THIRD)}
      {text('tax_id')}
      {text('source')}
      <FormField name="color" label={LABELS.color} className={HALF} value={form.color}>
        {(control) => (
          <span className="flex items-center gap-2">
            <ColorPicker value={form.color} onChange={(color) => onChange({ color })} />
            <TextInput
              {...control}
              autoComplete="off"
              placeholder="#000000"
              className="min-w-0 flex-1"
              value={form.color}
              onChange={({ target }) => onChange({ color: target.value })}
            />
            {form.name.trim() && form.color && (
              <span
                className="tlm-project flex-none"
                style={{ backgroundColor: form.color, color: getTextColor(form.color) }}
              >
                {getNameReduction(form.name)}
              </span>
            )}
          </span>
        )}
      </FormField>
    </div>
  );
}

/** Who gets the invoices of a client that belongs to another one. */
function BillableClient({ client, form, onChange }: ClientFieldsProps) {
  // Takes the whole list from the store, so a client that is added or renamed meanwhile shows up
  // in the choice.
  const clients = useSelect('clients', (all) => all);
  // Offers clients that have no other payer themselves. Say c1 is edited and c3 is paid for by c2:
  // c2 is offered and c3 isn't, which avoids a chain of payers. The one already chosen stays in
  // any case, or the select would have no option for its value. The client itself is left out, as
  // the empty option stands for it.
  const payers = clients.filter(
    ({ id, billable_client_id: payer }) => id === form.billable_client_id || (!payer && id !== client.id),
  );
  // An empty text means that the client pays for itself. The form holds the same for a client
  // without a payer, so choosing the default again after a try counts as no change.
  return (
    <FormField
      name="billable_client_id"
      label={LABELS.billable_client_id}
      hint="This is a linked client. Select which client should receive invoices for work on this client's projects."
      className={WHOLE}
      value={form.billable_client_id}
    >
      {(control) => (
        <SelectInput
          {...control}
          value={form.billable_client_id}
          onChange={({ target }) => onChange({ billable_client_id: target.value })}
        >
          <option value="">Use this client (default)</option>
          {payers.map(({ id, name }) => (
            <option key={id} value={id}>
              {name}
            </option>
          ))}
        </SelectInput>
      )}
    </FormField>
  );
}
