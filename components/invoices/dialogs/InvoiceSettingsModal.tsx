/*
 * Edits the logo and the header and footer texts that a company's invoices carry. Saving compares
 * three states: the settings as opened, the form, and what the server has now. Fields that were
 * changed on both sides are shown to the user instead of being sent; the others go out in up to
 * two requests, logo first and then texts. What gets stored is reported to the opener step by
 * step, so a failure halfway doesn't hide the part that succeeded.
 */
import { useState } from 'react';
import { explained } from '#core/api/explained.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { InvoiceAccount } from '#core/records/invoiceReport.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import { getMyCompanies, saveInvoiceSettings, setCompanyLogo } from '#core/services/companies.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { correctionOf, followUntouched } from '#ui/forms/formChanges.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { withoutUnknown } from '#ui/forms/withoutUnknown.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { useLogoUpload } from '../useLogoUpload.ts';
import {
  contestedTexts,
  FOOTER,
  HEADER,
  type InvoiceSettings,
  SETTINGS_PARTS,
  toInvoiceSettings,
  withSettings,
} from './invoiceSettings.ts';
import { LogoField } from './LogoField.tsx';

interface InvoiceSettingsModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly account: InvoiceAccount;
  /** Gets the company as all of its invoices name it by now. */
  readonly onSaved: (account: InvoiceAccount) => void;
}

/** Edits what every invoice of the company says of the company itself. */
export function InvoiceSettingsModal({ isOpen, ...dialog }: InvoiceSettingsModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <SettingsDialog {...dialog} />
    </FadeOut>
  );
}

function SettingsDialog({ account, onClose, onSaved }: Omit<InvoiceSettingsModalProps, 'isOpen'>) {
  const { id } = account;
  // What the form is compared with. It is read from the account once and moves later just through
  // setOpened, so onSaved may change the account without shifting it.
  const [opened, setOpened] = useState(() => toInvoiceSettings(account));
  const [form, change, draft] = useFormDraft('Edit Invoice', opened, { of: id, parts: SETTINGS_PARTS });
  /** The server may have them though no answer came. */
  const [tries, setTries] = useState<readonly InvoiceSettings[]>([]);
  // A finished upload puts its path into the form; the company gets the logo when the form is
  // saved.
  const logo = useLogoUpload(form.logo, (path) => change({ logo: path }));

  const explain = (failure: ServiceFailure): Refusal => {
    // Without an answer, this form may or may not have been stored. It is remembered, so that
    // finding its values on the server later isn't taken for a colleague's change.
    if (isUnanswered(failure)) setTries([...tries, form]);
    return explained(failure);
  };

  async function save(): Promise<Refusal | void> {
    // An earlier try without an answer forces a comparison even if the form looks unchanged. Say a
    // title went from "A" to "B", no answer came, and the user typed "A" again: the server may
    // hold "B". With neither tries nor changes, the dialog closes without a request.
    if (tries.length > 0 || !isEqualObject(form, opened)) {
      const loaded = await loadNewest(id);
      if (!loaded.success) return explained(loaded);
      // The account fills in what the company's answer leaves out.
      const newest = toInvoiceSettings({ ...account, ...loaded.said });
      const { changes, contested } = correctionOf(SETTINGS_PARTS, opened, form, newest, tries);
      if (contested.length > 0) {
        // Parts the user didn't touch take on the newer values, while the contested ones get an
        // error that names what is there now.
        change(followUntouched(SETTINGS_PARTS, opened, form, newest, tries).form);
        setOpened(newest); // who saves once more has seen it
        return { errors: contestedTexts(contested, newest) };
      }
      const refusal = await send(changes, newest, loaded.said);
      if (refusal) return refusal;
      toastSuccess('Invoice settings saved');
    }
    draft.forget();
    onClose();
  }

  async function send({ logo: path, ...texts }: Partial<InvoiceSettings>, newest: InvoiceSettings, said: Said) {
    // Starts from the server's newest values, so that the opener also gets what others changed.
    let saved = newest;
    const take = (changes: Partial<InvoiceSettings>) => {
      saved = { ...saved, ...changes };
      onSaved(withSettings(account, saved));
    };
    const storing = path ? await setCompanyLogo(id, path) : undefined;
    // With the logo's fate unknown, the texts are not sent. A plain refusal of the logo doesn't
    // stop them; it is reported at the end.
    if (storing && !storing.success && isUnanswered(storing)) return explain(storing);
    // Without a stored logo this still passes the newest settings to the opener.
    take(storing?.success ? { logo: path } : {});
    if (Object.keys(texts).length > 0) {
      // The request carries the unchanged texts too, with the changed ones laid over the newest.
      // The logo is taken out, as it has its own request.
      const { logo: _logo, ...printed } = { ...newest, ...texts };
      const saving = await saveInvoiceSettings(id, withoutUnknown(printed, said, texts));
      if (!saving.success) return explain(saving);
      take(texts);
    }
    if (!storing || storing.success) return undefined;
    // The logo was refused while the texts, if any, were stored. The form goes back to the logo in
    // use and the stored state becomes the one to compare with, so the next save doesn't send the
    // texts again.
    change({ logo: saved.logo });
    setOpened(saved);
    return { errors: { logo: storing.message || "The logo couldn't be changed." } };
  }

  // Draws one text field from an entry of HEADER or FOOTER; its name is the key into the form, so
  // typing changes that setting alone.
  const text = ([name, label, placeholder]: (typeof HEADER | typeof FOOTER)[number]) => (
    <TextField
      key={name}
      name={name}
      label={label}
      placeholder={placeholder}
      type={name === 'invoice_email' ? 'email' : undefined}
      value={form[name]}
      onChange={(typed) => change({ [name]: typed })}
      autoComplete="off"
    />
  );
  return (
    <FormDialog
      title="Edit Invoice"
      className="w-[500px]"
      isChanged={!isEqualObject(form, opened)}
      draft={draft}
      onClose={onClose}
      save={save}
      saveLabel="Update"
      busyLabel="Saving..."
      canSave={!logo.isUploading}
      saveHint="The logo is still being uploaded."
      failureText="Failed to save settings"
    >
      <LogoField logo={logo} value={form.logo} />
      <h3 className="text-14 font-semibold">Header:</h3>
      {HEADER.map(text)}
      <h3 className="text-14 font-semibold">Footer:</h3>
      {FOOTER.map(text)}
    </FormDialog>
  );
}

/**
 * Partial, as the answer may lack fields; those must stay absent and not become undefined, or they
 * would overwrite the account's.
 */
type Said = Partial<InvoiceAccount>;

/** What the server says of the company by now: a colleague may have changed it. Some name it alone. */
async function loadNewest(id: InvoiceAccount['id']): Promise<ServiceResult<{ readonly said: Said }>> {
  const answer = await getMyCompanies();
  if (!answer.success) return answer;
  const company = answer.companies.find((one) => one.id === id);
  if (!company) return ownRefusal('You no longer have access to this company.');
  // The company calls the name representative_name, the account fullname. It is carried over just
  // when there is one, so that a missing name doesn't erase the account's.
  const { representative_name: fullname, ...said } = withoutStandIns(company);
  return { success: true, said: fullname === undefined ? said : { ...said, fullname } };
}
