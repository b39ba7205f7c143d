import { sameId } from '#core/lib/sameId.ts';
import type { Contract } from '#core/records/contract.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';

type WithContracts = Partial<Pick<Project, 'active_contracts'>>;

const NONE: readonly Contract[] = [];

/** The contracts that a task's work can be billed to, and the one that was chosen for it. */
export function useTaskContracts(
  { project_id, project_contract_id }: Pick<Task, 'project_id' | 'project_contract_id'>,
  project?: WithContracts | null,
) {
  const isItsOwn = (one: Project | undefined) => sameId(one?.id, project_id);
  const inView = useSelect('selectedProject', (one) => (isItsOwn(one) ? one : undefined));
  const listed = useSelect('projects', (projects) => projects.find(isItsOwn));
  const lists = [project, inView, listed].map((one) => one?.active_contracts ?? NONE);
  const contracts = (lists.find((list) => list.length > 0) ?? NONE).filter(
    ({ status }) => !status || status === 'active',
  );
  return { contracts, current: contracts.find(({ id }) => sameId(id, project_contract_id)) };
}
