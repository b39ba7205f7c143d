import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { getNavCounts } from '#core/services/taskLists.ts';
import { useSelect, useStoreEvent } from '#core/store/useAppContext.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

const PAUSE_MS = 1000;

/** How many tasks the job board offers; not asked for while the board is not shown. */
export function useJobBoardCount(isShown: boolean): number {
  const companyId = useSelect('userData', (session) => session?.companyUser.company_id);
  const { data, previous, reload } = useRequest(isShown ? `company ${companyId}` : undefined, getNavCounts);
  usePageEvent('refresh-nav-counts', () => void reload());
  const reloadSoon = useDebouncedCallback(reload, PAUSE_MS);
  useStoreEvent('lastSocketTaskUpdate', () => reloadSoon()); // a colleague may have changed what is on offer
  useCatchUp(() => void reload());
  return (data ?? previous)?.job_board_count ?? 0;
}
