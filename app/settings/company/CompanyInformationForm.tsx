import { useContext, useState } from 'react';
import { explained } from '#core/api/explained.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Company } from '#core/records/company.ts';
import { withoutStandIns } from '#core/records/record.ts';
import { getMyCompanies, updateCompanyInformation } from '#core/services/companies.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { NewEntryForm } from '#ui/forms/NewEntryForm.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useCorrection } from '#ui/forms/useCorrection.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { withoutUnknown } from '#ui/forms/withoutUnknown.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { COMPANY_INFORMATION_FIELDS, INFORMATION_PARTS, toInformation } from './companyInformation.ts';
import { takeCompany, withNewest } from './takeCompany.ts';

interface CompanyInformationFormProps {
  readonly company: Company;
  readonly onSaved: (company: Company) => void;
}

const LOSS = { message: 'What you have changed in the company information will be lost.' };

/** The company's own record. What nobody has touched here follows a colleague's changes. */
export function CompanyInformationForm({ company, onSaved }: CompanyInformationFormProps) {
  const { id } = company;
  const store = useContext(StoreContext)!;
  const present = toInformation(company);
  const { opened, correct, follow, reopen } = useCorrection(INFORMATION_PARTS, present);
  const [form, change, draft] = useFormDraft('Company Information', opened, { of: id, parts: INFORMATION_PARTS });
  const [followed, setFollowed] = useState(present);
  if (!isEqualObject(followed, present)) {
    setFollowed(present);
    change(follow(form, present));
  }
  const isChanged = !isEqualObject(form, opened);
  const [isSaving, setIsSaving] = useState(false);
  useUnsavedChangesGuard(isChanged, LOSS, isSaving, draft.beginAnew);

  async function save() {
    setIsSaving(true);
    /** What the server says of the company right now. What else is known here may be outdated. */
    let newest: Partial<Company> = {};
    const answer = await correct({
      form,
      change,
      async load() {
        const loaded = await getMyCompanies(new AbortController().signal); // with one it shares no older answer
        if (!loaded.success) return loaded;
        // The request names no company: it changes the one that the person works in now.
        const { current_company_id } = loaded;
        if (current_company_id && !sameId(current_company_id, id)) {
          return ownRefusal(`You changed companies meanwhile. Change back to save ${company.name}.`);
        }
        const found = loaded.companies.find((one) => one.id === id);
        if (!found) return ownRefusal('You no longer have access to this company.');
        newest = withoutStandIns(found);
        return { success: true, newest: toInformation(withNewest(company, found)) };
      },
      async send(information, changes) {
        const sent = withoutUnknown(information, newest, changes);
        const answer = await updateCompanyInformation(sent);
        if (!answer.success) return answer;
        const saved = { ...company, ...newest, ...sent };
        // The answer may come without the record.
        return { ...answer, company: answer.company ? withNewest(saved, answer.company) : saved };
      },
    });
    setIsSaving(false);
    if (!answer.success) return explained(answer);
    const { company: saved } = answer;
    draft.beginAnew(); // what is typed from now on is not back
    reopen(toInformation(saved));
    setFollowed(toInformation(saved));
    change(toInformation(saved));
    takeCompany(store, saved);
    onSaved(saved);
    toastSuccess('Company information saved.');
  }

  return (
    <NewEntryForm
      title="Company Information"
      className="-m-4"
      isChanged={isChanged}
      draft={draft}
      save={save}
      saveLabel="Save"
      busyLabel="Saving…"
      canSave={isChanged}
      failureText="Couldn't save company information."
    >
      {COMPANY_INFORMATION_FIELDS.map(({ name, ...field }) => (
        <TextField
          key={name}
          name={name}
          {...field}
          placeholder={company[name] === undefined ? 'Not known here' : ''}
          autoComplete="off"
          value={form[name]}
          onChange={(text) => change({ [name]: text })}
        />
      ))}
    </NewEntryForm>
  );
}
