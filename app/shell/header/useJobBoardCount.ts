import { useCallback, useEffect, useState } from 'react';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { getNavCounts } from '#core/services/taskLists.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useLatest } from '#ui/hooks/useLatest.ts';

/** How many tasks the job board offers; not asked for while the board is not shown. */
export function useJobBoardCount(isShown: boolean): number {
  const [count, setCount] = useState(0);
  const companyId = useSelect('selected_company', (company) => company?.id);
  const begin = useLatest();

  const load = useCallback(() => {
    if (!isShown) return;
    const isLatest = begin();
    void getNavCounts().then((answer) => {
      if (answer.success && isLatest()) setCount(answer.job_board_count ?? 0);
    });
  }, [isShown, begin]);
  useEffect(load, [load, companyId]);
  usePageEvent('refresh-nav-counts', load);

  return count;
}
