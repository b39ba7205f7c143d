/*
 * Answers with the figures pulled from QuickBooks, or with a link to the settings when no account
 * is connected. The connected flag tells the two shapes of Books apart, so Snapshot gets the
 * figures only once it is known to be true. Snapshot then goes from the two main sums to profit
 * and loss, and to the sums kept here for comparison. The month that was asked for isn't read: the
 * table has this month and the year to date.
 */
import { Link } from 'react-router';
import { Money } from '#components/presentation/Money.tsx';
import { now, readInstant } from '#core/lib/time.ts';
import type { MoneyKind } from '#core/records/amount.ts';
import type { BookedResult, QuickBooksSnapshot } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';
import { BookedFigure } from './BookedFigure.tsx';

/** What the company's books say, or that there are none yet. */
export type Books = QuickBooksSnapshot | { readonly connected: false };

/** Cash, what clients owe, and profit and loss by the company's books, beside the figures kept here. */
export const QuickBooksAnswer: AnswerView<Books> = ({ payload }) =>
  payload.connected ? <Snapshot {...payload} /> : <ConnectFirst />;

/**
 * Needs nothing from the payload, which in this case has only the flag.
 */
function ConnectFirst() {
  return (
    <div className="flex flex-col items-start gap-3">
      <p>
        QuickBooks isn't connected yet. Link your QuickBooks Online account to pull your cash position, money owed to
        you, and profit & loss straight from your books.
      </p>
      <Link to="/settings?tab=quickbooks" className="tlm-btn btn-primary">
        Connect QuickBooks
      </Link>
    </div>
  );
}

/**
 * Label, field and kind of each row of the table. The kind goes to Money along with the amount, so
 * the three rows needn't be treated alike there. The check against BookedResult and MoneyKind
 * catches a wrong field or kind when compiling.
 */
const RESULTS = [
  ['Income', 'income', 'clientRate'],
  ['Expenses', 'expenses', 'workerRate'],
  ['Net income', 'net_income', 'profit'],
] as const satisfies readonly (readonly [string, keyof BookedResult, MoneyKind])[];

/**
 * Gaps in the data are treated in two ways. A missing result of pnl reaches Money as it is, null
 * or undefined, while missing sums of the cross-check become 0. The count of open invoices goes
 * through Boolean because React would print a bare 0: with 3 it reads " (3)", with 0 or none
 * nothing. The two sides are only set beside each other; no difference is worked out.
 */
function Snapshot({ cash_position, receivables_total, pnl, tallowmere, as_of }: QuickBooksSnapshot) {
  // Without a readable time the closing line is left out, and the figures still show.
  const pulledAt = readInstant(as_of);
  return (
    <div className="flex max-w-[720px] flex-col gap-4">
      <div className="grid gap-2 md:grid-cols-2">
        <BookedFigure
          title="Cash position"
          help="Sum of your QuickBooks bank / cash account balances, from the Balance Sheet."
          amount={cash_position}
          kind="profit"
          format="short"
          className="text-20"
          meaning="In the bank right now"
        />
        <BookedFigure
          title="Money owed to you"
          help="Total outstanding accounts receivable from QuickBooks (Aged Receivables)."
          amount={receivables_total}
          kind="clientRate"
          format="short"
          className="text-20"
          meaning="Unpaid customer invoices in QB"
        />
      </div>
      <table className="w-full">
        <caption className="finance-heading text-left">Profit & loss</caption>
        <thead>
          <tr className="border-b border-line text-12 text-ink-3 *:py-1 *:font-normal">
            <th>
              <span className="tlm-sr">Result</span>
            </th>
            <th className="text-right">This month</th>
            <th className="text-right">Year to date</th>
          </tr>
        </thead>
        <tbody>
          {RESULTS.map(([name, field, kind]) => (
            <tr key={field} className="*:py-1">
              <th className="text-left font-normal">{name}</th>
              {[pnl?.month?.[field], pnl?.ytd?.[field]].map((amount, at) => (
                <td key={at} className={`text-right ${resultLook(field, amount)}`}>
                  <Money amount={amount} kind={kind} format="short" />
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
      <section>
        <h3 className="finance-heading">Tallowmere cross-check</h3>
        <p className="flex justify-between gap-4 py-1">
          <span>
            Open invoices (Tallowmere)
            {Boolean(tallowmere?.outstanding_count) && (
              <small className="text-11 text-ink-3">{` (${tallowmere!.outstanding_count})`}</small>
            )}
          </span>
          <Money amount={tallowmere?.outstanding_invoices ?? 0} kind="clientRate" format="short" />
        </p>
        <p className="flex justify-between gap-4 py-1">
          <span>Uninvoiced time (not yet billed)</span>
          <Money amount={tallowmere?.uninvoiced_time ?? 0} kind="clientRate" format="short" />
        </p>
        <p className="mt-1 text-11 text-ink-3 italic">
          QuickBooks A/R counts invoices you've already sent; Tallowmere open-invoice + uninvoiced-time totals show
          what's billed here and what's still waiting to be invoiced. They won't match exactly — that gap is the work
          you've done but haven't sent to QuickBooks yet.
        </p>
      </section>
      {pulledAt && (
        <p className="border-t border-line pt-2 text-12 text-ink-3">
          {`Pulled from QuickBooks ${pulledAt.from(now())}.`}
        </p>
      )}
    </div>
  );
}

/**
 * Gives the classes for one cell, called for both columns of each row.
 */
function resultLook(field: keyof BookedResult, amount: number | null | undefined): string {
  // Income and expenses stay plain, even below zero.
  if (field !== 'net_income') return '';
  // A net income of -1200 is bold and red; 0 is only bold, and so is a missing one, which counts
  // as 0 here.
  return (amount ?? 0) < 0 ? 'font-semibold text-danger-ink' : 'font-semibold';
}
