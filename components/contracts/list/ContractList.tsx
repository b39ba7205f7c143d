import { useMemo } from 'react';
import { withUsage } from '#core/contracts/withUsage.ts';
import type { Contract } from '#core/records/contract.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import type { ContractActionsProps } from './ContractActions.tsx';
import { ContractCard } from './ContractCard.tsx';
import { ContractRow } from './ContractRow.tsx';

interface ContractListProps extends Omit<ContractActionsProps, 'contract'> {
  readonly contracts?: readonly Contract[];
  /** Rows are for many contracts that stand one under another. */
  readonly layout?: 'card' | 'row';
  /** The one whose form is open beside the list. */
  readonly editedId?: Contract['id'] | undefined;
}

/** Contracts with their terms and what is used of them by now. It offers what it is given a handler for. */
export function ContractList({ contracts = [], layout = 'card', editedId, ...actions }: ContractListProps) {
  const { state } = useAppContext();
  const { contractUsage } = state;
  const current = useMemo(
    () => contracts.map((contract) => withUsage(contract, contractUsage[contract.id])),
    [contracts, contractUsage],
  );
  if (current.length === 0) return null;
  return (
    <ul
      aria-label="Contracts"
      className={
        layout === 'row'
          ? 'tlm-rows'
          : 'grid grid-cols-[repeat(auto-fill,minmax(min(320px,100%),1fr))] items-start gap-2'
      }
    >
      {current.map((contract) => {
        const listed = { ...actions, contract, isEdited: contract.id === editedId };
        return layout === 'card' ? (
          <ContractCard key={contract.id} {...listed} />
        ) : (
          <li key={contract.id}>
            <ContractRow {...listed} />
          </li>
        );
      })}
    </ul>
  );
}
