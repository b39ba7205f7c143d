import { memo } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { contractTypeBadge, contractTypeLabel } from '#core/contracts/contractTypes.ts';
import type { ContractProgress } from '#core/services/timerLists.ts';
import { ContractProgressBar } from './ContractProgressBar.tsx';
import type { ContractEntry } from './groupTimersByClientAndContract.ts';

interface ContractGroupHeaderProps extends Pick<ContractEntry, 'contract' | 'total_hours' | 'total_dollars'> {
  readonly progress: ContractProgress | undefined;
}

/** A contract over its timers, with what they come to. */
export const ContractGroupHeader = memo(function ContractGroupHeader(props: ContractGroupHeaderProps) {
  const { contract, total_hours, total_dollars, progress } = props;
  const project = contract?.project_name && (contract.project_acronym || contract.project_name);
  return (
    <div className="flex min-h-6 items-center gap-x-3 max-md:flex-wrap">
      <span className={`tlm-badge ${contract ? contractTypeBadge(contract.type) : 'badge-secondary'}`}>
        {contract ? contractTypeLabel(contract.type) : 'No contract'}
      </span>
      <span className="truncate font-semibold">{contract ? contract.name : 'Unassigned timers'}</span>
      {project && <span className="truncate text-11 text-ink-3">{project.toUpperCase()}</span>}
      {contract?.rate && contract.type !== 'at_cost' ? (
        <span className="tlm-num text-ink-3">
          <Money amount={contract.rate} kind="clientRate" format="short" />
          /hr
        </span>
      ) : null}
      <span className="md:ml-auto">{progress && <ContractProgressBar progress={progress} />}</span>
      <span className="tlm-num min-w-32 text-right whitespace-nowrap max-md:ml-auto">
        {total_hours.toFixed(2)} hrs • <Money amount={total_dollars} kind="clientRate" />
      </span>
    </div>
  );
});
