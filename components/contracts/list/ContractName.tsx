import { Star } from 'lucide-react';
import { isContractOverdue } from '#core/contracts/overdue.ts';
import type { Contract } from '#core/records/contract.ts';

interface ContractNameProps {
  readonly contract: Contract;
  readonly inherited?: boolean | undefined;
  /** What stands for a contract without one. */
  readonly noName?: string;
  /** What the pointer is told of a contract that runs on past its end. */
  readonly overdueHint?: string;
}

/** The name of a contract, and what is special about it. */
export function ContractName({
  contract,
  inherited = false,
  noName,
  overdueHint = `End date ${contract.end_date} passed; contract still active`,
}: ContractNameProps) {
  const { name, is_default, excluded } = contract;
  return (
    <>
      {name ? (
        <strong className="truncate font-medium text-ink" title={name}>
          {name}
        </strong>
      ) : (
        noName
      )}
      {is_default && (
        <Star role="img" aria-label="Default" className="tlm-i tlm-i-12 flex-none fill-warning text-warning-ink" />
      )}
      {inherited && <span className="tlm-badge flex-none">{excluded ? 'Excluded' : 'From Client'}</span>}
      {isContractOverdue(contract) && (
        <span className="tlm-badge badge-danger flex-none" title={overdueHint}>
          Overdue
        </span>
      )}
    </>
  );
}
