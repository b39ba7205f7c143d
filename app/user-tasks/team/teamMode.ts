import { readStored, writeStored } from '#core/lib/storage.ts';

const STORED = 'userTasksViewMode';

export type TeamViewMode = 'list' | 'board';

/** How this machine showed the team's tasks last. */
export const readTeamMode = (): TeamViewMode => (readStored(STORED) === 'board' ? 'board' : 'list');

export const writeTeamMode = (mode: TeamViewMode) => writeStored(STORED, mode);
