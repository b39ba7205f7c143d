import { RotateCcw } from 'lucide-react';
import { useNavigate } from 'react-router';
import { bringBackSetupBanner } from '#components/setup/setupBanner.ts';
import { resetSetup } from '#core/services/setupCards.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { BeginAnewRow } from './BeginAnewRow.tsx';

/** Opens every card of the set-up again, and what leads there. */
export function RestartSetupRow() {
  const { setItemFn } = useAppContext();
  const navigate = useNavigate();
  return (
    <BeginAnewRow
      Icon={RotateCcw}
      title="Restart setup"
      text="Wipes your “Done / Skipped” choices and re-opens the setup page so you can walk back through every tile. Also resurfaces the “Continue setting up” banner."
      label="Restart"
      send={resetSetup}
      failureText="Couldn't reset setup"
      onDone={(hasLeft) => {
        setItemFn(
          'userData',
          (session) => session && { ...session, setup_completed_at: null, setup_pending_count: undefined },
        );
        bringBackSetupBanner();
        toastSuccess(hasLeft ? 'Setup reset' : 'Setup reset — opening /setup');
        if (!hasLeft) void navigate('/setup');
      }}
    />
  );
}
