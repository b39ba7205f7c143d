/*
 * Gathers the contracts that tasks of one project may be billed under. What the store knows comes
 * first, and only when it knows none is the project id handed to useProjectContracts. Both sources
 * run through one filter and get their inherited mark in the same memo.
 */
import { useMemo } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Contract } from '#core/records/contract.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useProjectContracts } from '../../timers/edit/useProjectContracts.ts';
import type { OpenTask } from './openTask.ts';

const NONE: readonly Contract[] = [];

/** The running contracts that a project's tasks can be billed under. They are asked for where no page has loaded them. */
export function useTaskContracts(projectId: Project['id']): OpenTask['projectContracts'] {
  const isIt = ({ id }: Project) => sameId(id, projectId);
  const selected = useSelect('selectedProject', (project) =>
    project && isIt(project) ? project.active_contracts : NONE,
  );
  const listed = useSelect('projects', (projects) => projects.find(isIt)?.active_contracts ?? NONE);
  // An empty list on the selected project counts as unknown, so the project in the list gets its
  // turn.
  const known = selected.length > 0 ? selected : listed;
  const { contracts } = useProjectContracts(known.length > 0 ? undefined : projectId);
  return useMemo(
    () =>
      [...known, ...contracts.own, ...contracts.ofClient]
        .filter(({ status }) => !status || status === 'active')
        .map((contract) => ({ ...contract, inherited: contract.scope === 'client' })),
    [known, contracts],
  );
}
