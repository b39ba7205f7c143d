/*
 * Answers the requests that list, create, change and delete the contracts of projects and clients,
 * pick a default, exclude a client's contracts from a project and show past usage. Projects and
 * clients share one set of changing routes, which differ in how the owner is found from the path.
 * Whatever adds, changes or deletes a contract or makes it the default first writes down the terms
 * of invoiced time, then changes the records, and tells the owners afterwards. Staff may read the
 * lists; all else is for owners.
 */
import type { Contract } from '#core/records/contract.ts';
import type { SavedContract } from '#core/records/contractForm.ts';
import { membersPresent } from '../../admit.ts';
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId } from '../../rows.ts';
import { visibleClients } from '../company/clients.ts';
import { isCovered } from '../invoices/isCovered.ts';
import { findProject } from '../projects/projects.ts';
import { notifyOfTask } from '../tasks/taskEvents.ts';
import { timerTerms } from '../time/timerTerms.ts';
import { blankContract } from './blankContract.ts';
import { changeRate } from './changeRate.ts';
import { readContractFields, readNewContract, type SentFields } from './contractFields.ts';
import { contractHistory } from './contractHistory.ts';
import { pricesUnder } from './contractPrices.ts';
import type { ContractRow } from './contractRecords.ts';
import { companyContracts, companyToday, contractRecord } from './contracts.ts';
import { contractsOf, isExcluded } from './contractScope.ts';
import { endDefault, forgetDefault, makeDefault, moveDefault } from './defaultContract.ts';
import { hasOwnPrice } from './hasOwnPrice.ts';

/** Whose contract it is: one of the two is set. */
export type ContractOwner = Pick<ContractRow, 'project_id' | 'client_id'>;

/**
 * The project's client is left out on purpose of the match in `ownContracts`, which compares both
 * fields: a project's contract has `client_id` null.
 */
export const ofProject = (call: Call): ContractOwner => ({
  project_id: findProject(call.path.projectId, call).id,
  client_id: null,
});

/**
 * Looks among the clients that the caller may see, so one out of sight is answered like one that
 * doesn't exist.
 */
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
      // Excluded contracts stay in the list with a flag, as `contractsOf` takes no notice of
      // exclusions.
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
      // Ids may come as text. Anything but a list counts as an empty one, which ends all
      // exclusions of the project.
      const ids = Array.isArray(sent.excluded_contracts) ? sent.excluded_contracts.map(Number) : [];
      if (ids.some((id) => !inherited.some((row) => row.id === id))) {
        throw invalid({ excluded_contracts: ['The client has no such contract.'] });
      }
      // Has to be worked out before the list is replaced, since `isExcluded` reads it. With 7
      // excluded and 2 and 7 sent, just 2 has changed.
      const changed = inherited.filter((row) => isExcluded(row, place, records) !== ids.includes(row.id));
      // Rows of other projects are kept; those of this one are replaced as a whole.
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

/**
 * `place` and `ownerIn` belong together: the path must have the parameter that `ownerIn` reads.
 */
function changesOf(place: string, ownerIn: (call: Call) => ContractOwner): Routes {
  // Searches the owner's own contracts, so one that a project inherits can't be changed or deleted
  // through the project's path.
  const find = (call: Call) =>
    found(
      ownContracts(ownerIn(call), call).find(({ id }) => id === Number(call.path.id)),
      'Contract',
    );
  return {
    [`POST ${place}/contracts`]: {
      for: 'owners',
      needs: ['type'],
      // The owner is looked up before the fields are read, so an unknown place is refused first.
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
        // Time without a contract of its own may be billed by the default, so invoiced time is
        // settled before that changes.
        keepInvoiced(call);
        notifyOwners(defaultFromNow(find(call), call), 'updated', call);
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

/**
 * A new contract has one price, which begins with it; that is why a sent `rate_effective_date` is
 * dropped. Without a start day it begins today. The owner is spread after the sent terms, so these
 * can't move the contract elsewhere.
 */
export function addContract(owner: ContractOwner, fields: SentFields, call: Call): ContractRow {
  const { records, clock } = call;
  const { rate = null, amount = null, start_date, rate_effective_date: _, is_default, ...terms } = fields;
  const today = companyToday(call);
  const since = start_date ?? today;
  const row: ContractRow = {
    ...blankContract,
    ...terms,
    ...owner,
    id: nextId(records.contracts),
    rates: [{ id: nextRateId(call), rate, amount, start_date: since }],
    created_at: serverTime(clock.now()),
  };
  keepInvoiced(call);
  records.contracts.push(row);
  // Comes after the push, as the default is set within the records. A contract that began in the
  // past is the default from its own first day, unlike in `defaultFromNow`.
  const added = is_default ? makeDefault(row, since, today, records) : row;
  notifyOwners(added, 'created', call);
  return added;
}

function changeContract(row: ContractRow, call: Call): SavedContract {
  const { rate, amount, start_date, rate_effective_date, is_default, ...terms } = readContractFields(call);
  const { records } = call;
  const today = companyToday(call);
  const price = { type: terms.type, period: terms.period, rate, amount, start_date, rate_effective_date };
  // Refuses a start day on or after the second price's first day, and does so before anything is
  // written. `since` is set only when an hourly or retainer rate changes within the same type.
  const { since, ...prices } = pricesUnder(price, row, today, nextRateId(call));
  keepInvoiced(call);
  // The prices come last because their `type` is the one that holds today: an hourly contract that
  // becomes a retainer on 2026-09-01 is stored as hourly until then.
  const fields = { ...terms, ...prices };
  const { changed: repriced, affected_timers } = since
    ? changeRate(row, fields, since, call)
    : { changed: change(records.contracts, row, fields) };
  // Hands over the first day from before the change, taken from the row as it was found.
  moveDefault(repriced, row.rates[0]!.start_date, records);
  // Looked up anew each time, because the steps in between work on the records and `row` still
  // shows the former state.
  const newest = () => records.contracts.find(({ id }) => id === row.id)!;
  if (is_default) defaultFromNow(newest(), call);
  // Only an explicit false ends the default; a form that leaves the field out changes nothing
  // about it. The contract that takes over, if there is one, gets its own notice.
  const former = is_default === false && row.is_default ? endDefault(newest(), today, records) : undefined;
  const changed = newest();
  notifyOwners(changed, 'updated', call);
  if (former) notifyOwners(former, 'updated', call);
  const contract = contractRecord(changed, call);
  return affected_timers ? { contract, new_contract_id: changed.id, affected_timers } : { contract };
}

/** Its tasks and its time go on under the default contract. What was invoiced stays as it is. */
function removeContract(row: ContractRow, call: Call): void {
  const { records, clock } = call;
  // Must run before time is released below: it notes the contract on invoiced time, which the loop
  // then passes over.
  keepInvoiced(call);
  for (const timer of records.timers.filter((one) => one.contract_id === row.id && !one.invoice_id)) {
    change(records.timers, timer, { contract_id: null });
  }
  records.excludedContracts = records.excludedContracts.filter(({ contract_id }) => contract_id !== row.id);
  const deleted = change(records.contracts, row, { deleted_at: serverTime(clock.now()) });
  const former = row.is_default ? endDefault(deleted, companyToday(call), records) : undefined;
  forgetDefault(row, records);
  notifyOwners(row, 'deleted', call);
  if (former) notifyOwners(former, 'updated', call);
  for (const task of records.tasks.filter((one) => one.project_contract_id === row.id)) {
    notifyOfTask(change(records.tasks, task, { project_contract_id: null }), call);
  }
}

/** Makes a contract the default for all time from today on, or once it begins. */
function defaultFromNow(row: ContractRow, call: Call): ContractRow {
  const today = companyToday(call);
  const start = row.rates[0]!.start_date;
  // Days as "YYYY-MM-DD" compare as text. On 2026-08-05, a contract that begins on 2026-09-01
  // becomes the default on that day, and one from January becomes it today.
  return makeDefault(row, start > today ? start : today, today, call.records);
}

/** Time that is on an invoice keeps the terms that it was billed on, also where these weren't written down then. */
function keepInvoiced({ records }: Call): void {
  // `is_covered` marks time whose terms are written down, so calling this again leaves it alone.
  for (const timer of records.timers.filter((one) => one.invoice_id && one.is_covered === undefined)) {
    const terms = timerTerms(timer, records);
    const is_covered = isCovered(timer, terms, records);
    // The timer's own contract wins. Else the one that its terms name is noted, unless the price
    // is its own, which leaves null.
    const contract_id = timer.contract_id ?? (hasOwnPrice(terms.price) ? null : terms.contract?.id) ?? null;
    // A rate on the timer stays, even 0. Else covered time gets none, and the rest gets the rate
    // of its terms.
    const client_rate = timer.client_rate ?? (is_covered ? null : terms.clientRate);
    if (terms.contract) change(records.timers, timer, { contract_id, client_rate, is_covered });
  }
}

/**
 * The record is built for each recipient and not for the caller, since `contractRecord` decides by
 * role whether money is shown.
 */
export function notifyOwners(row: ContractRow, action: 'created' | 'updated' | 'deleted', call: Call): void {
  const owners = membersPresent(call.records).filter(
    (me) => me.company_id === call.me.company_id && me.user_role === 'admin',
  );
  for (const me of owners) {
    const contract: Contract = contractRecord(row, { ...call, me });
    call.notify(me.user_id, { item_type: 'CONTRACT_UPDATED', contract, action });
  }
}

/**
 * Counts over the prices of all contracts, deleted ones included, so a price id is unique beyond
 * its own contract.
 */
const nextRateId = ({ records }: Call) => nextId(records.contracts.flatMap(({ rates }) => rates));
