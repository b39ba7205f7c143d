import { isEqualObject } from '../lib/equality.ts';
import { sameId } from '../lib/sameId.ts';
import type { Contract } from '../records/contract.ts';
import type { Project } from '../records/project.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { upsert } from '../store/lists.ts';

type ProjectContracts = Pick<Project, 'active_contracts' | 'excluded_contracts'>;

/** Whether work can still be billed to it. */
export const isActive = ({ status }: Pick<Contract, 'status'>): boolean => !status || status === 'active';

/** Puts a changed contract into a list of an owner's contracts, of which one at most is the default. */
export function withContract(contracts: readonly Contract[], changed: Contract): readonly Contract[] {
  const all = upsert(contracts, changed);
  if (!changed.is_default) return all;
  const isRival = (other: Contract) =>
    other.is_default && !sameId(other.id, changed.id) && isOfSameOwner(other, changed);
  return all.some(isRival) ? all.map((other) => (isRival(other) ? { ...other, is_default: false } : other)) : all;
}

export function withoutContract(contracts: readonly Contract[], id: Contract['id']): readonly Contract[] {
  return contracts.some((other) => sameId(other.id, id))
    ? contracts.filter((other) => !sameId(other.id, id))
    : contracts;
}

/** Lets the projects of the store that work under a contract follow a change of it. */
export function followContract(store: AppStore, contract: Contract, isDeleted = false): void {
  editProjects(store, (project) => {
    if (!appliesTo(contract, project)) return {};
    const contracts = project.active_contracts ?? [];
    const isOver = isDeleted || !isActive(contract);
    return { active_contracts: isOver ? withoutContract(contracts, contract.id) : withContract(contracts, contract) };
  });
}

/** Says in the store under which contracts a project works: its own, and those of its client that it doesn't exclude. */
export function setProjectContracts(
  store: AppStore,
  projectId: Project['id'],
  own: readonly Contract[],
  ofClient: readonly Contract[],
): void {
  const fields: ProjectContracts = {
    active_contracts: [...own, ...ofClient.filter(({ excluded }) => !excluded)].filter(isActive),
    excluded_contracts: ofClient.filter(({ excluded }) => excluded).map(({ id }) => id),
  };
  editProjects(store, ({ id }) => (sameId(id, projectId) ? fields : {}));
}

function editProjects(store: AppStore, edit: (project: Project) => Partial<ProjectContracts>): void {
  const change = (project: Project): Project => {
    const changed = { ...project, ...edit(project) };
    return isEqualObject(changed, project) ? project : changed;
  };
  store.batch(() => {
    store.setItemFn('projects', (projects) => {
      const changed = projects.map(change);
      return changed.some((project, at) => project !== projects[at]) ? changed : projects;
    });
    store.setItemFn('selectedProject', (project) => project && change(project));
  });
}

/** Whether a project works under the contract: its own, one of its client's that it keeps, or one of its payer's. */
function appliesTo(contract: Contract, project: Project): boolean {
  if (contract.project_id) return sameId(contract.project_id, project.id);
  const isExcluded = project.excluded_contracts?.some((id) => sameId(id, contract.id)) ?? false;
  return (
    (sameId(contract.client_id, project.client_id) && !isExcluded) ||
    sameId(contract.client_id, project.billable_client_id)
  );
}

function isOfSameOwner(one: Contract, other: Contract): boolean {
  if (one.project_id || other.project_id) return sameId(one.project_id, other.project_id);
  return sameId(one.client_id, other.client_id);
}
