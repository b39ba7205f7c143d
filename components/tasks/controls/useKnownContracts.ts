import { useMemo } from 'react';
import { isActive } from '#core/contracts/activeContracts.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { Contract } from '#core/records/contract.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';

const NONE: readonly Contract[] = [];

/** The running contracts that a project's tasks can be billed to, as far as the page has loaded them. */
export function useKnownContracts(
  projectId: Id | null,
  project?: Partial<Pick<Project, 'active_contracts'>> | null,
): readonly Contract[] {
  const isIt = (one: Project | undefined) => sameId(one?.id, projectId);
  const inView = useSelect('selectedProject', (one) => (isIt(one) ? one : undefined));
  const listed = useSelect('projects', (projects) => projects.find(isIt));
  const all = [project, inView, listed].map((one) => one?.active_contracts ?? NONE).find((list) => list.length > 0);
  return useMemo(() => (all ?? NONE).filter(isActive), [all]);
}
