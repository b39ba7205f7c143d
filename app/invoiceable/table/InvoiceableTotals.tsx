/*
 * Lays out the sums above the list: hourly time plus contracts makes the total, and the workers'
 * cost and unpaid share stand apart. The timer sums come from sumTimers, the contracts' amount
 * from the caller, and the two are added only here. While the sums are undefined, the amounts that
 * depend on them are undefined too, rather than zero.
 */
import { Info } from 'lucide-react';
import { Money } from '#components/presentation/Money.tsx';
import { addAmounts } from '#core/lib/money.ts';
import { Sum, Sums } from '#ui/lists/Sums.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { TimerSums } from './sumTimers.ts';

interface InvoiceableTotalsProps {
  /** None while they aren't known. */
  readonly sums: TimerSums | undefined;
  /** Of the ticked contracts. */
  readonly contracts: number;
  /**
   * sumTimers takes a voided amount off the hourly sum, so the line "Includes voided" adds this
   * one to the total again. An hourly sum of 150 with 50 voided and no contracts reads 200 there.
   */
  readonly voidedAmount: number;
  readonly isLoading: boolean;
}

/**
 * Serves as the tooltip and as the label of the icon, so that a screen reader gets the same
 * warning as the pointer.
 */
const NOT_FOR_PAY =
  'Do not use this to calculate worker pay! Use the payable report. This report skips unreviewed timers.';

/** What the listed time and the ticked contracts come to. */
export function InvoiceableTotals({ sums, contracts, voidedAmount, isLoading }: InvoiceableTotalsProps) {
  // The contracts' amount is left out of sums.hourly, since sumTimers counts contract time in
  // seconds only. Adding it here therefore bills nothing twice.
  const total = sums && addAmounts([sums.hourly, contracts]);
  return (
    <div className="flex flex-wrap items-end gap-x-10 gap-y-3 border-line px-4 py-2 md:border-y">
      <Sums>
        <Sum name="Hourly: " isLoading={isLoading}>
          <Money amount={sums?.hourly} kind="clientRate" />
        </Sum>
        {contracts > 0 && (
          <Sum name="Contracts: " sign="+" isLoading={isLoading}>
            <Money amount={contracts} kind="clientRate" />
          </Sum>
        )}
        <Sum name="Total: " sign="=" isResult isLoading={isLoading}>
          <Money amount={total} kind="clientRate" />
        </Sum>
      </Sums>
      <p className="text-12 leading-6 whitespace-nowrap text-ink-3">
        Includes voided: <Money amount={total && addAmounts([total, voidedAmount])} kind="clientRate" />
      </p>
      <span className="md:ml-auto">
        <Sums>
          <Sum
            name={
              <>
                Worker cost:{' '}
                <HoverTooltip text={NOT_FOR_PAY} className="inline-flex">
                  <Info className="tlm-i tlm-i-12" role="img" aria-label={NOT_FOR_PAY} />
                </HoverTooltip>
              </>
            }
            isLoading={isLoading}
          >
            <Money amount={sums?.earned} kind="workerRate" />
          </Sum>
          <Sum name="Unpaid: " isLoading={isLoading}>
            <Money amount={sums?.unpaid} kind="workerRate" />
          </Sum>
        </Sums>
      </span>
    </div>
  );
}
