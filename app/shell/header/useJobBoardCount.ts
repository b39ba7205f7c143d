import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { getNavCounts } from '#core/services/taskLists.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** How many tasks the job board offers; not asked for while the board is not shown. */
export function useJobBoardCount(isShown: boolean): number {
  const companyId = useSelect('selected_company', (company) => company?.id);
  const { data, previous, reload } = useRequest(isShown ? `company ${companyId}` : undefined, getNavCounts);
  usePageEvent('refresh-nav-counts', () => void reload());
  return (data ?? previous)?.job_board_count ?? 0;
}
