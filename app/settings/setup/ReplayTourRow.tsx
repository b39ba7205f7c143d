import { Compass } from 'lucide-react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { leavePage } from '#core/navigation/leavePage.ts';
import { resetOnboarding } from '#core/services/onboarding.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { ToolRow } from '../ToolRow.tsx';

/** Has the person welcomed again, on the next page that greets. */
export function ReplayTourRow() {
  const { setItemFn } = useAppContext();
  const navigate = useNavigate();
  const signalUntilLeft = useSignalUntilLeft();
  const [isBusy, setIsBusy] = useState(false);

  /** Leads to another page, so what was typed here is asked about first. */
  async function replay() {
    const left = signalUntilLeft();
    setIsBusy(true);
    const answer = await resetOnboarding();
    setIsBusy(false);
    if (!answer.success) return toastFailure(answer, 'Could not restart the welcome tour. Try again.');
    setItemFn('userData', (session) => session && { ...session, onboarded_at: null });
    if (!left.aborted) await navigate('/projects');
  }

  return (
    <ToolRow
      Icon={Compass}
      title="Replay welcome tour"
      text="Re-runs the intro modal and the spotlight walkthrough on your next page load. Handy for revisiting the territory or showing someone sitting next to you."
    >
      <BusyButton
        className="btn-secondary min-w-18"
        isBusy={isBusy}
        onClick={() => leavePage(() => void replay(), true)}
      >
        {isBusy ? '...' : 'Replay'}
      </BusyButton>
    </ToolRow>
  );
}
