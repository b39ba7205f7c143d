import { Download } from 'lucide-react';
import { useState } from 'react';
import { errorMessage } from '#core/errors/errorText.ts';
import { downloadAccountData } from '#core/services/companies.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';

/** For owners. */
export function DataExportCard() {
  const [isBusy, setIsBusy] = useState(false);

  const download = async () => {
    setIsBusy(true);
    try {
      const { success } = await downloadAccountData(); // false for somebody who has signed out
      if (success) toastSuccess('Your data export is downloading.');
    } catch (error) {
      toastError(errorMessage(error) || 'Failed to export account data.');
    }
    setIsBusy(false);
  };

  return (
    <SettingsCard
      title="Download all my data"
      Icon={Download}
      text="Export your whole company's data as a single JSON file: tasks across every project, projects, clients, contracts, invoices, expenses, timers, and messages. Only your company's data is included."
    >
      <BusyButton Icon={Download} className="btn-secondary" isBusy={isBusy} onClick={() => void download()}>
        {isBusy ? 'Preparing export…' : 'Download all my data (JSON)'}
      </BusyButton>
    </SettingsCard>
  );
}
