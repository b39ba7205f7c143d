/*
 * Tells in sentences what was billed this month, where that pace leads, and how it compares with
 * last month and the same month of last year. It renders the payload alone: there is no request
 * and no choice of month. Last year may be missing from the payload, and its parts then drop out.
 */
import { Money } from '#components/presentation/Money.tsx';
import { counted } from '#core/lib/counted.ts';
import type { BilledMonth, FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';
import { formatPaceComparison } from './formatPaceComparison.ts';

/** What was billed this month, and where that leads. */
export const ThisMonthAnswer: AnswerView<FinanceAnswers['this_month']> = ({ payload }) => {
  const { this_month: month, last_month: last, last_year: year, pace } = payload;
  // One invoice in any of the three months is enough to go on. A missing year counts as none.
  if (![month, last, year].some((one) => one?.invoice_count)) {
    return <p className="text-ink-3">{`No invoices in ${month.label} or ${last.label} yet — nothing to compare.`}</p>;
  }
  // Last year is compared whenever it is there, even with no invoices, though its actual total
  // below then stays out.
  const comparisons = [
    formatPaceComparison(pace.vs_last_pct, last.label, 'last month'),
    ...(year ? [formatPaceComparison(pace.vs_last_year_pct, year.label, 'last year')] : []),
  ];
  return (
    <div className="flex flex-col gap-1">
      <p className="text-ink-3">
        <Amount of={month.total} className="text-20 font-bold text-ink" />
        {` billed in ${month.label} (${counted(month.invoice_count, 'invoice')}, day ${month.days_elapsed} of ${month.days_in_month}).`}
      </p>
      <p className="text-ink-3">
        {`At this pace, ${month.label} finishes around `}
        <Amount of={pace.projected_this_month} className="font-medium text-ink" />
        {` — ${comparisons.join(' · ')}.`}
      </p>
      <p className="text-12 text-ink-3">
        <Actual {...last} />
        {year && year.invoice_count > 0 && (
          <>
            {' · '}
            <Actual {...year} />
          </>
        )}
      </p>
      <p className="mt-1 text-11 text-ink-3 italic">
        Accrual basis (sent + paid by invoice date). Pace is linear extrapolation — bursty invoicing skews it. YoY
        smooths seasonality that month-vs-month can't see.
      </p>
    </div>
  );
};

/**
 * Ends with its own full stop, so two of them join as "(0 invoices). · May 2025 actual".
 */
function Actual({ label, total, invoice_count }: BilledMonth) {
  return (
    <>
      {`${label} actual: `}
      <Amount of={total} />
      {` (${counted(invoice_count, 'invoice')}).`}
    </>
  );
}

/**
 * The short format drops empty cents: 2001 reads $2,001, but 1000.5 reads $1,000.50.
 */
function Amount({ of, className }: { readonly of: number | null; readonly className?: string }) {
  return <Money amount={of ?? 0} kind="clientRate" format="short" className={className} />;
}
