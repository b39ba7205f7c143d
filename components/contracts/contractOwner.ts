/*
 * Works out who owns a contract and gives that owner a text key and a set of requests. Code that
 * starts from a contract goes through `ownerOf` first, stops if that finds nobody, and hands the
 * result to `requestsOf`; from there on, projects and clients are handled alike. Nothing is kept
 * here between calls.
 */
import type { Client } from '#core/records/client.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ContractFormValues } from '#core/records/contractForm.ts';
import type { Project } from '#core/records/project.ts';
import {
  addClientContract,
  deleteClientContract,
  getClientContracts,
  setDefaultClientContract,
  updateClientContract,
} from '#core/services/clientContracts.ts';
import {
  addProjectContract,
  deleteProjectContract,
  getProjectContracts,
  setDefaultProjectContract,
  updateProjectContract,
} from '#core/services/projectContracts.ts';

/** Whose contracts they are: a project's or a client's. */
export interface ContractOwner {
  /**
   * Where both ids are set, the project counts: `keyOf` and `requestsOf` look at it first.
   */
  readonly projectId?: Project['id'] | undefined;
  readonly clientId?: Client['id'] | undefined;
}

/** Whose contract it is. Nothing can be done to one that lacks its project or its client. */
export function ownerOf({ scope, project_id, client_id }: Contract): ContractOwner | undefined {
  // A project's contract without its project has no owner, even if it names a client.
  if (scope === 'project') return project_id ? { projectId: project_id } : undefined;
  return client_id ? { clientId: client_id } : undefined;
}

/**
 * Lists are stored and owners compared by this text, such as "project 5"; the prefix keeps a
 * project and a client with the same id apart.
 */
export const keyOf = ({ projectId, clientId }: ContractOwner) =>
  projectId ? `project ${projectId}` : `client ${clientId}`;

/** The requests for them, which differ in their paths alone. */
export function requestsOf({ projectId, clientId = '' }: ContractOwner) {
  if (projectId) {
    return {
      load: () => getProjectContracts(projectId),
      add: (form: ContractFormValues) => addProjectContract(projectId, form),
      update: (id: Contract['id'], form: ContractFormValues) => updateProjectContract(projectId, id, form),
      remove: (id: Contract['id']) => deleteProjectContract(projectId, id),
      setDefault: (id: Contract['id']) => setDefaultProjectContract(projectId, id),
    };
  }
  return {
    load: async () => {
      const answer = await getClientContracts(clientId);
      // Clients inherit no contracts; the empty list gives both kinds of owner the same shape of
      // answer. A failure is passed on as it is.
      return answer.success ? { ...answer, client_contracts: [] } : answer;
    },
    add: (form: ContractFormValues) => addClientContract(clientId, form),
    update: (id: Contract['id'], form: ContractFormValues) => updateClientContract(clientId, id, form),
    remove: (id: Contract['id']) => deleteClientContract(clientId, id),
    setDefault: (id: Contract['id']) => setDefaultClientContract(clientId, id),
  };
}
