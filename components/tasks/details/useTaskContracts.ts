import { useMemo } from 'react';
import { isActive } from '#core/contracts/activeContracts.ts';
import type { Project } from '#core/records/project.ts';
import { useProjectContracts } from '../../contracts/useProjectContracts.ts';
import { useKnownContracts } from '../controls/useKnownContracts.ts';
import type { TaskContract } from './TaskContractSelect.tsx';

/** The running contracts that a project's tasks can be billed under. They are asked for where no page has loaded them. */
export function useTaskContracts(projectId: Project['id']): readonly TaskContract[] {
  const known = useKnownContracts(projectId);
  const { contracts } = useProjectContracts(known.length > 0 ? undefined : projectId);
  return useMemo(
    () =>
      [...known, ...contracts.own, ...contracts.ofClient]
        .filter(isActive)
        .map((contract) => ({ ...contract, inherited: contract.scope === 'client' })),
    [known, contracts],
  );
}
