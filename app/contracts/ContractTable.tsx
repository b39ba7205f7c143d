import { Plus } from 'lucide-react';
import { type Ref, useMemo } from 'react';
import type { ContractOwner } from '#components/contracts/contractOwner.ts';
import type { ContractSteps } from '#components/contracts/list/ContractActions.tsx';
import { type ClientGroup, clientGroups, NO_ID } from '#core/contracts/clientGroups.ts';
import { type ContractTableRow, flattenContractGroups } from '#core/contracts/flattenContractGroups.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Dayjs } from '#core/lib/time.ts';
import type { Contract } from '#core/records/contract.ts';
import { DataTable, type WideLine } from '#ui/lists/DataTable.tsx';
import { contractColumns } from './contractColumns.tsx';

interface ContractTableProps {
  /** Keep the same list while nothing changes. */
  readonly contracts: readonly Contract[];
  /** The day on which usage was counted, if that wasn't today. */
  readonly countedOn: Dayjs | undefined;
  /** Keep the same ones. */
  readonly steps: ContractSteps;
  readonly onSaveAsOffering: (contract: Contract) => void;
  readonly editedId: Contract['id'] | undefined;
  readonly isNewOf: (owner: ContractOwner) => boolean;
  readonly onAdd: (owner: ContractOwner) => void;
  readonly formPlace: Ref<HTMLDivElement>;
}

/** Its forms are as wide as what is in view of it. */
const TABLE = '@container md:[&_td]:py-1.5 md:[&_td]:align-middle';

/** All contracts of a month by client and project. The form of one opens below its row, that of a new one at the end. */
export function ContractTable({
  contracts,
  countedOn,
  steps,
  onSaveAsOffering,
  editedId,
  formPlace,
  ...adding
}: ContractTableProps) {
  const groups = useMemo(() => clientGroups(contracts), [contracts]);
  const columns = useMemo(
    () => contractColumns({ ...steps, onSaveAsOffering }, countedOn),
    [steps, onSaveAsOffering, countedOn],
  );
  const lines = useMemo(() => {
    const form = <div ref={formPlace} className="sticky left-0 w-[100cqw] *:rounded-none *:border-x-0 *:border-b-0" />;
    return flattenContractGroups(groups).flatMap<ContractTableRow | WideLine>((row) =>
      sameId(row.contract.id, editedId)
        ? [
            { ...row, stays: true },
            { id: 'form', wide: form, stays: true, className: 'p-0! bg-surface' },
          ]
        : row,
    );
  }, [groups, editedId, formPlace]);
  const lookOf = ({ contract }: ContractTableRow) => (sameId(contract.id, editedId) ? 'edited' : undefined);
  return (
    <div className="tlm-card p-0!">
      <DataTable label="All contracts" className={TABLE} columns={columns} rows={lines} lookOf={lookOf} />
      <footer className="flex flex-wrap gap-x-4 gap-y-1 border-t border-line px-4 py-2.5">
        {groups.map(
          (client) => client.id !== NO_ID && <NewContract key={client.id} {...{ client, formPlace, ...adding }} />,
        )}
      </footer>
    </div>
  );
}

interface NewContractProps extends Pick<ContractTableProps, 'isNewOf' | 'onAdd' | 'formPlace'> {
  readonly client: ClientGroup;
}

/** Offers a client a new contract; while that is written, its form stands here. */
function NewContract({ client, isNewOf, onAdd, formPlace }: NewContractProps) {
  const owner = { clientId: client.id };
  if (isNewOf(owner)) {
    return (
      <section className="my-1 basis-full">
        <h3 className="mb-2 text-13 font-medium">New client contract — {client.name}</h3>
        <div ref={formPlace} className="-mx-4 *:rounded-none *:border-x-0" />
      </section>
    );
  }
  return (
    <button
      type="button"
      className="flex min-h-6 items-center gap-1 text-left text-12 font-medium text-primary-ink pointer-coarse:min-h-10"
      onClick={() => onAdd(owner)}
    >
      <Plus className="tlm-i tlm-i-14" />
      <span className="wrap-anywhere">client contract — {client.name}</span>
    </button>
  );
}
