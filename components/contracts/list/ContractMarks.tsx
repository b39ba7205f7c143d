import { Star } from 'lucide-react';
import { contractTypeBadge, contractTypeLabel } from '#core/contracts/contractTypes.ts';
import { isContractOverdue } from '#core/contracts/overdue.ts';
import type { Contract } from '#core/records/contract.ts';

interface ContractMarksProps {
  readonly contract: Contract;
  readonly inherited?: boolean;
}

/** What kind of contract it is, its name, and what is special about it. */
export function ContractMarks({ contract, inherited = false }: ContractMarksProps) {
  const { type, name, is_default, excluded, end_date } = contract;
  return (
    <>
      <span className={`tlm-badge flex-none ${contractTypeBadge(type)}`}>{contractTypeLabel(type)}</span>
      {name && (
        <strong className="truncate font-medium text-ink" title={name}>
          {name}
        </strong>
      )}
      {is_default && (
        <Star role="img" aria-label="Default" className="tlm-i tlm-i-12 flex-none fill-warning text-warning-ink" />
      )}
      {inherited && <span className="tlm-badge flex-none">{excluded ? 'Excluded' : 'From Client'}</span>}
      {isContractOverdue(contract) && (
        <span className="tlm-badge badge-danger flex-none" title={`End date ${end_date} passed; contract still active`}>
          Overdue
        </span>
      )}
    </>
  );
}
