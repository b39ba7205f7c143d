/*
 * Reads and changes a project's contracts through the shared `api`. The read and the saves of
 * contract forms say with `expecting` how the answer is to be read, while the delete, the default
 * and the exclusions ask for no shape.
 */
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { type Contract, contract } from '../records/contract.ts';
import { type ContractFormValues, type MilestonesForm, savedContract } from '../records/contractForm.ts';
import type { Project } from '../records/project.ts';
import { list, record } from '../records/record.ts';

/** The project's own contracts, and its client's with `excluded`. */
export function getProjectContracts(projectId: Project['id'], signal?: AbortSignal) {
  // The client's contracts are read with all of `contract.fields` plus `excluded`, so a field
  // added there reaches both lists.
  return api
    .expecting({
      contracts: list(contract),
      client_contracts: list(record<Contract>({ ...contract.fields, excluded: false })),
    })
    .get(apiPath`projects/${projectId}/contracts`, {}, signal);
}

/**
 * The answer has the same `savedContract` shape as that of `updateProjectContract`.
 */
export function addProjectContract(projectId: Project['id'], form: ContractFormValues) {
  return api.expecting(savedContract).post(apiPath`projects/${projectId}/contracts`, form, jsonBody);
}

/**
 * One form can make several contracts, so a list comes back here.
 */
export function addProjectMultiMilestoneContract(projectId: Project['id'], form: MilestonesForm) {
  return api
    .expecting({ contracts: list(contract) })
    .post(apiPath`projects/${projectId}/contracts/multi-milestone`, form, jsonBody);
}

export function updateProjectContract(projectId: Project['id'], contractId: Contract['id'], form: ContractFormValues) {
  return api.expecting(savedContract).put(apiPath`projects/${projectId}/contracts/${contractId}`, form, jsonBody);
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
  // An id left out is no longer excluded: with 4 excluded, adding 7 means sending 4 and 7.
  return api.put(apiPath`projects/${projectId}/excluded-contracts`, { excluded_contracts: contractIds }, jsonBody);
}
