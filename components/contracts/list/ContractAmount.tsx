import type { Contract } from '#core/records/contract.ts';
import { Money } from '../../presentation/Money.tsx';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';

interface ContractAmountProps {
  readonly contract: Pick<Contract, 'amount'>;
  readonly className?: string;
}

/** The price of a contract, for owners, if it has one. */
export function ContractAmount({ contract: { amount }, className }: ContractAmountProps) {
  const { isAdmin } = usePresentationMode();
  return isAdmin && amount !== null && <Money {...{ amount, className }} kind="clientRate" format="localShort" />;
}
