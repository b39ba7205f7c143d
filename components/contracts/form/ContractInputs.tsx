import type { ReactNode } from 'react';
import type { ContractFormValues } from '#core/records/contractForm.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { NumberInput } from '../../presentation/NumberInput.tsx';
import { ContractField } from './ContractField.tsx';
import { moneyKinds } from './formParts.ts';

type TextName = Exclude<keyof ContractFormValues, 'is_default' | 'type' | 'period'>;

/** What the parts of the form share. */
export interface FormParts {
  readonly form: ContractFormValues;
  readonly change: (changes: Partial<ContractFormValues>) => void;
}

interface InputProps extends FormParts {
  readonly name: TextName;
  readonly label: string;
  readonly placeholder?: string;
  readonly isOptional?: boolean;
  readonly hint?: ReactNode;
  readonly title?: string;
}

export function TextRow({ form, change, name, type, ...row }: InputProps & { readonly type?: 'url' | 'email' }) {
  const { placeholder, title: _, ...field } = row;
  return (
    <ContractField {...field} name={name} value={form[name]}>
      {(control) => (
        <TextInput
          {...control}
          type={type}
          size="sm"
          value={form[name]}
          placeholder={placeholder}
          onChange={({ target }) => change({ [name]: target.value })}
        />
      )}
    </ContractField>
  );
}

/** A number as it is typed. */
export function NumberRow({ form, change, name, ...row }: InputProps) {
  const { placeholder, title, ...field } = row;
  return (
    <ContractField {...field} name={name} value={form[name]}>
      {(control) => (
        <div className="flex min-h-8 items-center pointer-coarse:min-h-10">
          <NumberInput
            {...control}
            kind={moneyKinds[name]}
            size="sm"
            className="max-w-40"
            value={form[name]}
            placeholder={placeholder}
            title={title}
            onChange={(typed) => change({ [name]: typed.trim() })}
          />
        </div>
      )}
    </ContractField>
  );
}

export function DateRow({ form, change, name, ...row }: InputProps) {
  const { placeholder: _, title, ...field } = row;
  return (
    <ContractField {...field} name={name} value={form[name]}>
      {(control) => (
        <TextInput
          {...control}
          type="date"
          name={name}
          size="sm"
          className="max-w-40"
          value={form[name]}
          title={title}
          onChange={({ target }) => change({ [name]: target.value })}
        />
      )}
    </ContractField>
  );
}

export function FormSection({ title, children }: { readonly title?: string; readonly children: ReactNode }) {
  return (
    <fieldset className="flex break-inside-avoid flex-col gap-2 pb-3" aria-label={title}>
      {title && (
        <p aria-hidden className="text-10 leading-4 font-semibold tracking-wider text-ink-3 uppercase">
          {title}
        </p>
      )}
      {children}
    </fieldset>
  );
}
