import type { ListedTask } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** Begins the names of the lists that the page loads, one for each choice of people. */
export const TEAM = 'team ';

const NONE: readonly never[] = [];

/** What was loaded of the team's work. The tasks of another page don't pass for it. */
export function useTeamsTasks(): readonly ListedTask[] {
  const isTeams = useSelect('tasksOf', (list) => Boolean(list?.startsWith(TEAM)));
  return useSelect('tasks', (tasks) => (isTeams ? tasks : NONE));
}
