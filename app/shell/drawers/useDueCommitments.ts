import { useEffect } from 'react';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import { listCommitments } from '#core/services/commitments.ts';
import { roleOf } from '#core/session/role.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { useLatest } from '#ui/hooks/useLatest.ts';

/** Counts the promises that are due today, for those who keep track of them. */
export function useDueCommitments(): void {
  const { setItem } = useAppContext();
  const { hasDrawer } = usePlaces();
  const begin = useLatest();
  const role = useSelect('userData', roleOf);
  const isSwitchedOn = useSelect('allowedFeatures', (features) => features.includes('commitments'));
  const isCounted = isSwitchedOn && role !== 'guest_user' && hasDrawer('commitments');

  useEffect(() => {
    if (!isCounted) return;
    const isLatest = begin();
    void listCommitments('open', 1).then((answer) => {
      if (!isLatest() || !answer.success || answer.due_today_count === undefined) return;
      setItem('commitmentsDueTodayCount', answer.due_today_count);
    });
  }, [isCounted, role, begin, setItem]);
}
