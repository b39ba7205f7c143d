import { useMemo } from 'react';
import type { Project } from '#core/records/project.ts';
import { useContracts } from '../../contracts/useContracts.ts';
import type { ProjectContracts } from './contractOptions.ts';

/** The contracts that hold for a project; none until they are there, so that nobody chooses one of another project. */
export function useProjectContracts(projectId: Project['id'] | null | undefined) {
  const { contracts: own, clientContracts, failure, reload } = useContracts({ projectId: projectId ?? undefined });
  const contracts = useMemo<ProjectContracts>(
    () => ({ own, ofClient: clientContracts.filter(({ excluded }) => !excluded) }),
    [own, clientContracts],
  );
  return { contracts, failure, reload };
}
