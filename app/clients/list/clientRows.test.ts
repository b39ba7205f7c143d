import { expect, test } from 'vitest';
import { sampleClient } from '#testing/samples/client.ts';
import { sampleContract } from '#testing/samples/contract.ts';
import { pipelineColumns } from '../pipeline/pipelineColumns.ts';
import { type ClientFilters, clientRows } from './clientRows.ts';

const CLIENTS = [
  sampleClient({ id: 'a', name: 'Ärla', status: 'active', email: 'office@arla.test' }),
  sampleClient({ id: 'b', name: 'Birch', status: 'archived', billable_client_id: 'a', pipeline_stage: 'in_decline' }),
  sampleClient({ id: 'c', name: 'Cove', status: 'lead' }),
  sampleClient({ id: 'd', name: 'Dune', status: 'unheard-of' as 'new', pipeline_stage: 'odd' as 'new' }),
];
const CONTRACTS = [
  sampleContract({ id: 1, client_id: 'a', scope: 'project', project_id: 'p', project_name: 'Shop' }),
  sampleContract({ id: 2, client_id: 'a', scope: 'client' }),
  sampleContract({ id: 3, client_id: 'gone', scope: 'client' }),
];

const list = (filters: Partial<ClientFilters>) =>
  clientRows(CLIENTS, CONTRACTS, { search: '', includesInactive: false, ...filters }).map(
    ({ client, contract, isFirst, billsTo }) =>
      [isFirst ? client.name : '', contract?.id, billsTo].filter((part) => part !== undefined).join(' '),
  );

test.each([
  [{}, ['Ärla 2', ' 1', 'Cove']],
  [{ includesInactive: true }, ['Ärla 2', ' 1', 'Birch Ärla', 'Cove']],
  [{ search: ' arla ' }, ['Ärla 2', ' 1']],
  [{ search: 'OFFICE@' }, ['Ärla 2', ' 1']],
  [{ search: 'dune', includesInactive: true }, []],
])('%j lists %j', (filters, rows) => {
  expect(list(filters)).toEqual(rows);
});

test('the pipeline has all clients, those without a known stage in the first column', () => {
  const names = (search: string) => pipelineColumns(CLIENTS, search).map(({ cards }) => cards.map(({ name }) => name));
  expect(names('')).toEqual([['Dune'], ['Ärla', 'Cove'], ['Birch'], []]);
  expect(names('office')).toEqual([[], ['Ärla'], [], []]);
});
