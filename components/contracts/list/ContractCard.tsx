/*
 * Draws one contract as a tinted card on a small grid. The same props feed the marks, the terms
 * inside the usage meter, the rate history and the actions. Where the last two stand depends on
 * whether the contract is inherited and whether there is a handler for it, so that they don't
 * compete for the corner at the top right.
 */
import type { CSSProperties } from 'react';
import { contractTypeColor } from '#core/contracts/contractTypes.ts';
import { lightenColor } from '#core/lib/colors.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { ContractActions, type ListedContractProps } from './ContractActions.tsx';
import { ContractMarks } from './ContractMarks.tsx';
import { ContractTerms } from './ContractTerms.tsx';
import { ContractUsageMeter } from './ContractUsageMeter.tsx';
import { RatePeriodHistory } from './RatePeriodHistory.tsx';

/** A contract in three lines: what it is, what it costs and how much of it is used. What can be done to it may add one. */
export function ContractCard({ isEdited, ...props }: ListedContractProps) {
  const { contract, inherited = false, onEdit, onDelete, onSetDefault, onToggleExclude } = props;
  const isDark = useSelect('dark', (dark) => dark);
  // An inherited contract can only be excluded or included, so its other handlers don't count
  // here. Without a usable handler the corner beside the name is free, and the rate history moves
  // up into it.
  const isReadOnly = !(inherited ? onToggleExclude : (onEdit ?? onDelete ?? onSetDefault));
  // The `undefined` has to follow the spread, or a handler in `props` would win and the card would
  // offer this step as well.
  const actions = <ContractActions {...props} onSaveAsOffering={undefined} />;
  return (
    <li
      className={`@container min-w-0 rounded-control border bg-(--tint) px-3 pt-2 pb-2.5 text-11 text-ink-2 ${isEdited ? 'border-primary-ink' : 'border-line'} ${contract.excluded ? 'opacity-50' : ''}`}
      style={{ '--tint': lightenColor(contractTypeColor(contract.type), 0.96, isDark) } as CSSProperties}
    >
      <div className="grid grid-cols-[minmax(0,1fr)_auto] items-center gap-x-2">
        <div className="flex min-h-5 min-w-0 items-center gap-1.5 text-12">
          <ContractMarks contract={contract} inherited={inherited} />
        </div>
        {!inherited && <div className="col-start-2 row-start-1">{actions}</div>}
        <div className="col-span-full row-start-2">
          <ContractUsageMeter contract={contract}>
            <ContractTerms contract={contract} />
          </ContractUsageMeter>
        </div>
        <RatePeriodHistory
          contract={contract}
          className={isReadOnly ? 'col-start-2 row-start-1' : 'row-start-3 mt-1.5'}
        />
        {inherited && <div className="col-start-2 row-start-3 -mb-1">{actions}</div>}
      </div>
    </li>
  );
}
