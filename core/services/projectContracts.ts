import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type { Contract } from '../records/contract.ts';
import type { ContractFormValues, MilestonesForm, SavedContract } from '../records/contractForm.ts';
import type { Project } from '../records/project.ts';

type ProjectId = Project['id'];
type ContractId = Contract['id'];

/** The project's own contracts, and its client's with `excluded`. */
export function getProjectContracts(projectId: ProjectId) {
  return api
    .get<{ contracts: Contract[]; client_contracts: Contract[] }>(apiPath`projects/${projectId}/contracts`)
    .then(exactAmounts);
}

export function addProjectContract(projectId: ProjectId, contract: ContractFormValues) {
  return api.post<SavedContract>(apiPath`projects/${projectId}/contracts`, contract, jsonBody).then(exactAmounts);
}

export function addProjectMultiMilestoneContract(projectId: ProjectId, data: MilestonesForm) {
  return api
    .post<{ contracts: Contract[] }>(apiPath`projects/${projectId}/contracts/multi-milestone`, data, jsonBody)
    .then(exactAmounts);
}

export function updateProjectContract(projectId: ProjectId, contractId: ContractId, contract: ContractFormValues) {
  return api
    .put<SavedContract>(apiPath`projects/${projectId}/contracts/${contractId}`, contract, jsonBody)
    .then(exactAmounts);
}

export function deleteProjectContract(projectId: ProjectId, contractId: ContractId) {
  return api.delete(apiPath`projects/${projectId}/contracts/${contractId}`);
}

/** Bills the tasks that name no contract to this one. */
export function setDefaultProjectContract(projectId: ProjectId, contractId: ContractId) {
  return api.put(apiPath`projects/${projectId}/contracts/${contractId}/set-default`, {}, jsonBody);
}

/** Sets which of the client's contracts do not hold for the project: the whole list. */
export function setExcludedContracts(projectId: ProjectId, contractIds: readonly ContractId[]) {
  return api.put(apiPath`projects/${projectId}/excluded-contracts`, { excluded_contracts: contractIds }, jsonBody);
}
