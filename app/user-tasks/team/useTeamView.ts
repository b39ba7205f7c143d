import { useState } from 'react';
import { useFoldedSections } from '#components/tasks/browse/useFoldedSections.ts';
import { useListAddress } from '#components/tasks/browse/useListAddress.ts';
import { useSearchText } from '#components/tasks/browse/useSearchText.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { TEAM_KEYS, type TeamAddress } from './teamAddress.ts';

const MODE = 'userTasksViewMode';

export type TeamViewMode = 'list' | 'board';
export type TeamViewState = ReturnType<typeof useTeamView>;

/** How the team's tasks are looked at: what the address says, and what this machine remembers. */
export function useTeamView() {
  const { values: address, change } = useListAddress(TEAM_KEYS);
  const search = useSearchText(address.search, (text) => change({ search: text }));
  const [mode, setMode] = useState<TeamViewMode>(() => (readStored(MODE) === 'board' ? 'board' : 'list'));
  return {
    address,
    search,
    /** One request, also while a search is still being typed. */
    change: (changes: Partial<TeamAddress>) => change({ search: search.take(), ...changes }),
    folds: useFoldedSections(address, change),
    mode,
    setMode(chosen: TeamViewMode) {
      writeStored(MODE, chosen);
      setMode(chosen);
    },
    ownId: useSelect('userData', (user) => user?.companyUser.id ?? 0),
  };
}
