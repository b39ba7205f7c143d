import { useSyncExternalStore } from 'react';
import { followContract, setProjectContracts } from '#core/contracts/activeContracts.ts';
import { withNewerUsage } from '#core/contracts/withNewerUsage.ts';
import { now } from '#core/lib/time.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getContracts } from '#core/services/contracts.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { Edits } from '#core/store/edits.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { type ContractOwner, keyOf, requestsOf } from './contractOwner.ts';

/** The contracts of an owner, or those that all owners have in a month, "YYYY-MM". */
export type ContractPlace = ContractOwner & { readonly month?: string };

export interface ContractLists {
  readonly place: ContractPlace;
  readonly contracts: readonly Contract[];
  /** That a project inherits; `excluded` says which of them don't hold for it. */
  readonly clientContracts: readonly Contract[];
}

/** Gives the same again when it is applied once more: an answer may hold the change already. */
type ListEdit = (lists: ContractLists) => ContractLists;

/** What the person has changed and the server has not answered for yet. It lies over all lists: each may show the contract. */
const contractEdits = new Edits<ContractLists>('contracts of');
const ALL = 'all';

/** As the server has them, by the key of their place: whoever shows them shows the same. */
const contractLists = new SharedMap<ContractLists>();
registerPersonalState(contractLists.clear);

const placeKey = (place: ContractPlace) => (place.month ? `month ${place.month}` : keyOf(place));

/** As they are to be shown. */
export function useContractLists(place: ContractPlace | undefined): ContractLists | undefined {
  const key = place ? placeKey(place) : '';
  const saved = useSyncExternalStore(contractLists.subscribe, () => contractLists.now().get(key));
  return useEdited(contractEdits, ALL, saved);
}

let loads = 0;
/** Which load gave the present lists: an older one may answer later. */
const latestLoads = new Map<string, number>();

/** Asks the server for them. */
export async function loadLists(store: AppStore, place: ContractPlace): Promise<ServiceResult<ContractLists>> {
  const key = placeKey(place);
  const begun = ++loads;
  const withLater = contractEdits.beginLoad();
  const usageBefore = store.now().contractUsage;
  const answer = await requestLists(place);
  if (!answer.success) return answer;
  const { contracts, clientContracts } = answer;
  const lists = withLater(ALL, { place, contracts, clientContracts });
  if (begun < (latestLoads.get(key) ?? 0)) return { success: true, ...lists };
  latestLoads.set(key, begun);
  store.batch(() => {
    // What an earlier month used says nothing of today.
    if (!place.month || place.month === now().format('YYYY-MM'))
      store.setItemFn('contractUsage', (usages) =>
        withNewerUsage(usages, usageBefore, [...contracts, ...clientContracts]),
      );
    contractLists.set([key, lists]);
    followLists(store, place);
  });
  return { success: true, ...lists };
}

async function requestLists(place: ContractPlace): Promise<ServiceResult<Omit<ContractLists, 'place'>>> {
  const answer = await (place.month ? getContracts(place.month) : requestsOf(place).load());
  if (!answer.success) return answer;
  const { contracts, client_contracts: clientContracts = [] } = { client_contracts: undefined, ...answer };
  return { success: true, contracts, clientContracts };
}

/** Shows a change while the server makes it, and takes it back alone when it is refused. */
export const tryEdit = <Result extends ServiceResult<object>>(edit: ListEdit, send: () => Promise<Result>) =>
  contractEdits.addEdit(ALL, edit).save(send, () => change(edit));

/** Takes over what the server has changed. */
export function takeEdit(edit: ListEdit): void {
  change(edit);
  contractEdits.noteTaken(ALL, edit);
}

function change(edit: ListEdit): void {
  contractLists.set(...[...contractLists.now()].map(([key, lists]) => [key, edit(lists)] as const));
}

/** Lets the projects of the store follow what their contracts are. */
export function followLists(store: AppStore, place: ContractPlace): void {
  const lists = contractLists.now().get(placeKey(place));
  if (!lists || place.month) return; // a month tells another usage
  const { contracts, clientContracts } = lists;
  if (place.projectId) setProjectContracts(store, place.projectId, contracts, clientContracts);
  else store.batch(() => contracts.forEach((contract) => followContract(store, contract)));
}
