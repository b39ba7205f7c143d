import { RefreshCw } from 'lucide-react';
import { useState } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { syncQuickBooks } from '#core/services/quickBooks.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess, toastWarning } from '#ui/toasts/toasts.ts';
import { PanelSection } from './PanelSection.tsx';
import { SyncResult } from './SyncResult.tsx';
import { type SyncPhases, tellSync } from './tellSync.ts';

const QUESTION = {
  title: 'Sync with QuickBooks now?',
  message: 'This creates clients, invoices, payments and expenses from all that is new there, without a review.',
  confirmLabel: 'Sync now',
  danger: false,
};

/** Imports whatever is new, all four kinds of records in their order. */
export function SyncEverything() {
  const [isSyncing, setIsSyncing] = useState(false);
  const [phases, setPhases] = useState<SyncPhases>();

  const sync = async () => {
    if (!(await confirmed(QUESTION))) return;
    setIsSyncing(true);
    setPhases(undefined);
    const answer = await syncQuickBooks();
    setIsSyncing(false);
    if (!answer.success) {
      const message = isUnanswered(answer) ? UNANSWERED : answer.message;
      return toastFailure({ ...answer, message }, 'Sync failed.');
    }
    const done: SyncPhases = answer.phases ?? {};
    setPhases(done);
    const { text, isComplete } = tellSync(done);
    if (isComplete) toastSuccess(text);
    else toastWarning(text);
  };

  return (
    <PanelSection
      title="SYNC FROM QUICKBOOKS"
      step={
        <BusyButton Icon={RefreshCw} className="btn-primary" isBusy={isSyncing} onClick={() => void sync()}>
          {isSyncing ? 'Syncing…' : 'Sync now'}
        </BusyButton>
      }
    >
      <p>
        Runs all 4 import phases in order (customers → invoices → payments → expenses), auto-creating everything new
        since the last sync. Skips records already imported. Use this for ongoing sync; use the per-phase buttons below
        if you'd rather review each step.
      </p>
      {phases && <SyncResult phases={phases} />}
    </PanelSection>
  );
}

const UNANSWERED =
  'The server did not answer, but the sync may have finished. You can sync again: nothing is imported twice.';
