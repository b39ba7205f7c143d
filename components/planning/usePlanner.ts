import { useContext } from 'react';
import { loadPlanner, type Planner } from '#core/planning/planner.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { type LoadState, useRequest } from '#ui/loading/useRequest.ts';

/**
 * The person's plan, as the planner and the Today drawer share it. Loaded when a view opens and whenever somebody comes
 * back to the window. A plan that is there stays when that fails.
 */
export function usePlanner(): LoadState<Planner> {
  const store = useContext(StoreContext)!;
  const data = useSelect('planner', (planner) => planner);
  const today = useToday(); // on a new day the server adds leads, and leaves out what others planned before
  const { isLoading, failure, reload } = useRequest(`planner ${today}`, () => loadPlanner(store));
  useRefetchOnReturn(() => void reload(), { minHiddenTime: 0 });
  return { data, isLoading: !data && isLoading, failure: data ? undefined : failure, reload };
}
