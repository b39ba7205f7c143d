/*
 * Folds a contract's rate periods behind a button that tells how many there are. The button and
 * the list are siblings in a fragment, so a grid around them places each on its own. Whether the
 * list is open is kept here and starts as closed.
 */
import { ChevronDown, ChevronUp } from 'lucide-react';
import { useId, useState } from 'react';
import type { Contract } from '#core/records/contract.ts';
import { Money } from '../../presentation/Money.tsx';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { ContractAmount } from './ContractAmount.tsx';

interface RatePeriodHistoryProps {
  readonly contract: Contract;
  /** Places the button in a grid around it. The periods take a line of their own below. */
  readonly className?: string;
}

/** What a contract cost from when to when, for owners, once its price has changed. */
export function RatePeriodHistory({ contract, className = '' }: RatePeriodHistoryProps) {
  // The order of the array counts: the last period is drawn as the current one by its place, not
  // by its dates.
  const { rate_history: periods } = contract;
  const { isAdmin } = usePresentationMode();
  const listId = useId();
  const [isOpen, setIsOpen] = useState(false);
  // One period means that the price never changed, so the button starts at "2 rate periods". This
  // return must stay below the hooks, which React needs in the same order on each render.
  if (!isAdmin || periods.length < 2) return null;
  const Icon = isOpen ? ChevronUp : ChevronDown;
  // The list is hidden rather than left out, so aria-controls names an element that exists.
  return (
    <>
      <button
        type="button"
        className={`tlm-target flex items-center gap-0.5 justify-self-start whitespace-nowrap text-ink-3 hover:text-ink ${className}`}
        aria-expanded={isOpen}
        aria-controls={listId}
        onClick={() => setIsOpen(!isOpen)}
      >
        {periods.length} rate periods
        <Icon className="tlm-i tlm-i-12" />
      </button>
      <ol id={listId} hidden={!isOpen} className="tlm-num col-span-full mt-1.5">
        {periods.map(({ id, type, rate, amount, start_date, end_date, hours_used }, at) => (
          <li
            key={id}
            className={`flex justify-between gap-3 ${at === periods.length - 1 ? 'font-medium text-ink' : 'text-ink-3'}`}
          >
            <span>
              {rate !== null && (
                <>
                  <Money amount={rate} kind="clientRate" format="short" />
                  /hr{' '}
                </>
              )}
              <ContractAmount contract={{ type: type ?? contract.type, amount }} />
            </span>
            <span>{`${start_date ?? '...'} — ${end_date ?? 'ongoing'}`}</span>
            <span className="min-w-14 text-right">{hours_used > 0 && `${hours_used} hrs`}</span>
          </li>
        ))}
      </ol>
    </>
  );
}
