import type { Contract } from '#core/records/contract.ts';
import type { SavedContract } from '#core/records/contractForm.ts';
import { membersPresent } from '../../admit.ts';
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId } from '../../rows.ts';
import { visibleClients } from '../company/clients.ts';
import { findProject } from '../projects/projects.ts';
import { notifyOfTask } from '../tasks/taskEvents.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { timerTerms } from '../time/timerTerms.ts';
import { blankContract } from './blankContract.ts';
import { changeRate } from './changeRate.ts';
import { readContractFields, readNewContract, type SentFields } from './contractFields.ts';
import { contractHistory } from './contractHistory.ts';
import { pricesUnder } from './contractPrices.ts';
import type { ContractRow } from './contractRecords.ts';
import { companyContracts, companyToday, contractRecord } from './contracts.ts';
import { contractsOf, isExcluded } from './contractScope.ts';

/** Whose contract it is: one of the two is set. */
export type ContractOwner = Pick<ContractRow, 'project_id' | 'client_id'>;

export const ofProject = (call: Call): ContractOwner => ({
  project_id: findProject(call.path.projectId, call).id,
  client_id: null,
});

export function ofClient(call: Call): ContractOwner {
  const client = found(
    visibleClients(call).find(({ id }) => id === call.path.clientId),
    'Client',
  );
  return { project_id: null, client_id: client.id };
}

export const contractRoutes: Routes = {
  // The project's own, and those that it inherits from its client and from who pays for it.
  'GET projects/<projectId>/contracts': {
    for: 'staff',
    answer(call) {
      const { id: project_id, client_id } = findProject(call.path.projectId, call);
      const place = { project_id, client_id };
      const rows = contractsOf(place, call.records);
      return {
        contracts: rows.filter((row) => row.project_id).map((row) => contractRecord(row, call)),
        client_contracts: rows
          .filter((row) => !row.project_id)
          .map((row) => ({ ...contractRecord(row, call), excluded: isExcluded(row, place, call.records) })),
      };
    },
  },

  'GET clients/<clientId>/contracts': {
    for: 'staff',
    answer: (call) => ({ contracts: ownContracts(ofClient(call), call).map((row) => contractRecord(row, call)) }),
  },

  ...changesOf('projects/<projectId>', ofProject),
  ...changesOf('clients/<clientId>', ofClient),

  // The whole list of the client's contracts that don't hold for the project.
  'PUT projects/<projectId>/excluded-contracts': {
    for: 'owners',
    answer(call) {
      const { records, sent } = call;
      const { id: project_id, client_id } = findProject(call.path.projectId, call);
      const place = { project_id, client_id };
      const inherited = contractsOf(place, records).filter((row) => !row.project_id);
      const ids = Array.isArray(sent.excluded_contracts) ? sent.excluded_contracts.map(Number) : [];
      if (ids.some((id) => !inherited.some((row) => row.id === id))) {
        throw invalid({ excluded_contracts: ['The client has no such contract.'] });
      }
      const changed = inherited.filter((row) => isExcluded(row, place, records) !== ids.includes(row.id));
      records.excludedContracts = [
        ...records.excludedContracts.filter((row) => row.project_id !== project_id),
        ...ids.map((contract_id) => ({ project_id, contract_id })),
      ];
      for (const row of changed) notifyOwners(row, 'updated', call);
      return {};
    },
  },

  'GET contracts/<id>/history': {
    for: 'owners',
    answer(call) {
      const row = found(
        companyContracts(call).find(({ id }) => id === Number(call.path.id)),
        'Contract',
      );
      return contractHistory(contractRecord(row, call), call);
    },
  },
};

function changesOf(place: string, ownerIn: (call: Call) => ContractOwner): Routes {
  const find = (call: Call) =>
    found(
      ownContracts(ownerIn(call), call).find(({ id }) => id === Number(call.path.id)),
      'Contract',
    );
  return {
    [`POST ${place}/contracts`]: {
      for: 'owners',
      needs: ['type'],
      answer: (call) => ({ contract: contractRecord(addContract(ownerIn(call), readNewContract(call), call), call) }),
    },
    [`PUT ${place}/contracts/<id>`]: { for: 'owners', answer: (call) => changeContract(find(call), call) },
    [`DELETE ${place}/contracts/<id>`]: {
      for: 'owners',
      answer(call) {
        removeContract(find(call), call);
        return {};
      },
    },
    [`PUT ${place}/contracts/<id>/set-default`]: {
      for: 'owners',
      answer(call) {
        keepInvoiced(call);
        notifyOwners(setDefault(find(call), call), 'updated', call);
        return {};
      },
    },
  };
}

function ownContracts({ project_id, client_id }: ContractOwner, { records }: Pick<Call, 'records'>): ContractRow[] {
  return records.contracts.filter(
    (row) => !row.deleted_at && row.project_id === project_id && row.client_id === client_id,
  );
}

export function addContract(owner: ContractOwner, fields: SentFields, call: Call): ContractRow {
  const { records, clock } = call;
  const { rate = null, amount = null, start_date, rate_effective_date: _, is_default, ...terms } = fields;
  const row: ContractRow = {
    ...blankContract,
    ...terms,
    ...owner,
    id: nextId(records.contracts),
    rates: [{ id: nextRateId(call), rate, amount, start_date: start_date ?? companyToday(call) }],
    created_at: serverTime(clock.now()),
  };
  keepInvoiced(call);
  records.contracts.push(row);
  const added = is_default ? setDefault(row, call) : row;
  notifyOwners(added, 'created', call);
  return added;
}

function changeContract(row: ContractRow, call: Call): SavedContract {
  const { rate, amount, start_date, rate_effective_date, is_default, ...terms } = readContractFields(call);
  const price = { type: terms.type, rate, amount, start_date, rate_effective_date };
  const { rates, since } = pricesUnder(price, row, companyToday(call), nextRateId(call));
  keepInvoiced(call);
  const fields = { ...terms, rates, is_default: is_default ?? row.is_default };
  const { changed, affected_timers } = since
    ? changeRate(row, fields, since, call)
    : { changed: change(call.records.contracts, row, fields) };
  if (changed.is_default) setDefault(changed, call);
  notifyOwners(changed, 'updated', call);
  const contract = contractRecord(changed, call);
  return affected_timers ? { contract, new_contract_id: changed.id, affected_timers } : { contract };
}

/** Its tasks and its time go on under the default contract. What was invoiced stays as it is. */
function removeContract(row: ContractRow, call: Call): void {
  const { records, clock } = call;
  keepInvoiced(call);
  for (const timer of records.timers.filter((one) => one.contract_id === row.id && !one.invoice_id)) {
    change(records.timers, timer, { contract_id: null });
  }
  records.excludedContracts = records.excludedContracts.filter(({ contract_id }) => contract_id !== row.id);
  change(records.contracts, row, { deleted_at: serverTime(clock.now()), is_default: false });
  notifyOwners(row, 'deleted', call);
  for (const task of records.tasks.filter((one) => one.project_contract_id === row.id)) {
    notifyOfTask(change(records.tasks, task, { project_contract_id: null }), call);
  }
}

/** An owner has one default at most. */
function setDefault(row: ContractRow, call: Call): ContractRow {
  const { contracts } = call.records;
  for (const other of ownContracts(row, call)) {
    if (other.is_default && other.id !== row.id) change(contracts, other, { is_default: false });
  }
  return row.is_default ? row : change(contracts, row, { is_default: true });
}

/** Time that is on an invoice keeps the terms that it was billed on. */
function keepInvoiced({ records }: Call): void {
  const isFixed = ({ contract_id, client_rate }: TimerRow) => contract_id !== null && client_rate !== null;
  for (const timer of records.timers.filter((one) => one.invoice_id && !isFixed(one))) {
    const { contract, clientRate } = timerTerms(timer, records);
    if (contract)
      change(records.timers, timer, { contract_id: contract.id, client_rate: timer.client_rate ?? clientRate });
  }
}

export function notifyOwners(row: ContractRow, action: 'created' | 'updated' | 'deleted', call: Call): void {
  const owners = membersPresent(call.records).filter(
    (me) => me.company_id === call.me.company_id && me.user_role === 'admin',
  );
  for (const me of owners) {
    const contract: Contract = contractRecord(row, { ...call, me });
    call.notify(me.user_id, { item_type: 'CONTRACT_UPDATED', contract, action });
  }
}

const nextRateId = ({ records }: Call) => nextId(records.contracts.flatMap(({ rates }) => rates));
