import { followContract, setProjectContracts } from '#core/contracts/activeContracts.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { Edits } from '#core/store/edits.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { type ContractOwner, keyOf, requestsOf } from './contractOwner.ts';

export interface ContractLists {
  readonly contracts: readonly Contract[];
  /** That a project inherits; `excluded` says which of them don't hold for it. */
  readonly clientContracts: readonly Contract[];
}

/** Gives the same again when it is applied once more: an answer may hold the change already. */
type ListEdit = (lists: ContractLists) => ContractLists;

/** What the person has changed and the server has not answered for yet, by the key of the owner. */
export const contractEdits = new Edits<ContractLists>('contracts of');

/** As the server has them, by the key of their owner: whoever shows them shows the same. */
export const contractLists = new SharedMap<ContractLists>();
registerPersonalState(contractLists.clear);

/** Asks the server for them. */
export async function loadLists(store: AppStore, owner: ContractOwner): Promise<ServiceResult<object>> {
  const withLater = contractEdits.beginLoad();
  const usageBefore = store.now().contractUsage;
  const answer = await requestsOf(owner).load();
  if (!answer.success) return answer;
  const { contracts, client_contracts: clientContracts } = answer;
  // The answer is newer than what was told of their use before.
  const ids = new Set([...contracts, ...clientContracts].map(({ id }) => String(id)));
  store.setItemFn('contractUsage', (usages) => {
    const newer = Object.entries(usages).filter(([id, usage]) => !ids.has(id) || usage !== usageBefore[id]);
    return newer.length < Object.keys(usages).length ? Object.fromEntries(newer) : usages;
  });
  write(store, owner, withLater(keyOf(owner), { contracts, clientContracts }));
  return { success: true };
}

/** Shows a change while the server makes it, and takes it back alone when it is refused. */
export const tryEdit = <Result extends ServiceResult<object>>(
  store: AppStore,
  owner: ContractOwner,
  edit: ListEdit,
  send: () => Promise<Result>,
) => contractEdits.addEdit(keyOf(owner), edit).save(send, () => change(store, owner, edit));

/** Takes over what the server has changed. */
export function takeEdit(store: AppStore, owner: ContractOwner, edit: ListEdit): void {
  change(store, owner, edit);
  contractEdits.noteTaken(keyOf(owner), edit);
}

function change(store: AppStore, owner: ContractOwner, edit: ListEdit): void {
  const now = contractLists.now().get(keyOf(owner));
  if (now) write(store, owner, edit(now));
}

function write(store: AppStore, owner: ContractOwner, lists: ContractLists): void {
  store.batch(() => {
    contractLists.set([keyOf(owner), lists]);
    if (owner.projectId) setProjectContracts(store, owner.projectId, lists.contracts, lists.clientContracts);
    else for (const contract of lists.contracts) followContract(store, contract);
  });
}
