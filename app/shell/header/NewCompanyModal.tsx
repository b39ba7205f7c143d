import { Building2 } from 'lucide-react';
import { type SyntheticEvent, useId, useRef, useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { createCompany, getMyCompanies } from '#core/services/companies.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';

interface NewCompanyModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
}

type Form = Parameters<typeof createCompany>[0];

const BLANK: Form = {
  name: '',
  acronym: '',
  address1: '',
  address2: '',
  country: '',
  city: '',
  state: '',
  zip: '',
  phone: '',
  tax: '',
};

const FIELDS: readonly {
  readonly name: keyof Form;
  readonly id: string;
  readonly label: string;
  readonly helpText?: string;
}[] = [
  { name: 'name', id: 'company_name', label: 'Name' },
  {
    name: 'acronym',
    id: 'company_acronym',
    label: 'Acronym',
    helpText: 'Used in various places instead of the company name if defined.',
  },
  { name: 'address1', id: 'client_address1', label: 'Address1' },
  { name: 'address2', id: 'client_address2', label: 'Address2' },
  { name: 'country', id: 'client_country', label: 'Country' },
  { name: 'city', id: 'client_city', label: 'City' },
  { name: 'state', id: 'client_state', label: 'State' },
  { name: 'zip', id: 'client_zip', label: 'Zip' },
  { name: 'phone', id: 'client_phone', label: 'Phone' },
  { name: 'tax', id: 'client_tax', label: 'Tax' },
];

const NAME_MISSING = 'Company name is required.';

/** Founds a further company. The person stays in the current one, and what was typed stays in the form. */
export default function NewCompanyModal({ isOpen, onClose }: NewCompanyModalProps) {
  const { setItem } = useAppContext();
  const [form, setForm] = useState(BLANK);
  const [isNameMissing, setIsNameMissing] = useState(false);
  const [isCreating, setIsCreating] = useState(false);
  const [saved, setSaved] = useState(BLANK);
  const nameField = useRef<HTMLInputElement>(null);
  const id = useId();
  const isChanged = !isEqualObject(form, saved);
  const close = useUnsavedChangesGuard(isChanged, onClose);

  async function create(event: SyntheticEvent) {
    event.preventDefault();
    const isMissing = form.name.trim() === '';
    setIsNameMissing(isMissing);
    if (isMissing) {
      nameField.current?.focus();
      return toastError(NAME_MISSING);
    }
    setIsCreating(true);
    const answer = await createCompany(form);
    if (answer.success) {
      setSaved(form);
      const list = await getMyCompanies();
      if (list.success) setItem('my_companies', list.companies);
      toastSuccess('New company saved successfully');
    } else {
      toastFailure(answer, 'The company was not saved.');
    }
    setIsCreating(false);
  }

  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <Dialog name="New Company" isBusy={isCreating} onClose={close} className="w-[640px]">
        <DialogHead
          title="New Company"
          icon={<Building2 className="tlm-i text-ink-3" />}
          isBusy={isCreating}
          onClose={close}
        />
        <form
          id={id}
          noValidate
          className="tlm-scrollbar grid gap-4 overflow-y-auto px-6 py-4 sm:grid-cols-2"
          onSubmit={(event) => void create(event)}
        >
          {FIELDS.map(({ name, id: fieldId, label, helpText }) => {
            const isName = name === 'name';
            const isAtFault = isName && isNameMissing && form.name.trim() === '';
            return (
              <div key={name}>
                <InputLabel htmlFor={fieldId} value={label} required={isName} helpText={helpText} />
                <TextInput
                  ref={isName ? nameField : undefined}
                  id={fieldId}
                  isFocused={isName}
                  placeholder={label}
                  required={isName}
                  aria-invalid={isAtFault}
                  aria-describedby={isAtFault ? `${id}-fault` : undefined}
                  value={form[name]}
                  onChange={(event) => setForm({ ...form, [name]: event.target.value })}
                />
                {isAtFault && (
                  <span id={`${id}-fault`} className="tlm-hint is-error">
                    {NAME_MISSING}
                  </span>
                )}
              </div>
            );
          })}
        </form>
        <div className="tlm-dialog-foot">
          <button type="button" className="tlm-btn btn-secondary" disabled={isCreating} onClick={close}>
            Cancel
          </button>
          <button
            type="submit"
            form={id}
            className="tlm-btn btn-primary min-w-24"
            // Pressed once more by mistake, it would make a second company of the same name.
            disabled={isCreating || (!isChanged && saved !== BLANK)}
            aria-busy={isCreating}
          >
            {isCreating && <Spinner />}
            Create
          </button>
        </div>
      </Dialog>
    </FadeOut>
  );
}
