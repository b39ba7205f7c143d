/*
 * Walks down the order in which a timer finds its contract, from its own to the default of the
 * paying client, and ends with no match.
 */
import { expect, test } from 'vitest';
import { sampleContract } from '#testing/samples/contract.ts';
import type { Contract } from '../records/contract.ts';
import { resolveTimerContract } from './resolveTimerContract.ts';

const contract = (id: number, client_id: string, more: Partial<Contract> = {}) =>
  sampleContract({ id, client_id, ...more });
/**
 * Not a default, so only its id can lead to it.
 */
const chosen = contract(1, 'acme');
const ofProject = contract(2, 'acme', { project_id: 'shop', is_default: true });
const ofClient = contract(3, 'acme', { is_default: true });
const ofPayer = contract(4, 'payer', { is_default: true });
/**
 * The defaults stand in reverse order of rank, so the project's default can only win by its rank
 * and not by its place in the list.
 */
const all = [chosen, ofPayer, ofClient, ofProject];

// Id 9 is not among the contracts, as when one has ended, so the search goes on to the next
// source.
test.each([
  ['its own contract', { contract_id: 1 }, { project_contract_id: 3 }, all, 1],
  ["its task's contract when its own has ended", { contract_id: 9, task_project_contract_id: 1 }, null, all, 1],
  ['the contract of the given task', null, { project_contract_id: 1 }, all, 1],
  ['the default of the project', null, null, all, 2],
  ['the default of the client', { contract_id: 9 }, { project_contract_id: 9 }, [chosen, ofPayer, ofClient], 3],
  ['the default of the client that pays', null, null, [chosen, ofPayer], 4],
  ['nothing', null, null, [chosen], undefined],
])('a timer is billed to %s', (_, timer, task, active_contracts, id) => {
  const project = { id: 'shop', client_id: 'acme', billable_client_id: 'payer', active_contracts };
  expect(resolveTimerContract(timer, project, task)?.id).toBe(id);
});
