/*
 * Lists the contracts of one project or client and connects the list, the form and the dialogs
 * that change them. useContracts supplies the data and the actions, useEditedContract keeps track
 * of the contract whose form is open, and the callbacks of the list lead to one or the other.
 * Contracts inherited from a client stand in a section of their own, where they can be excluded
 * but not edited. Excluding relies on projectId being set, so inherited contracts may only come up
 * for a project.
 */
import { ListPlus, Plus } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Link } from 'react-router';
import { useMayOpen } from '#core/navigation/useMayOpen.ts';
import type { Contract } from '#core/records/contract.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { ContractOwner } from './contractOwner.ts';
import { EditedContract } from './EditedContract.tsx';
import { ContractList } from './list/ContractList.tsx';
import { MultiMilestoneContractModal } from './milestones/MultiMilestoneContractModal.tsx';
import { useContracts } from './useContracts.ts';
import { useEditedContract } from './useEditedContract.ts';

interface ContractsTabProps extends ContractOwner {
  /** Told how many contracts they have of their own. */
  readonly onCount?: (count: number) => void;
}

/** The contracts of a project or a client, with all that can be done to them. For owners. */
export function ContractsTab({ projectId, clientId, onCount }: ContractsTabProps) {
  const mayOpenClients = useMayOpen('/clients');
  const owner = { projectId, clientId };
  const { contracts, clientContracts, isKnown, isLoading, failure, reload, ...actions } = useContracts(owner);
  // Undefined until the contracts are known, so that "not loaded yet" isn't taken for an empty
  // list.
  const edited = useEditedContract(isKnown ? contracts : undefined, [owner]);

  const [isAddingMilestones, setIsAddingMilestones] = useState(false);

  // Stays undefined while loading, so that onCount isn't told 0 too early; a loaded empty list
  // does report 0. The effect also runs when onCount itself changes, so a callback made anew on
  // each render is called each time.
  const count = isKnown ? contracts.length : undefined;
  useEffect(() => {
    if (count !== undefined) onCount?.(count);
  }, [count, onCount]);

  // The form closes only if the removal succeeds and the form belongs to that contract. Otherwise
  // it stays open with what was typed.
  const remove = async (contract: Contract) => {
    if ((await actions.remove(contract)) && edited.isOf(contract)) edited.close();
  };

  // The client's id is read from the first inherited contract. Without one there is no link to the
  // client.
  const clientOfThem = clientContracts[0]?.client_id;
  // While a form is open, the row with "Add Contract" is hidden rather than removed, so the ref to
  // its button stays valid. The element for `edited.place` exists only during that time, right
  // before the form.
  return (
    <div className="flex flex-col gap-4">
      {isLoading && <div className="tlm-skeleton h-19" aria-busy="true" />}
      {failure !== undefined && <FailureNotice onRetry={reload}>{failure}</FailureNotice>}
      <ContractList
        contracts={contracts}
        editedId={edited.isOpen ? edited.contract?.id : undefined}
        onEdit={edited.open}
        onDelete={(contract) => void remove(contract)}
        onSetDefault={(contract) => void actions.setDefault(contract)}
      />
      {isKnown && (
        <div hidden={edited.isOpen} className="-ml-2 flex flex-wrap gap-x-2">
          <button
            ref={edited.addButton}
            type="button"
            className="tlm-btn btn-ghost px-2 text-primary-ink"
            onClick={() => edited.openNew(owner)}
          >
            <Plus className="tlm-i" />
            Add Contract
          </button>
          {clientId && (
            <HoverTooltip text="Add a contract with multiple milestones in one go" className="inline-flex">
              <button
                type="button"
                className="tlm-btn btn-ghost px-2 text-primary-ink"
                onClick={() => setIsAddingMilestones(true)}
              >
                <ListPlus className="tlm-i" />
                Add multi-milestone
              </button>
            </HoverTooltip>
          )}
        </div>
      )}
      <MultiMilestoneContractModal
        isOpen={isAddingMilestones}
        scope="client"
        clientId={clientId}
        onClose={() => setIsAddingMilestones(false)}
        onSaved={() => void reload()}
      />
      {edited.isOpen && <div ref={edited.place} />}
      <EditedContract edited={edited} />
      {clientContracts.length > 0 && (
        <section aria-labelledby="inherited-contracts" className="flex flex-col gap-3 border-t border-line pt-4">
          <div className="flex flex-wrap items-start gap-x-4 gap-y-2">
            <div className="min-w-0 flex-1 basis-80">
              <h3 id="inherited-contracts" className="text-14 font-semibold">
                Inherited Client Contracts
              </h3>
              <p className="text-ink-3">
                These contracts come from the client. Exclude them to hide from task assignment in this project.
              </p>
            </div>
            {clientOfThem && mayOpenClients && (
              <Link to={`/clients?client_id=${clientOfThem}&tab=contracts`} className="tlm-btn btn-secondary">
                Edit these on the client
              </Link>
            )}
          </div>
          <ContractList
            contracts={clientContracts}
            inherited
            onToggleExclude={(id, isExcluded) => void actions.exclude(projectId!, id, isExcluded)}
          />
        </section>
      )}
    </div>
  );
}
