import { useState } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { counted } from '#core/lib/counted.ts';
import { readInstant } from '#core/lib/time.ts';
import type { ServiceSuccess } from '#core/records/result.ts';
import { syncAccountBalances } from '#core/services/quickBooks.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { PanelSection } from './PanelSection.tsx';

type Pulled = Extract<Awaited<ReturnType<typeof syncAccountBalances>>, ServiceSuccess>;

/** Pulls what lies in the company's accounts, for the questions about its finances. */
export function SyncBalances() {
  const [isSyncing, setIsSyncing] = useState(false);
  const [pulled, setPulled] = useState<Pulled>();

  const sync = async () => {
    setIsSyncing(true);
    setPulled(undefined);
    const answer = await syncAccountBalances();
    setIsSyncing(false);
    if (!answer.success) {
      const message = isUnanswered(answer) ? UNANSWERED : answer.message;
      return toastFailure({ ...answer, message }, 'Balance sync failed.');
    }
    setPulled(answer);
    toastSuccess(`Pulled ${counted(answer.counts?.total ?? 0, 'account')} from QuickBooks.`);
  };

  const time = readInstant(pulled?.synced_at)?.toDate().toLocaleTimeString();
  return (
    <PanelSection
      title="ACCOUNT BALANCES"
      step={
        <BusyButton className="btn-secondary" isBusy={isSyncing} onClick={() => void sync()}>
          {isSyncing ? 'Syncing balances…' : 'Sync account balances'}
        </BusyButton>
      }
    >
      <p>
        Pulls your QuickBooks chart of accounts + current balance for cash, credit cards, receivables, payables, etc.
        Powers the "What's in my accounts?" answer on <code>/finances</code>. Cheap to re-run — click whenever you want
        a fresh snapshot.
      </p>
      {pulled && (
        <p className="mt-1.5 text-ink">
          <strong className="font-semibold">Last balance sync: </strong>
          {pulled.counts?.created ?? 0} new, {pulled.counts?.updated ?? 0} updated{time && `, synced ${time}`}.
        </p>
      )}
    </PanelSection>
  );
}

const UNANSWERED = 'The server did not answer, but the balance sync may have finished. You can run it again.';
