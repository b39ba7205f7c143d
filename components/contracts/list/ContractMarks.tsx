import type { Contract } from '#core/records/contract.ts';
import { ContractName } from './ContractName.tsx';
import { ContractTypeBadge } from './ContractTypeBadge.tsx';

interface ContractMarksProps {
  readonly contract: Contract;
  readonly inherited?: boolean;
}

/** What kind of contract it is, its name, and what is special about it. */
export function ContractMarks({ contract, inherited }: ContractMarksProps) {
  return (
    <>
      <ContractTypeBadge type={contract.type} />
      <ContractName contract={contract} inherited={inherited} />
    </>
  );
}
