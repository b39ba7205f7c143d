import { useMemo } from 'react';
import { useContracts } from '#components/contracts/useContracts.ts';
import { useIsGuest } from '#components/people/useIsGuest.ts';
import type { Project } from '#core/records/project.ts';

const NONE: readonly never[] = [];

/**
 * The contracts that hold for a project: its own, then those of its client that it doesn't exclude. Until the server has
 * answered they are those that the list of projects tells, so that what stands below them keeps its place. Guests see none.
 */
export function useShownContracts(project: Project | undefined) {
  const isGuest = useIsGuest();
  const { contracts, clientContracts, isKnown } = useContracts({ projectId: project?.id });
  const told = isGuest ? NONE : (project?.active_contracts ?? NONE);
  return useMemo(() => {
    const shown = isKnown ? [...contracts, ...clientContracts.filter(({ excluded }) => !excluded)] : told;
    return shown.map((contract) => ({ ...contract, inherited: !contract.project_id }));
  }, [isKnown, contracts, clientContracts, told]);
}
