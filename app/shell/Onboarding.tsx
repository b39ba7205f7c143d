import { useState } from 'react';
import { useLocation } from 'react-router';
import { present } from '#core/lib/clock.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import { markOnboardingSeen } from '#core/services/onboarding.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { NOT_OPENED, OnDemand } from '#ui/loading/onDemand.tsx';
import { dialogs } from '../dialogs.ts';
import { routeAt } from '../routeAt.ts';

/** Pages that show no greeting: they greet by themselves, or the greeting leads there. */
const UNDISTURBED = ['/welcome', '/settings', '/setup'];

/** Greets somebody who is new, shows them around if they like, and leads them on to the set-up. */
export function Onboarding() {
  const { state, setItemFn } = useAppContext();
  const { pathname } = useLocation();
  const { hasPage } = usePlaces();
  const [stage, setStage] = useState<'welcome' | 'tour' | 'over'>('welcome');
  const isNew = state.userData && !state.userData.onboarded_at;
  if (!isNew || UNDISTURBED.includes(pathname) || routeAt(pathname).isPublic) return null;

  async function finish(): Promise<void> {
    setStage('over');
    const answer = await markOnboardingSeen();
    if (!answer.success) console.error('Failed to mark onboarding as seen:', answer.error ?? answer.message);
    // Stored first: /setup is a new document, which would greet them again.
    setItemFn('userData', (session) => session && { ...session, onboarded_at: new Date(present()).toISOString() });
    if (hasPage('/setup')) location.assign('/setup');
  }

  return (
    <>
      <DialogOnDemand
        load={dialogs.welcome}
        props={{ isOpen: stage === 'welcome', onClose: () => void finish(), onStartTour: () => setStage('tour') }}
      />
      {stage === 'tour' && dialogs.tour && (
        <ErrorBoundary label="tour" {...NOT_OPENED} onReset={() => void finish()}>
          <OnDemand load={dialogs.tour} props={{ onFinish: () => void finish() }} />
        </ErrorBoundary>
      )}
    </>
  );
}
