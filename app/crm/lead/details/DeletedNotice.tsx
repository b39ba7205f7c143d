/*
 * Offers to restore a deleted lead. Once the server has agreed, the lead is handed back to the
 * open view and then the caller is told; after a failure neither happens and a toast says so.
 */
import { useState } from 'react';
import { restoreLead } from '#core/services/leads.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { LeadNotice } from './LeadNotice.tsx';

interface DeletedNoticeProps {
  readonly open: OpenLead;
  /** Called when it is back on the list. */
  readonly onRestored: () => void;
}

/** For a lead that somebody has deleted. */
export function DeletedNotice({ open: { lead, take }, onRestored }: DeletedNoticeProps) {
  const [isBusy, setIsBusy] = useState(false);

  async function putBack() {
    setIsBusy(true);
    const answer = await restoreLead(lead.id);
    // Comes before the answer is looked at, so that the button can be used again after a failure.
    setIsBusy(false);
    if (!answer.success) return toastFailure(answer, 'Could not put that lead back');
    // Takes the lead as it was held here, since nothing but success is read from the answer.
    take(lead);
    onRestored();
  }

  return (
    <LeadNotice text="This lead was deleted. No follow-ups are due.">
      <BusyButton className="btn-secondary btn-sm" isBusy={isBusy} onClick={() => void putBack()}>
        Put back
      </BusyButton>
    </LeadNotice>
  );
}
