import { Money } from '#components/presentation/Money.tsx';
import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';
import { useResultTone } from './useResultTone.ts';

/** Whether what comes in each month covers the overhead. */
export const BreakEvenAnswer: AnswerView<FinanceAnswers['break_even']> = ({ payload }) => {
  const { monthly_overhead, monthly_recurring_revenue, surplus, covered, window_days } = payload;
  const toneOf = useResultTone();
  return (
    <div className="flex flex-col gap-1">
      <p className="text-ink-3">
        {`Monthly overhead (last ${window_days || 90}d avg): `}
        <Money amount={monthly_overhead ?? 0} kind="workerRate" format="local" className="font-bold text-ink" />
      </p>
      <p className="text-ink-3">
        {'Monthly recurring revenue (active recurring items): '}
        <Money
          amount={monthly_recurring_revenue ?? 0}
          kind="clientRate"
          format="local"
          className="font-bold text-ink"
        />
      </p>
      <p className={`text-16 font-bold ${toneOf(covered)}`}>
        {covered ? 'Covered by ' : 'Underwater by '}
        <Money amount={Math.abs(surplus ?? 0)} kind="profit" format="local" />
        /mo
      </p>
      <p className="mt-1 text-11 text-ink-3 italic">
        Overhead = expenses tagged kind=overhead, summed over the trailing 90 days, divided by 3. MRR = sum of active
        recurring item costs. Categorize expenses on /expenses to refine the overhead total; link recurring items to
        ongoing costs on Invoiceable → Recurring Items to surface thin-margin items.
      </p>
    </div>
  );
};
