import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type { Client } from '../records/client.ts';
import type { Contract } from '../records/contract.ts';
import type { ContractFormValues, MilestonesForm, SavedContract } from '../records/contractForm.ts';

export function getClientContracts(clientId: Client['id']) {
  return api.get<{ contracts: Contract[] }>(apiPath`clients/${clientId}/contracts`).then(exactAmounts);
}

export function addClientContract(clientId: Client['id'], contract: ContractFormValues) {
  return api.post<SavedContract>(apiPath`clients/${clientId}/contracts`, contract, jsonBody).then(exactAmounts);
}

export function addClientMultiMilestoneContract(clientId: Client['id'], form: MilestonesForm) {
  return api
    .post<{ contracts: Contract[] }>(apiPath`clients/${clientId}/contracts/multi-milestone`, form, jsonBody)
    .then(exactAmounts);
}

export function updateClientContract(clientId: Client['id'], contractId: Contract['id'], contract: ContractFormValues) {
  return api
    .put<SavedContract>(apiPath`clients/${clientId}/contracts/${contractId}`, contract, jsonBody)
    .then(exactAmounts);
}

export function deleteClientContract(clientId: Client['id'], contractId: Contract['id']) {
  return api.delete(apiPath`clients/${clientId}/contracts/${contractId}`);
}

export function setDefaultClientContract(clientId: Client['id'], contractId: Contract['id']) {
  return api.put(apiPath`clients/${clientId}/contracts/${contractId}/set-default`, {}, jsonBody);
}
