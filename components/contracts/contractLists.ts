import { followContract, setProjectContracts } from '#core/contracts/activeContracts.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import type { AppState } from '#core/store/state.ts';
import { type ContractOwner, keyOf, requestsOf } from './contractOwner.ts';

export interface ContractLists {
  readonly contracts: readonly Contract[];
  /** That a project inherits; `excluded` says which of them don't hold for it. */
  readonly clientContracts: readonly Contract[];
}

/** Gives the same again when it is applied once more: an answer may hold the change already. */
export type Edit = (lists: ContractLists) => ContractLists;

interface Kept {
  /** As the server has them. */
  readonly saved: ContractLists;
  /** Changes that the server hasn't answered yet. */
  readonly pending: readonly Edit[];
  /** The one with the other. */
  readonly shown: ContractLists;
  /** How often the server has changed them at our wish. */
  readonly changes: number;
}

/** Where changes never pause, an answer that lacks the latest is better than none. */
const MOST_ATTEMPTS = 5;

/** By their owner: whoever shows them shows the same. */
const kept = new SharedMap<Kept>();
registerPersonalState(kept.clear);

export const subscribeToLists = kept.subscribe;
export const shownLists = (owner: ContractOwner) => kept.now().get(keyOf(owner))?.shown;

/** Asks the server for them. An answer that lacks a change made here meanwhile is dropped, and asked for once more. */
export async function loadLists(store: AppStore, owner: ContractOwner): Promise<ServiceResult<object>> {
  const changes = () => kept.now().get(keyOf(owner))?.changes;
  let known: number | undefined;
  let usageBefore: AppState['contractUsage'];
  let answer: Awaited<ReturnType<ReturnType<typeof requestsOf>['load']>>;
  let attempts = 0;
  do {
    attempts++;
    known = changes();
    usageBefore = store.now().contractUsage;
    answer = await requestsOf(owner).load();
  } while (answer.success && known !== undefined && known !== changes() && attempts < MOST_ATTEMPTS);
  if (!answer.success) return answer;
  const { contracts, client_contracts: clientContracts } = answer;
  // The answer is newer than what was told of their use before.
  const ids = new Set([...contracts, ...clientContracts].map(({ id }) => String(id)));
  store.setItemFn('contractUsage', (usages) => {
    const newer = Object.entries(usages).filter(([id, usage]) => !ids.has(id) || usage !== usageBefore[id]);
    return newer.length < Object.keys(usages).length ? Object.fromEntries(newer) : usages;
  });
  write(store, owner, {
    pending: [],
    changes: 0,
    ...kept.now().get(keyOf(owner)),
    saved: { contracts, clientContracts },
  });
  return { success: true };
}

/** Takes over what the server has. */
export function takeEdit(store: AppStore, owner: ContractOwner, edit: Edit): void {
  const now = kept.now().get(keyOf(owner));
  if (now) write(store, owner, { ...now, saved: edit(now.saved), changes: now.changes + 1 });
}

/** Shows a change while the server makes it, and takes it back alone when it is refused. */
export async function tryEdit<Answer extends object>(
  store: AppStore,
  owner: ContractOwner,
  edit: Edit,
  send: () => Promise<ServiceResult<Answer>>,
): Promise<ServiceResult<Answer> | ServiceFailure> {
  const key = keyOf(owner);
  const now = () => kept.now().get(key);
  const before = now();
  if (!before) return { success: false };
  write(store, owner, { ...before, pending: [...before.pending, edit] });
  // The next one builds on what has become of this.
  return inOwnTurn(`contracts of ${key}`, async () => {
    const answer = await send();
    const after = now();
    if (!after) return answer;
    const pending = after.pending.filter((other) => other !== edit);
    if (answer.success) write(store, owner, { saved: edit(after.saved), pending, changes: after.changes + 1 });
    else write(store, owner, { ...after, pending });
    return answer;
  });
}

function write(store: AppStore, owner: ContractOwner, next: Omit<Kept, 'shown'>): void {
  const shown = next.pending.reduce((lists, edit) => edit(lists), next.saved);
  store.batch(() => {
    kept.set([keyOf(owner), { ...next, shown }]);
    if (owner.projectId) setProjectContracts(store, owner.projectId, shown.contracts, shown.clientContracts);
    else for (const contract of shown.contracts) followContract(store, contract);
  });
}
