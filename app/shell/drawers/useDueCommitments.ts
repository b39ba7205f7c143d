import { useEffect } from 'react';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import { listCommitments } from '#core/services/commitments.ts';
import { roleOf } from '#core/session/role.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** Counts the promises that are due today, for those who keep track of them. */
export function useDueCommitments(): void {
  const { setItem } = useAppContext();
  const { hasDrawer } = usePlaces();
  const role = useSelect('userData', roleOf);
  const isSwitchedOn = useSelect('allowedFeatures', (features) => features.includes('commitments'));
  const isCounted = isSwitchedOn && role !== 'guest_user' && hasDrawer('commitments');

  const { data } = useRequest(isCounted ? role : undefined, (signal) => listCommitments('open', 1, signal));
  useEffect(() => {
    if (data?.due_today_count !== undefined) setItem('commitmentsDueTodayCount', data.due_today_count);
  }, [data, setItem]);
}
