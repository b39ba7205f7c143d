/*
 * Moves the default mark from one contract of an owner to another and offers to take that back.
 * Both directions take the same path: load the lists, check that the move still makes sense, send
 * it, and look again if no answer came. The former default found on the way is what the undo
 * returns to.
 */
import { explained } from '#core/api/explained.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { withDefault } from './contractListEdits.ts';
import { followLists, loadLists, tryEdit } from './contractLists.ts';
import { type ContractOwner, ownerOf, requestsOf } from './contractOwner.ts';
import { contractToFormValues } from './form/contractForm.ts';

/** Bills what names no contract to this one from today on, which changes what hours cost: it can be taken back. */
export async function setDefaultContract(store: AppStore, contract: Contract): Promise<void> {
  const owner = ownerOf(contract);
  if (!owner) return;
  const answer = await moveDefault(store, owner, contract);
  if (!answer.success) return toastFailure(explained(answer), 'Failed to set default');
  const { former } = answer;
  // It was the default already, so nothing changed and there is nothing to undo.
  if (sameId(former?.id, contract.id)) return;
  offerUndoUntilDone({
    message: 'Default contract changed',
    // The undo holds only while this contract is still the default. If there was none before,
    // `former` is undefined and the mark is just removed.
    undo: () => moveDefault(store, owner, former, contract),
    failureText: 'The former default is not back.',
  });
}

async function moveDefault(...[store, owner, to, from]: Parameters<typeof sendDefault>) {
  const answer = await tryEdit(withDefault(owner, to?.id), () => sendDefault(store, owner, to, from));
  if (answer.success) followLists(store, owner); // they were loaded for it
  return answer;
}

/**
 * Makes `to` the default of its owner, or none of theirs. Tells which was it before; where that has to be `from` and isn't,
 * somebody has chosen anew.
 */
async function sendDefault(
  store: AppStore,
  owner: ContractOwner,
  to: Contract | undefined,
  from?: Contract,
): Promise<ServiceResult<{ readonly former?: Contract }>> {
  const findDefault = async () => {
    const answer = await loadLists(store, owner);
    return answer.success ? { ...answer, former: answer.contracts.find(({ is_default }) => is_default) } : answer;
  };
  const before = await findDefault();
  if (!before.success) return before;
  const { contracts, former } = before;
  // Only an undo passes `from`; a first choice replaces whichever default it finds.
  if (from && !sameId(former?.id, from.id)) return refuse('The default has been changed since. It stays as it is.');
  if (to && !contracts.some(({ id }) => sameId(id, to.id))) return refuse('That contract has been deleted.');
  // Undefined on both sides ends here as well. Past this line, a missing `to` therefore means that
  // there is a former default, on which the update below relies.
  if (former?.id === to?.id) return { success: true, former };

  const { setDefault, update } = requestsOf(owner);
  // Removing a default is an update of the contract that has it: its own values go along, with the
  // mark off.
  const answer = to
    ? await setDefault(to.id)
    : await update(former!.id, { ...contractToFormValues(former!), is_default: false });
  if (answer.success) return { success: true, former };
  // After a lost answer the lists decide: if the default is now `to`, the move worked. A refusal
  // is returned as it came, and so is the lost answer when the second look fails or shows another
  // default.
  const now = isUnanswered(answer) ? await findDefault() : answer;
  return now.success && now.former?.id === to?.id ? { success: true, former } : answer;
}

/**
 * Shaped like a refusal by the server, so callers treat both alike.
 */
const refuse = (message: string) => ({ success: false, status: 409, message }) as const;
