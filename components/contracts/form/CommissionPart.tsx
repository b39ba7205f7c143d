import type { Client } from '#core/records/client.ts';
import type { ContractFormValues } from '#core/records/contractForm.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { ContractField } from './ContractField.tsx';
import { type FormParts, FormSection, NumberRow, TextRow } from './ContractInputs.tsx';

export interface Recipients {
  readonly companyUsers: readonly (Pick<CompanyUser, 'id' | 'name'> & Partial<Pick<CompanyUser, 'user'>>)[];
  readonly clients: readonly Pick<Client, 'id' | 'name'>[];
}

const KINDS = [
  ['', 'No recipient'],
  ['company_user', 'Company User'],
  ['client', 'Client'],
  ['external', 'External'],
] as const satisfies readonly (readonly [ContractFormValues['commission_recipient_type'], string])[];

/** Who gets a share of what the client pays. */
export function CommissionPart({ companyUsers, clients, ...parts }: FormParts & Recipients) {
  const { form, change } = parts;
  const people = companyUsers.map(({ id, name, user }) => ({ id, name: user?.name || name }));
  return (
    <FormSection title="Commission">
      <NumberRow {...parts} name="commission_percent" label="%" placeholder="0" />
      <ContractField
        label="Recipient"
        name="commission_recipient_type"
        value={`${form.commission_recipient_type} ${form.commission_percent}`} // without a commission there is none to name
      >
        {(control) => (
          <SelectInput
            {...control}
            size="sm"
            value={form.commission_recipient_type}
            onChange={({ target }) => change({ commission_recipient_type: target.value as (typeof KINDS)[number][0] })}
          >
            {KINDS.map(([kind, label]) => (
              <option key={kind} value={kind}>
                {label}
              </option>
            ))}
          </SelectInput>
        )}
      </ContractField>
      {form.commission_recipient_type === 'company_user' && (
        <RecipientRow {...parts} label="User" none="Select user..." options={people} />
      )}
      {form.commission_recipient_type === 'client' && (
        <RecipientRow {...parts} label="Client" none="Select client..." options={clients} />
      )}
      {form.commission_recipient_type === 'external' && (
        <>
          <TextRow {...parts} name="commission_recipient_name" label="Name" placeholder="Recipient name" />
          <TextRow
            {...parts}
            name="commission_recipient_email"
            type="email"
            label="Email"
            placeholder="Recipient email"
          />
        </>
      )}
    </FormSection>
  );
}

interface RecipientRowProps extends FormParts {
  readonly label: string;
  readonly none: string;
  readonly options: readonly { readonly id: number | string; readonly name: string }[];
}

function RecipientRow({ form, change, label, none, options }: RecipientRowProps) {
  const id = form.commission_recipient_id;
  const isListed = id === '' || options.some((option) => String(option.id) === id);
  const choose = (chosen: string) => {
    const name = options.find((option) => String(option.id) === chosen)?.name ?? '';
    change({ commission_recipient_id: chosen, commission_recipient_name: name });
  };
  return (
    <ContractField label={label} name="commission_recipient_id" value={id}>
      {(control) => (
        <SelectInput {...control} size="sm" value={id} onChange={({ target }) => choose(target.value)}>
          <option value="">{none}</option>
          {options.map((option) => (
            <option key={option.id} value={option.id}>
              {option.name || option.id}
            </option>
          ))}
          {/* Somebody who has left since. */}
          {!isListed && <option value={id}>{form.commission_recipient_name || id}</option>}
        </SelectInput>
      )}
    </ContractField>
  );
}
