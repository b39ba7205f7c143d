import { useState } from 'react';
import { useFoldedSections } from '#components/tasks/browse/useFoldedSections.ts';
import { useTaskListAddress } from '#components/tasks/browse/useTaskListAddress.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { TEAM_KEYS } from './teamAddress.ts';

const MODE = 'userTasksViewMode';

export type TeamViewMode = 'list' | 'board';
export type TeamViewState = ReturnType<typeof useTeamView>;

/** How the team's tasks are looked at: what the address says, and what this machine remembers. */
export function useTeamView() {
  const { address, search, change } = useTaskListAddress(TEAM_KEYS);
  const [mode, setMode] = useState<TeamViewMode>(() => (readStored(MODE) === 'board' ? 'board' : 'list'));
  return {
    address,
    search,
    change,
    folds: useFoldedSections(address, change),
    mode,
    setMode(chosen: TeamViewMode) {
      writeStored(MODE, chosen);
      setMode(chosen);
    },
    ownId: useSelect('userData', (user) => user?.companyUser.id ?? 0),
  };
}
