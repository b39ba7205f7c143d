import type { Unanswered } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { followContract } from '#core/contracts/activeContracts.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ContractFormValues, SavedContract } from '#core/records/contractForm.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { setExcludedContracts } from '#core/services/projectContracts.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { type Change, sortByAge } from '#ui/forms/formChanges.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { excluded, removed, saved } from './contractListEdits.ts';
import { followLists, loadLists, takeEdit, tryEdit } from './contractLists.ts';
import { type ContractOwner, ownerOf, requestsOf } from './contractOwner.ts';
import { createContractOnce } from './createContractOnce.ts';
import { asStored, contractToFormValues, isRateChanged, toSentForm } from './form/contractForm.ts';
import { formParts } from './form/formParts.ts';
import { rateSince } from './newRate/rateSince.ts';
import { setDefaultContract } from './setDefaultContract.ts';

export interface NotSaved {
  /** What the contract says by now, where somebody else has changed the same. */
  readonly present: ContractFormValues;
  /** What the server may have, where no answer came. */
  readonly tried: Partial<ContractFormValues>;
}
const CHANGED = 'Somebody else has changed the same meanwhile. Nothing was saved yet.';
const GONE = { success: false, status: 404, message: 'This contract has been deleted meanwhile.' } as const;

/**
 * All that can be done to contracts, whoever owns them. Every list that shows one follows. Those that lack their client or
 * their project have no actions: `ownerOf` says so.
 */
export function contractActions(store: AppStore) {
  /** As the server has it by now. */
  async function loadNewest(contract: Contract) {
    const owner = ownerOf(contract);
    if (!owner) return GONE;
    const answer = await loadLists(store, owner);
    if (!answer.success) return answer;
    const newest = answer.contracts.find(({ id }) => sameId(id, contract.id));
    return newest ? { success: true as const, newest, requests: requestsOf(owner) } : GONE;
  }

  const takeSaved = (contract: Contract) => {
    takeEdit(saved(contract));
    followContract(store, contract);
  };

  return {
    /** Makes a new contract: once, however often it is tried. `unanswered` outlives the form. */
    async create(
      owner: ContractOwner,
      form: ContractFormValues,
      unanswered: Unanswered<string>,
    ): Promise<ServiceResult<SavedContract>> {
      const lists = await loadLists(store, owner);
      if (!lists.success) return lists;
      const known = lists.contracts.map(({ id }) => id);
      const { answer } = await createContractOnce(owner, unanswered)({ form: toSentForm(form), known });
      if (!answer.success) return answer;
      takeSaved(answer.contract);
      return answer;
    },

    /** Lays what somebody has typed over the newest terms, which the server takes as a whole. `tries` had no answer. */
    change: (
      contract: Contract,
      changes: readonly Change<ContractFormValues>[],
      tries: readonly NotSaved['tried'][] = [],
    ) =>
      inOwnTurn<ServiceResult<SavedContract, NotSaved>>(`contract ${contract.id}`, async () => {
        const found = await loadNewest(contract);
        if (!found.success) return found;
        const present = contractToFormValues(found.newest);
        // What an unanswered try has saved already is neither.
        const typed = changes.map((change) => ({ ...change, typed: asStored(change.typed) }));
        const { fitting, outdated } = sortByAge(formParts, typed, present, tries);
        if (outdated.length > 0) return { success: false, status: 409, message: CHANGED, present };
        const tried: NotSaved['tried'] = Object.assign({}, ...fitting.map((change) => change.typed));
        const form = { ...present, ...tried };
        const sent = toSentForm(form, present);
        // Only with its day does the server tell once more which time a rate concerns that it has already.
        const hasRate = typed.some((one) => one.typed.rate !== one.from.rate && one.typed.rate === present.rate);
        const since = hasRate && !isRateChanged(sent, present) ? rateSince(found.newest) : '';
        const answer = await found.requests.update(contract.id, {
          ...sent,
          rate_effective_date: sent.rate_effective_date || since,
        });
        if (answer.success) takeSaved(answer.contract);
        return answer.success || !isUnanswered(answer) ? answer : { ...answer, tried };
      }),

    /** Asks first. Says whether it is gone. */
    async remove(contract: Contract): Promise<boolean> {
      const owner = ownerOf(contract);
      const message = [contract.name, 'Tasks will be unassigned from it.'].filter(Boolean).join('\n');
      if (!owner || !(await confirmed({ title: 'Delete this contract?', message }))) return false;
      const answer = await requestsOf(owner).remove(contract.id);
      if (!isStillThere(answer)) {
        takeEdit(removed(contract));
        followContract(store, contract, true);
        return true;
      }
      toastFailure(explained(answer), 'Failed to delete contract');
      return false;
    },

    setDefault: (contract: Contract) => setDefaultContract(store, contract),

    /** Takes a contract of the client out of the project, or back into it. */
    async exclude(projectId: Project['id'], id: Contract['id'], isExcluded: boolean): Promise<void> {
      const send = async () => {
        // The server takes the whole list, which a colleague may have changed.
        const newest = await requestsOf({ projectId }).load();
        if (!newest.success) return newest;
        const others = newest.client_contracts.filter((one) => one.excluded && one.id !== id).map((one) => one.id);
        return setExcludedContracts(projectId, isExcluded ? [...others, id] : others);
      };
      const answer = await tryEdit(excluded(projectId, id, isExcluded), send);
      if (answer.success) followLists(store, { projectId });
      else toastFailure(answer, isExcluded ? 'The contract was not excluded.' : 'The contract was not included.');
    },
  };
}
