import { sameId } from '../lib/sameId.ts';
import { client } from '../records/client.ts';
import type { Contract } from '../records/contract.ts';
import { companyUser } from '../records/person.ts';
import { type Project, project } from '../records/project.ts';
import { timer } from '../records/timer.ts';
import { takePushedTimer } from '../store/deletedTimers.ts';
import { upsert } from '../store/lists.ts';
import { readRecord, type EventHandler, type EventHandlers } from './eventHandler.ts';
import { isAmong } from './person.ts';

const updateClient: EventHandler = (store, event) =>
  store.updateItem('clients', readRecord(client, event, event.value));

/** Changes of the company's timers, clients, projects, members and contracts. */
export const workspaceEvents: EventHandlers = {
  timelog(store, event, me) {
    if (isAmong(event.users_list, me)) takePushedTimer(store, readRecord(timer, event, event.value));
  },

  clients: updateClient,
  UPDATE_CLIENT: updateClient,
  NEW_CLIENT: (store, event) => store.addItems('clients', [readRecord(client, event, event.value)], false),
  NEW_PROJECT: (store, event) => store.addItems('projects', [readRecord(project, event, event.value)], false),
  COMPANY_USER: (store, event) => store.updateItem('company_users', readRecord(companyUser, event, event.value)),

  CONTRACT_USAGE_UPDATED(store, event) {
    if (event.contract_id === undefined) return;
    const { hours_used, amount_used, hours_this_week, hours_last_week, hours_this_month, hours_last_month } = event;
    const usage = { hours_used, amount_used, hours_this_week, hours_last_week, hours_this_month, hours_last_month };
    store.setItemFn('contractUsage', (usages) => ({ ...usages, [String(event.contract_id)]: usage }));
  },

  CONTRACT_UPDATED(store, { contract, action }) {
    if (!contract) return;
    store.setItemFn('projects', (projects) =>
      projects.map((project) => {
        if (!appliesTo(contract, project)) return project;
        const contracts = project.active_contracts ?? [];
        return {
          ...project,
          active_contracts:
            action === 'deleted'
              ? contracts.filter((other) => !sameId(other.id, contract.id))
              : upsert(contracts, contract),
        };
      }),
    );
  },
};

/** Whether a project works under the contract: its own, one of its client's that it keeps, or one of its payer's. */
function appliesTo(contract: Contract, project: Project): boolean {
  if (contract.project_id) return sameId(contract.project_id, project.id);
  const isExcluded = project.excluded_contracts?.some((id) => sameId(id, contract.id)) ?? false;
  return (
    (sameId(contract.client_id, project.client_id) && !isExcluded) ||
    sameId(contract.client_id, project.billable_client_id)
  );
}
