/*
 * Gathers what the team page needs to know about its view: the address with its search and folded
 * sections, the list or board mode, and the person's own id. The address comes from
 * `useTaskListAddress`, while the mode is kept in storage and read once, when the component
 * mounts.
 */
import { useState } from 'react';
import { useFoldedSections } from '#components/tasks/browse/useFoldedSections.ts';
import { useTaskListAddress } from '#components/tasks/browse/useTaskListAddress.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { TEAM_KEYS } from './teamAddress.ts';
import { readTeamMode, type TeamViewMode, writeTeamMode } from './teamMode.ts';

export type TeamViewState = ReturnType<typeof useTeamView>;

/** How the team's tasks are looked at: what the address says, and what this machine remembers. */
export function useTeamView() {
  const { address, search, change } = useTaskListAddress(TEAM_KEYS);
  const [mode, setMode] = useState(readTeamMode);
  return {
    address,
    search,
    change,
    folds: useFoldedSections(address, change),
    mode,
    // Storing the mode doesn't draw anything, and the state alone would be gone with the page, so
    // both are set.
    setMode(chosen: TeamViewMode) {
      writeTeamMode(chosen);
      setMode(chosen);
    },
    ownId: useSelect('userData', (user) => user?.companyUser.id ?? 0),
  };
}
