/*
 * Shows the totals of a period as a sum: revenue, minus cost, equals profit, and beside it what an
 * hour of the owner brought. The totals come ready from the caller; only the cost is added up
 * here, from labor and expenses.
 */
import { Money } from '#components/presentation/Money.tsx';
import { addAmounts } from '#core/lib/money.ts';
import type { Profit } from '#core/records/moneyReports.ts';
import { Sum, Sums } from '#ui/lists/Sums.tsx';
import { formatHours } from './formatHours.ts';
import { toneOf } from './profitColumns.tsx';

interface ProfitTotalsProps {
  /** None while they aren't known. */
  readonly totals: Profit | undefined;
  readonly isLoading: boolean;
}

/** How the profit of a period comes about, and what each hour of the owner brought. */
export function ProfitTotals({ totals, isLoading }: ProfitTotalsProps) {
  // Labor of 1150.50 and expenses of 24.50 make 1175.00. Without totals it stays undefined, so
  // that an unknown cost doesn't pass for zero.
  const cost = totals && addAmounts([totals.labor_cost, totals.expense_cost]);
  return (
    <Sums>
      <Sum name="Revenue: " isLoading={isLoading}>
        <Money amount={totals?.invoiced_revenue} kind="clientRate" format="plain" />
      </Sum>
      <Sum name="Cost: " sign="−" isLoading={isLoading}>
        <Money amount={cost} kind="workerRate" format="plain" />
      </Sum>
      <Sum name="Profit: " sign="=" isResult isLoading={isLoading}>
        <Money
          amount={totals?.profit}
          kind="profit"
          format="plain"
          className={totals ? toneOf(totals.profit) : 'text-ink-3'}
        />
      </Sum>
      {!!totals?.owner_hours && totals.profit_per_owner_hour !== null && (
        <Sum
          name="Owner leverage: "
          isLoading={isLoading}
          className="max-sm:ml-0 sm:border-l sm:border-line sm:pl-6 max-sm:basis-full"
        >
          <Money amount={totals.profit_per_owner_hour} kind="profit" format="plain" />
          /hr <span className="text-ink-3">across {formatHours(totals.owner_hours)}h</span>
        </Sum>
      )}
    </Sums>
  );
}
