/*
 * Brings pushed changes of workspace records into the store. What an event carries in `value` is
 * first read with the reader of its kind, while contracts and their usage are taken from the event
 * as sent. Only timers are checked against `users_list`; the other handlers apply to whoever
 * receives the event.
 */
import { takeChangedClient } from '../clients/takeChangedClient.ts';
import { followContract } from '../contracts/activeContracts.ts';
import { client } from '../records/client.ts';
import { companyUser } from '../records/person.ts';
import { project } from '../records/project.ts';
import { timer } from '../records/timer.ts';
import { invalidateClientsCache } from '../services/clients.ts';
import { takePushedTimer } from '../store/deletedTimers.ts';
import { readRecord, type EventHandler, type EventHandlers } from './eventHandler.ts';
import { isAmong } from './person.ts';

const updateClient: EventHandler = (store, event) => {
  invalidateClientsCache(); // a page that takes its list would take this back
  takeChangedClient(store, readRecord(client, event, event.value));
};

/** Changes of the company's timers, clients, projects, members and contracts. */
export const workspaceEvents: EventHandlers = {
  timelog(store, event, me) {
    if (isAmong(event.users_list, me)) takePushedTimer(store, readRecord(timer, event, event.value));
  },

  clients: updateClient,
  UPDATE_CLIENT: updateClient,
  NEW_CLIENT(store, event) {
    invalidateClientsCache();
    store.addItems('clients', [readRecord(client, event, event.value)], false);
  },
  NEW_PROJECT: (store, event) => store.addItems('projects', [readRecord(project, event, event.value)], false),
  COMPANY_USER: (store, event) => store.updateItem('company_users', readRecord(companyUser, event, event.value)),

  // Replaces the contract's figures as a whole: one that the event leaves out becomes undefined
  // and does not keep its earlier value. Usage of other contracts stays, as the map is copied with
  // one key set.
  CONTRACT_USAGE_UPDATED(store, event) {
    if (event.contract_id === undefined) return;
    const { hours_used, amount_used, hours_this_week, hours_last_week, hours_this_month, hours_last_month } = event;
    const usage = { hours_used, amount_used, hours_this_week, hours_last_week, hours_this_month, hours_last_month };
    store.setItemFn('contractUsage', (usages) => ({ ...usages, [String(event.contract_id)]: usage }));
  },

  // A deletion takes the same path as a change, told apart only by the flag.
  CONTRACT_UPDATED(store, { contract, action }) {
    if (!contract) return;
    followContract(store, contract, action === 'deleted');
    store.setItem('changedContract', { contract, isDeleted: action === 'deleted' });
  },
};
