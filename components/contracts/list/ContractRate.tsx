import type { Contract } from '#core/records/contract.ts';
import { Money } from '../../presentation/Money.tsx';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';

interface ContractRateProps {
  readonly contract: Pick<Contract, 'type' | 'rate'>;
  /** Tells members, too, that work is billed at their own rates. */
  readonly tellsAll?: boolean;
}

/** What an hour of a contract costs. Only owners read amounts. */
export function ContractRate({ contract: { type, rate }, tellsAll = false }: ContractRateProps) {
  const { isAdmin } = usePresentationMode();
  if (type === 'at_cost') return (isAdmin || tellsAll) && <span className="flex-none">at user rate</span>;
  if (!isAdmin || rate === null) return null;
  return (
    <span className="tlm-num flex-none">
      <Money amount={rate} kind="clientRate" format="short" />
      /hr
    </span>
  );
}
