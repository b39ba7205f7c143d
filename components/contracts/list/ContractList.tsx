import { useMemo, useRef } from 'react';
import { withUsage } from '#core/contracts/withUsage.ts';
import type { Contract } from '#core/records/contract.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import type { ContractActionsProps, ListedContractProps } from './ContractActions.tsx';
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
export function ContractList({ contracts = [], layout = 'card', editedId, ...item }: ContractListProps) {
  const list = useRef<HTMLUListElement>(null);
  const focusInPlace = useFocusInPlace(list, contracts);
  if (contracts.length === 0) return null;
  return (
    <ul
      ref={list}
      {...focusInPlace}
      aria-label="Contracts"
      className={
        layout === 'row'
          ? 'tlm-rows'
          : 'grid grid-cols-[repeat(auto-fill,minmax(min(320px,100%),1fr))] items-start gap-2'
      }
    >
      {contracts.map((contract) => (
        <Item key={contract.id} {...item} layout={layout} contract={contract} isEdited={contract.id === editedId} />
      ))}
    </ul>
  );
}

interface ItemProps extends ListedContractProps {
  readonly layout: 'card' | 'row';
}

/** Is drawn again alone when the use of its contract changes. */
function Item({ layout, contract, ...item }: ItemProps) {
  const usage = useSelect('contractUsage', (usages) => usages[contract.id]);
  const current = useMemo(() => withUsage(contract, usage), [contract, usage]);
  return layout === 'row' ? (
    <li>
      <ContractRow {...item} contract={current} />
    </li>
  ) : (
    <ContractCard {...item} contract={current} />
  );
}
