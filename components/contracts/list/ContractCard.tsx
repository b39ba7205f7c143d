import type { CSSProperties } from 'react';
import { contractTypeColor } from '#core/contracts/contractTypes.ts';
import { lightenColor } from '#core/lib/colors.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { ContractActions, type ContractActionsProps } from './ContractActions.tsx';
import { ContractMarks } from './ContractMarks.tsx';
import { ContractTerms } from './ContractTerms.tsx';
import { ContractUsageMeter } from './ContractUsageMeter.tsx';
import { RatePeriodHistory } from './RatePeriodHistory.tsx';

/** A contract in three lines: what it is, what it costs and how much of it is used. */
export function ContractCard(props: ContractActionsProps) {
  const { contract, inherited = false } = props;
  const isDark = useSelect('dark', (dark) => dark);
  return (
    <li
      className={`min-w-0 rounded-control border border-line bg-(--tint) px-3 pt-2 pb-2.5 text-11 text-ink-2 ${contract.excluded ? 'opacity-50' : ''}`}
      style={{ '--tint': lightenColor(contractTypeColor(contract.type), 0.96, isDark) } as CSSProperties}
    >
      <div className="flex min-h-5 items-center gap-1.5 text-12">
        <ContractMarks contract={contract} inherited={inherited} />
        <span className="flex-1" />
        <ContractActions {...props} />
      </div>
      <ContractUsageMeter contract={contract}>
        <ContractTerms contract={contract} />
      </ContractUsageMeter>
      <RatePeriodHistory contract={contract} />
    </li>
  );
}
