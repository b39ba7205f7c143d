import { type ReactNode, type Ref, useMemo } from 'react';
import type { ContractSteps } from '#components/contracts/list/ContractActions.tsx';
import { clientGroups } from '#core/contracts/clientGroups.ts';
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
  readonly formPlace: Ref<HTMLDivElement>;
  /** Its foot. */
  readonly children: ReactNode;
}

/** Its forms are as wide as what is in view of it. */
const TABLE = '@container md:[&_td]:py-1.5 md:[&_td]:align-middle';

/** All contracts of a month by client and project. The form of one opens below its row. */
export function ContractTable({
  contracts,
  countedOn,
  steps,
  onSaveAsOffering,
  editedId,
  formPlace,
  children,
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
      <footer className="border-t border-line">{children}</footer>
    </div>
  );
}
