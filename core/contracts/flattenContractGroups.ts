import type { Contract } from '../records/contract.ts';
import type { ClientGroup, ListedClient, ListedProject } from './clientGroups.ts';

/** A contract in the table of all. */
export interface ContractTableRow {
  readonly id: string;
  readonly client: ListedClient;
  /** None for a contract of the client itself. */
  readonly project: ListedProject | null;
  readonly contract: Contract;
  /** A name stands once, at the first row that it holds for. */
  readonly showClient: boolean;
  readonly showProject: boolean;
}

/** Each client's own contracts first, then those of its projects. */
export function flattenContractGroups(groups: readonly ClientGroup[]): readonly ContractTableRow[] {
  return groups.flatMap(({ clientContracts, projects, ...client }) => {
    const own = clientContracts.map((contract) => ({
      id: `client-${client.id}-${contract.id}`,
      client,
      project: null,
      contract,
      showProject: false,
    }));
    const ofProjects = projects.flatMap(({ contracts, ...project }) =>
      contracts.map((contract, at) => ({
        id: `project-${project.id}-${contract.id}`,
        client,
        project,
        contract,
        showProject: at === 0,
      })),
    );
    return [...own, ...ofProjects].map((row, at) => ({ ...row, showClient: at === 0 }));
  });
}
