import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type { Contract } from '../records/contract.ts';
import type { ContractFormValues, MilestonesForm, SavedContract } from '../records/contractForm.ts';
import type { Project } from '../records/project.ts';

/** The project's own contracts, and its client's with `excluded`. */
export function getProjectContracts(projectId: Project['id'], signal?: AbortSignal) {
  return api
    .get<{ contracts: Contract[]; client_contracts: Contract[] }>(apiPath`projects/${projectId}/contracts`, {}, signal)
    .then(exactAmounts);
}

export function addProjectContract(projectId: Project['id'], contract: ContractFormValues) {
  return api.post<SavedContract>(apiPath`projects/${projectId}/contracts`, contract, jsonBody).then(exactAmounts);
}

export function addProjectMultiMilestoneContract(projectId: Project['id'], data: MilestonesForm) {
  return api
    .post<{ contracts: Contract[] }>(apiPath`projects/${projectId}/contracts/multi-milestone`, data, jsonBody)
    .then(exactAmounts);
}

export function updateProjectContract(
  projectId: Project['id'],
  contractId: Contract['id'],
  contract: ContractFormValues,
) {
  return api
    .put<SavedContract>(apiPath`projects/${projectId}/contracts/${contractId}`, contract, jsonBody)
    .then(exactAmounts);
}

export function deleteProjectContract(projectId: Project['id'], contractId: Contract['id']) {
  return api.delete(apiPath`projects/${projectId}/contracts/${contractId}`);
}

/** Bills the tasks that name no contract to this one. */
export function setDefaultProjectContract(projectId: Project['id'], contractId: Contract['id']) {
  return api.put(apiPath`projects/${projectId}/contracts/${contractId}/set-default`, {}, jsonBody);
}

/** Sets which of the client's contracts do not hold for the project: the whole list. */
export function setExcludedContracts(projectId: Project['id'], contractIds: readonly Contract['id'][]) {
  return api.put(apiPath`projects/${projectId}/excluded-contracts`, { excluded_contracts: contractIds }, jsonBody);
}
