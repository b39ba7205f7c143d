import { Plus } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Link } from 'react-router';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import type { Contract } from '#core/records/contract.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { FrameQuestions, useGuardedSteps } from '#ui/hooks/useGuardedSteps.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import type { ContractOwner } from './contractOwner.ts';
import { EditedContract } from './EditedContract.tsx';
import { ContractList } from './list/ContractList.tsx';
import { useContracts } from './useContracts.ts';

interface ContractsTabProps extends ContractOwner {
  /** Told how many contracts they have of their own. */
  readonly onCount?: (count: number) => void;
}

/** The contracts of a project or a client, with all that can be done to them. For owners. */
export function ContractsTab({ projectId, clientId, onCount }: ContractsTabProps) {
  const places = usePlaces();
  const owned = useContracts({ projectId, clientId });
  const { contracts, clientContracts, isKnown, isLoading, failure, reload } = owned;
  /** The one in the form: as it was when it was opened, or none for a new one. */
  const [edited, setEdited] = useState<{ readonly contract?: Contract }>();
  const { questions, guard } = useGuardedSteps();
  const close = () => setEdited(undefined);

  const count = isKnown ? contracts.length : undefined;
  useEffect(() => {
    if (count !== undefined) onCount?.(count);
  }, [count, onCount]);

  const remove = async (id: Contract['id']) => {
    const contract = contracts.find((one) => one.id === id);
    const question = { title: 'Delete this contract?', message: 'Tasks will be unassigned from it.' };
    if (!contract || !(await confirmed(question))) return;
    if ((await owned.remove(contract)) && edited?.contract?.id === id) close();
  };

  const present = contracts.find(({ id }) => id === edited?.contract?.id) ?? edited?.contract;
  const clientOfThem = clientContracts[0]?.client_id;
  return (
    <div className="flex flex-col gap-4">
      {isLoading && <div className="tlm-skeleton h-19" aria-busy="true" />}
      {failure !== undefined && <FailureNotice onRetry={reload}>{failure}</FailureNotice>}
      <ContractList
        contracts={contracts}
        onEdit={(contract) => guard(() => setEdited({ contract }))}
        onDelete={(id) => void remove(id)}
        onSetDefault={(id) => void owned.setDefault(id)}
      />
      {edited ? (
        <FrameQuestions value={questions}>
          <EditedContract
            key={edited.contract?.id ?? 'new'}
            owner={{ projectId, clientId }}
            contract={present}
            save={owned.save}
            onClose={close}
          />
        </FrameQuestions>
      ) : (
        isKnown && (
          <button type="button" className="tlm-btn btn-ghost self-start text-primary-ink" onClick={() => setEdited({})}>
            <Plus className="tlm-i" />
            Add Contract
          </button>
        )
      )}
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
            {clientOfThem && places.hasPage('/clients') && (
              <Link to={`/clients?client_id=${clientOfThem}&tab=contracts`} className="tlm-btn btn-secondary">
                Edit these on the client
              </Link>
            )}
          </div>
          <ContractList
            contracts={clientContracts}
            inherited
            onToggleExclude={(id, isExcluded) => void owned.exclude(id, isExcluded)}
          />
        </section>
      )}
    </div>
  );
}
