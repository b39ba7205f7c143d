import { Building2 } from 'lucide-react';
import { useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { type createCompany, getMyCompanies } from '#core/services/companies.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { foundCompanyOnce } from './foundCompanyOnce.ts';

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

const PARTS = FIELDS.map(({ name, label }) => ({ label, fields: [name] }));

/** Founds a further company. The person stays in the current one, and what was typed stays in the form. */
export default function NewCompanyModal({ isOpen, onClose }: NewCompanyModalProps) {
  const { setItem, getItem } = useAppContext();
  const [found] = useState(foundCompanyOnce);
  const [form, change, draft] = useFormDraft('New Company', BLANK, { parts: PARTS });
  const [saved, setSaved] = useState(BLANK);
  const isChanged = !isEqualObject(form, saved);

  async function create() {
    if (form.name.trim() === '') return { errors: { name: 'Company name is required.' } };
    const { answer } = await found({ company: form, known: getItem('my_companies') });
    if (!answer.success) return answer;
    setSaved(form);
    draft.forget();
    const list = await getMyCompanies();
    if (list.success) setItem('my_companies', list.companies);
    toastSuccess('New company saved successfully');
  }

  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <FormDialog
        title="New Company"
        icon={<Building2 className="tlm-i text-ink-3" />}
        className="w-[640px]"
        bodyClassName="tlm-scrollbar grid gap-4 overflow-y-auto px-6 py-4 sm:grid-cols-2"
        isChanged={isChanged}
        draft={draft}
        onClose={onClose}
        save={create}
        saveLabel="Create"
        // Pressed once more by mistake, it would make a second company of the same name.
        canSave={isChanged || saved === BLANK}
        failureText="The company was not saved."
      >
        {FIELDS.map(({ name, ...field }) => (
          <TextField
            key={name}
            name={name}
            {...field}
            required={name === 'name'}
            isFocused={name === 'name'}
            value={form[name]}
            onChange={(text) => change({ [name]: text })}
          />
        ))}
      </FormDialog>
    </FadeOut>
  );
}
