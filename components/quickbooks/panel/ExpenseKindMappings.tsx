/*
 * Loads the QuickBooks accounts and the stored mappings side by side and passes both to the table
 * where they are matched. The accounts decide what is shown: a spinner while they load, a notice
 * if the connection has ended, otherwise the table. If only the accounts fail, the table still
 * appears below the failure, and stored mappings stay readable because each select can show an
 * account that isn't in its list. Both loaders bring the answers into the shape that the view
 * counts on.
 */
import type { ExpenseMappings, QuickBooksAccount } from '#core/records/accounting.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getExpenseMappings, getQuickBooksAccounts } from '#core/services/quickBooks.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { KindAccounts } from './KindAccounts.tsx';
import { PanelSection } from './PanelSection.tsx';

/** Which QuickBooks account each kind of expense belongs to. */
export function ExpenseKindMappings() {
  // Neither request waits for the other, so the mappings may be there by the time the accounts
  // are.
  const accounts = useRequest('quickbooks/accounts', loadAccounts);
  const mappings = useRequest('quickbooks/expense-mappings', loadMappings);
  // The outer default covers a request without data, the inner ones a field that is absent. While
  // loading or after a failure this gives no accounts and a connection that hasn't ended.
  const { data: { accounts: known = [], hasEnded = false } = {} } = accounts;
  // Used for both waits, so the view doesn't change when one follows the other.
  const spinner = (
    <div className="flex justify-center p-6">
      <Spinner size="lg" />
    </div>
  );
  return (
    <PanelSection
      title="Expense category mapping (push-back)"
      isLarge
      step={
        !hasEnded && (
          <p className="text-12 leading-[18px] text-ink-3">
            Map each Tallowmere expense kind to a QuickBooks GL account. Once configured, classifying an expense in
            Tallowmere and clicking the ↑ button on /expenses pushes the kind back to QB's AccountRef so your accountant
            doesn't re-guess. Client attribution flows to QB Customer when the expense has a client_id and that client
            has a linked QB customer.
          </p>
        )
      }
    >
      {accounts.isLoading ? (
        spinner
      ) : hasEnded ? (
        <ReconnectNotice />
      ) : (
        <>
          {accounts.failure && (
            <FailureNotice className="mb-3" onRetry={accounts.reload}>
              {accounts.failure}
            </FailureNotice>
          )}
          <Loaded request={mappings} skeleton={spinner}>
            {() => <KindAccounts accounts={known} mappings={mappings} />}
          </Loaded>
        </>
      )}
    </PanelSection>
  );
}

/**
 * Has no button to try again, since asking once more can't help until somebody has signed in anew.
 */
function ReconnectNotice() {
  return (
    <div className="tlm-notice is-warning flex-col items-start gap-1">
      <strong className="font-semibold">QuickBooks needs to be reconnected</strong>
      <p>
        Your QuickBooks connection has expired (Intuit expires it after a period of inactivity). Reconnect it in the
        QuickBooks Integration section above, then reopen this tab to map your accounts.
      </p>
    </div>
  );
}

/** That QuickBooks has ended the connection is an answer, too. */
async function loadAccounts(): Promise<
  ServiceResult<{ readonly accounts: readonly QuickBooksAccount[]; readonly hasEnded?: true }>
> {
  const answer = await getQuickBooksAccounts();
  if (answer.success) return answer;
  // Must be tested before the general failure below. As a success it leads to the notice about
  // reconnecting; as a failure it would show an offer to retry.
  if (answer.needs_reconnect) return { success: true, accounts: [], hasEnded: true };
  // The rest of the failure is kept, and an empty message is replaced as well as an absent one.
  return { ...answer, message: answer.message || "Couldn't load QB accounts." };
}

async function loadMappings(signal: AbortSignal): Promise<ServiceResult<{ readonly mappings: ExpenseMappings }>> {
  const answer = await getExpenseMappings(signal);
  // With nothing stored yet the mappings may be absent; an empty object lets the table look up
  // each kind without a check.
  if (answer.success) return { ...answer, mappings: answer.mappings ?? {} };
  return { ...answer, message: answer.message || "Couldn't load QB data." };
}
