import type { Contract } from '#core/records/contract.ts';
import { Money } from '../../presentation/Money.tsx';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';

interface ContractAmountProps {
  readonly contract: Pick<Contract, 'type' | 'amount'>;
  readonly className?: string;
}

/** The price of a contract, for owners, if it has one. An hourly one may still have that of the retainer that it was. */
export function ContractAmount({ contract: { type, amount }, className }: ContractAmountProps) {
  const { isAdmin } = usePresentationMode();
  return (
    isAdmin &&
    type !== 'hourly' &&
    amount !== null && <Money {...{ amount, className }} kind="clientRate" format="localShort" />
  );
}
