import { PRESENTATION_MASK, usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { contractTypeBadge, contractTypeLabel } from '#core/contracts/contractTypes.ts';
import type { ContractProgress } from '#core/services/timerLists.ts';
import { withCents } from './amounts.ts';
import { ContractProgressBar } from './ContractProgressBar.tsx';
import type { ContractEntry } from './groupTimersByClientAndContract.ts';

interface ContractGroupHeaderProps {
  readonly entry: ContractEntry;
  readonly progress: ContractProgress | undefined;
}

/** A contract over its timers, with what they come to. */
export function ContractGroupHeader({ entry, progress }: ContractGroupHeaderProps) {
  const { hideClientRates } = usePresentationMode();
  const { contract, total_hours, total_dollars } = entry;
  const project = contract?.project_name && (contract.project_acronym || contract.project_name);
  return (
    <div className="flex min-h-6 items-center gap-x-3">
      <span className={`tlm-badge ${contract ? contractTypeBadge(contract.type) : 'badge-secondary'}`}>
        {contract ? contractTypeLabel(contract.type) : 'No contract'}
      </span>
      <span className="truncate font-semibold">{contract ? contract.name : 'Unassigned timers'}</span>
      {project && <span className="truncate text-11 text-ink-3">{project.toUpperCase()}</span>}
      {contract?.rate && contract.type !== 'at_cost' ? (
        <span className="tlm-num text-ink-3">{hideClientRates ? PRESENTATION_MASK : `$${contract.rate}/hr`}</span>
      ) : null}
      <span className="ml-auto">
        {progress && !(hideClientRates && progress.label.includes('$')) && <ContractProgressBar {...progress} />}
      </span>
      <span className="tlm-num min-w-32 text-right whitespace-nowrap">
        {withCents(total_hours)} hrs • {hideClientRates ? PRESENTATION_MASK : `$${withCents(total_dollars)}`}
      </span>
    </div>
  );
}
