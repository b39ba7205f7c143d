/*
 * Shows how the money of a month runs from earned through invoiced to collected, beside what is
 * owed, what workers cost and what was spent. One answer from useMonthAnswer is spread into four
 * blocks, and each picks the fields it needs. The blocks hold no state and build on the same few
 * pieces for a section, a figure and a result. Most sums arrive ready from the server; the net at
 * the end is worked out here.
 */
import type { ReactNode } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { counted } from '#core/lib/counted.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { MoneyKind } from '#core/records/amount.ts';
import type { MoneyFlow } from '#core/records/finances.ts';
import type { ServiceSuccess } from '#core/records/result.ts';
import { getMoneyFlow } from '#core/services/finances.ts';
import type { AnswerView } from '../answerView.ts';
import { ChosenPeriod } from './ChosenPeriod.tsx';
import { useMonthAnswer } from './useMonthAnswer.ts';
import { useResultTone } from './useResultTone.ts';

/** From earned over invoiced to collected, and what is owed. */
export const MoneyFlowAnswer: AnswerView<ServiceSuccess<MoneyFlow>> = ({ payload, initialMonth }) => {
  // The payload of the page serves as the first answer. While another month loads, the earlier
  // figures stay on screen, dimmed and marked busy, so the layout does not jump.
  const request = useMonthAnswer(payload, initialMonth, getMoneyFlow);
  const { answer, isLoading } = request;
  return (
    <>
      <ChosenPeriod request={request} />
      <div aria-busy={isLoading} className={isLoading ? 'opacity-60' : ''}>
        <div className="gap-x-10 md:grid md:grid-cols-2">
          <div>
            <Flow {...answer} />
            <OpenBalances {...answer} />
          </div>
          <div>
            <WorkerPay {...answer} />
            <OperatingExpenses {...answer} />
          </div>
        </div>
        <div className="flex flex-col gap-2 pt-2 text-11 text-ink-3 italic">
          <p>
            Earned vs Invoiced vs Collected use this month. Outstanding is point-in-time — your full open-AR balance
            regardless of when those invoices were issued.
          </p>
          <p>
            Why this differs from <b className="font-semibold">/invoiceable</b>: that page's "Total" is uninvoiced-only
            (timers not yet on an invoice) for the date range its filter is set to. "Earned" here counts ALL billable
            timer revenue (invoiced + not yet invoiced) over the calendar month. /invoiceable's "Worker cost" line is
            user_rate × time, not revenue.
          </p>
        </div>
      </div>
    </>
  );
};

/**
 * Figures and steps alternate, so that a step stands between the two figures it links. The steps
 * show the deltas as they arrive and are not computed from the figures around them.
 */
function Flow({ earned, invoiced, invoiced_count, collected, deltas }: MoneyFlow) {
  return (
    <>
      <Figure title="Earned" amount={earned} kind="clientRate">
        Billable timer value (revenue, not profit)
      </Figure>
      <Step amount={deltas.not_yet_invoiced}>not yet invoiced (sitting on /invoiceable)</Step>
      <Figure title="Invoiced" amount={invoiced} kind="clientRate">
        {`${counted(invoiced_count, 'non-voided invoice')} issued this period`}
      </Figure>
      <Step amount={deltas.invoiced_not_collected}>billed but not yet paid this period</Step>
      <Figure title="Collected" amount={collected} kind="clientRate" className="text-success-ink">
        Money in the bank — payments received this period
      </Figure>
    </>
  );
}

function OpenBalances({ outstanding, outstanding_count, worker_unpaid_all_time, worker_unpaid }: MoneyFlow) {
  // Falls back from the all-time sum to the general one, and then to zero. `??` lets a real 0
  // stand: an all-time sum of 0 hides the figure even if worker_unpaid is 12.5, while null there
  // shows 12.50.
  const owed = worker_unpaid_all_time ?? worker_unpaid ?? 0;
  return (
    <Section title="Open balances (now — not period-scoped)">
      <Figure title="Outstanding (from clients)" amount={outstanding} kind="clientRate" className="text-warning-ink">
        {`${counted(outstanding_count, 'open invoice')} across ALL periods`}
      </Figure>
      {owed > 0 && (
        <Figure title="Owed (to workers, all time)" amount={owed} kind="workerRate" className="text-danger-ink">
          Unpaid timers and what is left of payments, across ALL periods — matches /payable
        </Figure>
      )}
    </Section>
  );
}

function WorkerPay({ worker_cost, worker_unpaid_period, worker_unpaid, deltas }: MoneyFlow) {
  // The same fallback as in OpenBalances, but starting from the sum of the period. If both
  // specific sums are null, the two sections show the same worker_unpaid.
  const owed = worker_unpaid_period ?? worker_unpaid ?? 0;
  return (
    <Section title="Worker pay (this month)">
      <Figure title="Worker cost accrued" amount={worker_cost} kind="workerRate">
        user_rate × time, all timers (billable + non) in period
      </Figure>
      {owed > 0 && (
        <Figure title="Owed (this month)" amount={owed} kind="workerRate">
          Unpaid timers reported in period, and what is left of its payments
        </Figure>
      )}
      {(worker_cost ?? 0) > 0 && <Result title="Gross margin (Earned − Worker cost)" amount={deltas.gross_margin} />}
    </Section>
  );
}

/**
 * The net takes worker cost and expenses off what was collected: 1000.1 − 400.2 − 700.1 gives
 * −100.20. Owner draws are shown but not subtracted. A null cost or expense counts as zero.
 */
function OperatingExpenses({ collected, worker_cost, ...spent }: MoneyFlow) {
  const [expenses, draws] = [spent.expenses ?? 0, spent.owner_draw ?? 0];
  // Without expenses and draws the whole section goes, and the net with it. One of the two above
  // zero is enough to show the net.
  if (expenses <= 0 && draws <= 0) return null;
  return (
    <Section title="Operating expenses (this month)">
      {expenses > 0 && (
        <Figure title="Expenses" amount={expenses} kind="workerRate">
          Overhead + labor + resale + pass-through + untagged; excludes owner draw
        </Figure>
      )}
      {draws > 0 && (
        <Figure
          title={<span className="font-normal text-ink-3">Owner draws (excluded from cost)</span>}
          amount={draws}
          kind="profit"
        />
      )}
      <Result
        title="Net (Collected − Worker cost − Expenses)"
        amount={addAmounts([collected, -(worker_cost ?? 0), -expenses])}
      />
    </Section>
  );
}

/**
 * From the md width up, a section that comes first in its column drops its top padding. That
 * applies to the worker pay, but not to the open balances, which follow the flow.
 */
function Section({ title, children }: { readonly title: string; readonly children: ReactNode }) {
  return (
    <section className="mb-1 pt-3.5 md:first:pt-0">
      <h3 className="finance-heading mb-1">{title}</h3>
      {children}
    </section>
  );
}

interface FigureProps {
  /**
   * A node rather than a string, because the owner draws bring their own styled span.
   */
  readonly title: ReactNode;
  /**
   * Null is shown as zero.
   */
  readonly amount: number | null;
  readonly kind: MoneyKind;
  /**
   * Goes on the outer element, so that a text colour reaches both the title and the amount.
   */
  readonly className?: string;
  /** What the figure counts. */
  readonly children?: ReactNode;
}

/**
 * Without children the small line below the title is left out, as for results and owner draws.
 */
function Figure({ title, amount, kind, className = '', children }: FigureProps) {
  return (
    <div className={`flex items-start gap-4 py-1.25 ${className}`}>
      <div className="min-w-0 flex-1">
        <p className="font-medium">{title}</p>
        {children && <p className="text-11 leading-[15px] text-ink-3">{children}</p>}
      </div>
      <Money amount={amount ?? 0} kind={kind} format="local" className="text-14 font-semibold" />
    </div>
  );
}

/** What is still on its way from one figure to the next. */
function Step({ amount, children }: { readonly amount: number | null; readonly children: string }) {
  // The children go through a template string to get their leading space, which is why they have
  // to be plain text: an element would turn into "[object Object]".
  return (
    <p className="my-0.5 ml-1 border-l-2 border-line py-0.5 pl-3.5 text-12 text-ink-2">
      {'↓ '}
      <Money amount={amount ?? 0} kind="clientRate" format="local" />
      {` ${children}`}
    </p>
  );
}

/**
 * A component of its own because the tone comes from a hook: WorkerPay shows its result
 * conditionally, and a hook may not be called that way.
 */
function Result({ title, amount }: Pick<FigureProps, 'title' | 'amount'>) {
  const toneOf = useResultTone();
  // Zero counts as a good result, and so does null, which is read as zero.
  const tone = toneOf((amount ?? 0) >= 0);
  return (
    <Figure title={title} amount={amount} kind="profit" className={`mt-1 border-t border-ink-3 pt-1.75 ${tone}`} />
  );
}
