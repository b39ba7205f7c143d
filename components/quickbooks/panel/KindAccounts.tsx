/*
 * Lists the kinds of expenses with a select for each, and saves the changed ones together. Only
 * what differs from the stored mappings is kept as state, and each select shows the choice if
 * there is one, else what is stored. A save sends these differences; its answer then becomes the
 * stored mappings and the choices are dropped. The same differences tell the guard whether
 * anything would be lost.
 */
import { useState } from 'react';
import { explained } from '#core/api/explained.ts';
import type { ExpenseMappings, QuickBooksAccount } from '#core/records/accounting.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { CELL, HEAD, ROW, ROW_GROUP, TABLE } from '#ui/lists/tableRoles.ts';
import type { RequestState } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { AccountSelect } from './AccountSelect.tsx';
import { MAPPED_KINDS, type MappedKind } from './mappedKinds.ts';
import { type ChosenAccounts, saveChosenAccounts } from './saveChosenAccounts.ts';

const LOSS = { message: 'The QuickBooks accounts that you chose are not saved yet.' };
const LINE =
  'grid gap-x-5 gap-y-1.5 @md:grid-cols-[minmax(0,1fr)_250px] @md:items-center @xl:grid-cols-[minmax(0,1fr)_290px]';

interface KindAccountsProps {
  /**
   * May be empty when the accounts couldn't be loaded.
   */
  readonly accounts: readonly QuickBooksAccount[];
  readonly mappings: RequestState<{ readonly mappings: ExpenseMappings }>;
}

/** The kinds of expenses, each with the account that stands for it. */
export function KindAccounts({ accounts, mappings }: KindAccountsProps) {
  // Read from the request at each render and not copied into state, so that a save shows up here
  // at once.
  const stored = mappings.data?.mappings ?? {};
  // A kind set to null was chosen to have no account; a kind that is absent wasn't touched. That
  // is why the select is given its value by `kind in chosen`: with `??`, a null would bring the
  // stored account back into view.
  const [chosen, setChosen] = useState<ChosenAccounts>({});
  const [isSaving, setIsSaving] = useState(false);
  // The last argument empties the choices, which puts every select back to what is stored.
  useUnsavedChangesGuard(Object.keys(chosen).length > 0, LOSS, isSaving, () => setChosen({}));

  const choose = (kind: MappedKind, account: ChosenAccounts[MappedKind]) => {
    // Takes the kind out first, so that going back to the stored account leaves no key behind.
    const { [kind]: _former, ...others } = chosen;
    // With account 40 stored, choosing 52 adds the kind, and choosing 40 again removes it, so
    // nothing counts as unsaved. With none stored, "Not mapped" compares undefined with undefined
    // and is likewise no change.
    setChosen(account?.id === stored[kind]?.id ? others : { ...others, [kind]: account });
  };

  const save = async () => {
    // Also locks the selects: a choice made during the request would be wiped when the choices are
    // emptied after it.
    setIsSaving(true);
    const answer = await saveChosenAccounts(chosen);
    setIsSaving(false);
    // The choices are kept, so the same save can be tried again.
    if (!answer.success) return toastFailure(explained(answer), 'Save failed.');
    // The answer has to become the stored mappings as the choices go; otherwise the selects would
    // fall back to the former accounts.
    mappings.change(() => answer);
    setChosen({});
    toastSuccess('Mappings saved.');
  };

  return (
    <div className="@container">
      <table {...TABLE} aria-label="QuickBooks accounts by kind" className="block">
        <thead {...ROW_GROUP} className="block">
          <tr {...ROW} className={`${LINE} mb-2 text-left @max-md:hidden`}>
            <th {...HEAD} className="font-normal">
              Tallowmere kind
            </th>
            <th {...HEAD} className="font-normal">
              QuickBooks account
            </th>
          </tr>
        </thead>
        <tbody {...ROW_GROUP} className="grid gap-3">
          {MAPPED_KINDS.map(({ kind, label, hint }) => (
            <tr {...ROW} key={kind} className={LINE}>
              <td {...CELL}>
                <strong className="text-13 font-medium text-ink">{label}</strong>
                <p className="text-11 leading-[15px]">{hint}</p>
              </td>
              <td {...CELL}>
                <AccountSelect
                  label={label}
                  accounts={accounts}
                  value={kind in chosen ? chosen[kind] : stored[kind]}
                  isDisabled={isSaving}
                  onChange={(account) => choose(kind, account)}
                />
              </td>
            </tr>
          ))}
        </tbody>
      </table>
      <div className="mt-3 flex justify-end">
        <BusyButton className="btn-secondary" isBusy={isSaving} onClick={() => void save()}>
          {isSaving ? 'Saving…' : 'Save mappings'}
        </BusyButton>
      </div>
    </div>
  );
}
