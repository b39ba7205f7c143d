import { useContext } from 'react';
import { changeCompanySettings } from '#core/company/changeCompanySettings.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { CompanySettings } from '#core/records/company.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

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
      offerUndoUntilDone({ message, undo: () => changeCompanySettings(store, before), failureText });
    },
  };
}
