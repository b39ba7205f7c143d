import type { Contract } from '#core/records/contract.ts';
import { Money } from '../../presentation/Money.tsx';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';

interface ContractTermsProps {
  readonly contract: Contract;
  /** Tells members, too, that work is billed at their own rates. */
  readonly tellsAll?: boolean;
}

/** What a contract costs. Only owners read amounts. */
export function ContractTerms({ contract, tellsAll = false }: ContractTermsProps) {
  const { isAdmin } = usePresentationMode();
  const { type, amount, rate } = contract;
  if (type === 'at_cost' && tellsAll && !isAdmin) return <span className="flex-none">at user rate</span>;
  if (!isAdmin) return null;
  return (
    <>
      {amount !== null && (
        <Money amount={amount} kind="clientRate" format="localShort" className="flex-none font-medium text-ink-2" />
      )}
      {type === 'at_cost' ? (
        <span className="flex-none">at user rate</span>
      ) : (
        rate !== null && (
          <span className="tlm-num flex-none">
            <Money amount={rate} kind="clientRate" format="short" />
            /hr
          </span>
        )
      )}
    </>
  );
}
