import { useContext } from 'react';
import { changeCompanySettings, loadCompanySettings } from '#core/company/changeCompanySettings.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { CompanySettings } from '#core/records/company.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError } from '#ui/toasts/toasts.ts';

/** Saves what an owner has just changed for the company. Resolves to whether the server has it; a failure is told. */
export function useCompanySetting(failureText: string) {
  const store = useContext(StoreContext)!;
  const save = async (changes: CompanySettings): Promise<boolean> => {
    const answer = await holdWindowFor(changeCompanySettings(store, changes));
    if (!answer.success) toastFailure(answer, failureText);
    return answer.success;
  };
  return {
    save,
    /** For what changes the next invoices: its message offers to take it back. */
    async saveUndoably(changes: CompanySettings, before: CompanySettings, message: string): Promise<void> {
      if (!(await save(changes))) return;
      offerUndoUntilDone({
        message,
        failureText,
        async undo() {
          const latest = await loadCompanySettings(store, new AbortController().signal); // with one it shares no older answer
          if (!latest.success || areSet(latest.companySettings, before)) return latest;
          if (areSet(latest.companySettings, changes)) return changeCompanySettings(store, before);
          toastError('This has been changed again since, so it stays.');
          return latest;
        },
      });
    },
  };
}

/** A missing choice is an empty one. */
const areSet = (settings: CompanySettings = {}, wanted: CompanySettings) =>
  Object.entries(wanted).every(([key, value]) => (settings[key as keyof CompanySettings] ?? '') === value);
