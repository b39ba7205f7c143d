import { useMemo } from 'react';
import type { Contract } from '#core/records/contract.ts';
import type { Project } from '#core/records/project.ts';
import { useContracts } from './useContracts.ts';

/** The contracts that time in a project can be billed to. */
export interface ProjectContracts {
  readonly own: readonly Contract[];
  readonly ofClient: readonly Contract[];
}

/** The contracts that hold for a project; none until they are there, so that nobody chooses one of another project. */
export function useProjectContracts(projectId: Project['id'] | null | undefined) {
  const { contracts: own, clientContracts, failure, reload } = useContracts({ projectId: projectId ?? undefined });
  const contracts = useMemo<ProjectContracts>(
    () => ({ own, ofClient: clientContracts.filter(({ excluded }) => !excluded) }),
    [own, clientContracts],
  );
  return { contracts, failure, reload };
}
