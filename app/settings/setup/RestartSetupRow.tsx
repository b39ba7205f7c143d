import { RotateCcw } from 'lucide-react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { bringBackSetupBanner } from '#components/setup/setupBanner.ts';
import { leavePage } from '#core/navigation/leavePage.ts';
import { resetSetup } from '#core/services/setupCards.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { ToolRow } from '../ToolRow.tsx';

/** Opens every card of the set-up again, and what leads there. */
export function RestartSetupRow() {
  const { setItemFn } = useAppContext();
  const navigate = useNavigate();
  const signalUntilLeft = useSignalUntilLeft();
  const [isBusy, setIsBusy] = useState(false);

  /** Leads to another page, so what was typed here is asked about first. */
  async function restart() {
    const left = signalUntilLeft();
    setIsBusy(true);
    const answer = await resetSetup();
    setIsBusy(false);
    if (!answer.success) return toastFailure(answer, "Couldn't reset setup");
    setItemFn(
      'userData',
      (session) => session && { ...session, setup_completed_at: null, setup_pending_count: undefined },
    );
    bringBackSetupBanner();
    if (left.aborted) return toastSuccess('Setup reset'); // they are at something else by now
    toastSuccess('Setup reset — opening /setup');
    await navigate('/setup');
  }

  return (
    <ToolRow
      Icon={RotateCcw}
      title="Restart setup"
      text="Wipes your “Done / Skipped” choices and re-opens the setup page so you can walk back through every tile. Also resurfaces the “Continue setting up” banner."
    >
      <BusyButton
        className="btn-secondary min-w-18"
        isBusy={isBusy}
        onClick={() => leavePage(() => void restart(), true)}
      >
        {isBusy ? '...' : 'Restart'}
      </BusyButton>
    </ToolRow>
  );
}
