import { Compass } from 'lucide-react';
import { useNavigate } from 'react-router';
import { resetOnboarding } from '#core/services/onboarding.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { BeginAnewRow } from './BeginAnewRow.tsx';

/** Has the person welcomed again, on the next page that greets. */
export function ReplayTourRow() {
  const { setItemFn } = useAppContext();
  const navigate = useNavigate();
  return (
    <BeginAnewRow
      Icon={Compass}
      title="Replay welcome tour"
      text="Re-runs the intro modal and the spotlight walkthrough on your next page load. Handy for revisiting the territory or showing someone sitting next to you."
      label="Replay"
      send={resetOnboarding}
      failureText="Could not restart the welcome tour. Try again."
      onDone={(hasLeft) => {
        setItemFn('userData', (session) => session && { ...session, onboarded_at: null });
        if (!hasLeft) void navigate('/projects');
      }}
    />
  );
}
