/*
 * Reads and changes the contracts of one client, with every path built under that client's id.
 * Reading the list and adding by milestones expect several contracts under `contracts`, while
 * adding or updating a single one expects `savedContract`. Nothing is kept between calls, so a
 * caller that shows the list has to refresh it after a change.
 */
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Client } from '../records/client.ts';
import { type Contract, contract } from '../records/contract.ts';
import { type ContractFormValues, type MilestonesForm, savedContract } from '../records/contractForm.ts';
import { list } from '../records/record.ts';

export function getClientContracts(clientId: Client['id']) {
  return api.expecting({ contracts: list(contract) }).get(apiPath`clients/${clientId}/contracts`);
}

export function addClientContract(clientId: Client['id'], form: ContractFormValues) {
  return api.expecting(savedContract).post(apiPath`clients/${clientId}/contracts`, form, jsonBody);
}

/**
 * One form can make several contracts, so the answer is read as a list, unlike that of
 * `addClientContract`.
 */
export function addClientMultiMilestoneContract(clientId: Client['id'], form: MilestonesForm) {
  return api
    .expecting({ contracts: list(contract) })
    .post(apiPath`clients/${clientId}/contracts/multi-milestone`, form, jsonBody);
}

export function updateClientContract(clientId: Client['id'], contractId: Contract['id'], form: ContractFormValues) {
  return api.expecting(savedContract).put(apiPath`clients/${clientId}/contracts/${contractId}`, form, jsonBody);
}

export function deleteClientContract(clientId: Client['id'], contractId: Contract['id']) {
  return api.delete(apiPath`clients/${clientId}/contracts/${contractId}`);
}

export function setDefaultClientContract(clientId: Client['id'], contractId: Contract['id']) {
  return api.put(apiPath`clients/${clientId}/contracts/${contractId}/set-default`, {}, jsonBody);
}
