/*
 * Shows the count and total of the matching expenses, and beside them a small equation from the
 * four cost kinds to the real cost, followed by draws and transfers. All figures come ready from
 * `totals`; nothing is added up in the browser. Each amount passes through `Money` with a kind,
 * which lets the presentation mode hide some and show others. Without totals, the left side is a
 * skeleton while loading and a dash otherwise. Totals without `by_kind` show the count and total
 * alone.
 */
import { Money } from '#components/presentation/Money.tsx';
import { groupDigits } from '#core/lib/money.ts';
import type { ExpenseKind, ExpenseTotals } from '#core/records/expense.ts';
import { Sum, Sums } from '#ui/lists/Sums.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { moneyKindOf } from '../moneyKindOf.ts';

interface ExpenseSumsProps {
  /** None while they aren't known. */
  readonly totals: ExpenseTotals | undefined;
  /**
   * Former totals may still be given while this is true. The count and total then stay readable,
   * and the flag reaches just the sums by kind.
   */
  readonly isLoading: boolean;
}

/**
 * The order is that of the equation: the first has no sign, the later ones get "+", and the real
 * cost follows with "=". With 10, 20, 30 and 40 it reads as 100. A kind added to this table would
 * look like a part of the real cost, whatever the server counts.
 */
const COSTS: readonly (readonly [ExpenseKind, string])[] = [
  ['overhead', 'overhead'],
  ['labor', 'labor'],
  ['resale', 'resale'],
  ['pass_through', 'pass-through'],
];
const REAL_COST =
  'What running the business cost. Draws are profit taken out and transfers are money moving between your own accounts, so neither counts.';
/** Stands beside the sum, and isn't part of it. */
const ASIDE = 'ml-0 md:[&>dd]:text-13/6 [&>dd]:font-normal';

/** How many expenses there are, and what running the business really cost. */
export function ExpenseSums({ totals, isLoading }: ExpenseSumsProps) {
  // Undefined both while there are no totals and when they come without kinds. The check before
  // the sums tells the two apart: the first keeps their places, the second leaves them out.
  const byKind = totals?.by_kind;
  const amountOf = (kind: ExpenseKind) => <Money amount={byKind?.[kind]} kind={moneyKindOf(kind)} />;
  return (
    <section
      aria-label="Sums"
      className="tlm-card flex flex-wrap items-end justify-between gap-x-6 gap-y-3 px-4 py-2 max-md:p-3"
    >
      <p className="leading-6">
        {totals ? (
          <>
            <b className="font-semibold">{groupDigits(String(totals.count))}</b>{' '}
            {totals.count === 1 ? 'expense' : 'expenses'} •{' '}
            {/* With the other sums beside it, a total that holds draws would tell them. */}
            <Money
              amount={totals.sum ?? 0}
              kind={moneyKindOf(byKind?.owner_draw ? 'owner_draw' : undefined)}
              className="font-semibold"
            />{' '}
            total
          </>
        ) : isLoading ? (
          <span className="tlm-skeleton is-figure" />
        ) : (
          '—'
        )}
      </p>
      {(byKind || !totals) && (
        <Sums>
          {COSTS.map(([kind, name], at) => (
            <Sum key={kind} name={`${name} `} sign={at > 0 ? '+' : undefined} isLoading={isLoading}>
              {amountOf(kind)}
            </Sum>
          ))}
          {(!byKind || typeof byKind.real_cost === 'number') && (
            <Sum
              name={
                <HoverTooltip text={REAL_COST} className="underline decoration-dotted underline-offset-2">
                  real cost{' '}
                </HoverTooltip>
              }
              sign="="
              isResult
              isLoading={isLoading}
            >
              <Money amount={byKind?.real_cost} kind="workerRate" />
            </Sum>
          )}
          <Sum name="draws " isLoading={isLoading} className={`${ASIDE} md:ml-3 md:border-l md:border-line md:pl-6`}>
            {amountOf('owner_draw')}
          </Sum>
          <Sum name="transfers " isLoading={isLoading} className={ASIDE}>
            {amountOf('transfer')}
          </Sum>
        </Sums>
      )}
    </section>
  );
}
