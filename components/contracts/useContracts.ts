import { useContext, useMemo, useState, useSyncExternalStore } from 'react';
import type { Unanswered } from '#core/api/createOnce.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import { followContract, withContract, withoutContract } from '#core/contracts/activeContracts.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ContractFormValues, SavedContract } from '#core/records/contractForm.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { setExcludedContracts } from '#core/services/projectContracts.ts';
import { roleOf } from '#core/session/role.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { StoreContext, useSelect, useStoreEvent } from '#core/store/useAppContext.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useIsGuest } from '../people/useIsGuest.ts';
import { contractEdits, type ContractLists, contractLists, loadLists, takeEdit, tryEdit } from './contractLists.ts';
import { type ContractOwner, keyOf, requestsOf } from './contractOwner.ts';
import { createContractOnce } from './createContractOnce.ts';
import { contractToFormValues, toSentForm } from './form/contractForm.ts';

const NONE: ContractLists = { contracts: [], clientContracts: [] };

/**
 * The contracts of a project or a client, and all that can be done to them. Whoever shows those of one owner shows the
 * same ones, wherever they are changed. Guests have none.
 */
export function useContracts({ projectId, clientId }: ContractOwner) {
  const store = useContext(StoreContext)!;
  const isGuest = useIsGuest();
  const owner = useMemo(() => ({ projectId, clientId }), [projectId, clientId]);
  const key = !isGuest && (projectId || clientId) ? keyOf(owner) : undefined;

  const saved = useSyncExternalStore(contractLists.subscribe, () => contractLists.now().get(key ?? ''));
  const lists = useEdited(contractEdits, key ?? '', saved);
  // A project inherits from its client, which can change. One that is gone from the list may be deleted.
  const listedClientId = useSelect('projects', (all) => all.find(({ id }) => sameId(id, projectId))?.client_id);
  const [inherited, setInherited] = useState({ key, clientId: listedClientId });
  const hasOtherClient = listedClientId !== undefined && listedClientId !== inherited.clientId;
  if (inherited.key !== key || hasOtherClient) setInherited({ key, clientId: listedClientId });
  const role = useSelect('userData', roleOf); // what contracts cost is for owners
  const { failure, reload } = useRequest(key && `${key} ${inherited.clientId} ${role}`, () => loadLists(store, owner));
  useCatchUp(() => void reload());
  useStoreEvent('changedContract', ({ contract }) => {
    const isOurs = projectId
      ? !contract.project_id || sameId(contract.project_id, projectId)
      : !contract.project_id && sameId(contract.client_id, clientId);
    if (isOurs) void reload();
  });

  const actions = useMemo(() => actionsOf(store, owner), [store, owner]);
  return {
    ...(lists ?? NONE),
    ...actions,
    /** Whether the lists are there. */
    isKnown: lists !== undefined,
    isLoading: key !== undefined && !lists && failure === undefined,
    failure,
    reload,
  };
}

function actionsOf(store: AppStore, owner: ContractOwner) {
  const requests = requestsOf(owner);
  const editOwn = (edit: (contracts: readonly Contract[]) => readonly Contract[]) => (lists: ContractLists) => ({
    ...lists,
    contracts: edit(lists.contracts),
  });

  return {
    /** Changes a contract, or makes a new one: once, however often it is tried. `unanswered` outlives the form. */
    async save(
      contract: Contract | undefined,
      form: ContractFormValues,
      unanswered: Unanswered<string>,
    ): Promise<ServiceResult<SavedContract>> {
      const sent = toSentForm(form, contract && contractToFormValues(contract));
      const { contracts } = contractLists.now().get(keyOf(owner)) ?? NONE;
      const known = contracts.map(({ id }) => id);
      const answer = contract
        ? await requests.update(contract.id, sent)
        : (await createContractOnce(owner, unanswered)({ form: sent, known })).answer;
      if (answer.success)
        takeEdit(
          store,
          owner,
          editOwn((contracts) => withContract(contracts, answer.contract)),
        );
      return answer;
    },

    /** Says whether it is gone. */
    async remove(contract: Contract): Promise<boolean> {
      const answer = await requests.remove(contract.id);
      if (!isStillThere(answer)) {
        takeEdit(
          store,
          owner,
          editOwn((contracts) => withoutContract(contracts, contract.id)),
        );
        followContract(store, contract, true);
        return true;
      }
      toastFailure(answer, 'The contract was not deleted.');
      return false;
    },

    async setDefault(id: Contract['id']): Promise<void> {
      const edit = editOwn((contracts) => contracts.map((one) => ({ ...one, is_default: one.id === id })));
      const answer = await tryEdit(store, owner, edit, () => requests.setDefault(id));
      if (!answer.success) toastFailure(answer, 'The default contract was not changed.');
    },

    /** Takes a contract of the client out of the project, or back into it. */
    async exclude(id: Contract['id'], excluded: boolean): Promise<void> {
      const edit = (lists: ContractLists) => ({
        ...lists,
        clientContracts: lists.clientContracts.map((one) => (one.id === id ? { ...one, excluded } : one)),
      });
      const answer = await tryEdit(store, owner, edit, async () => {
        // The server takes the whole list, which a colleague may have changed.
        const newest = await requests.load();
        if (!newest.success) return newest;
        const others = newest.client_contracts.filter((one) => one.excluded && one.id !== id).map((one) => one.id);
        return setExcludedContracts(owner.projectId ?? '', excluded ? [...others, id] : others);
      });
      if (!answer.success)
        toastFailure(answer, excluded ? 'The contract was not excluded.' : 'The contract was not included.');
    },
  };
}
