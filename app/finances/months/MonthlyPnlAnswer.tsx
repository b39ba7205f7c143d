/*
 * Shows revenue, costs and net profit of a month, for all clients or a chosen one. Both controls
 * feed the same useMonthAnswer request, and its answer is spread into three blocks that run down
 * the page like a statement. The sums are taken from the answer and not added up here. What has no
 * count or amount is mostly left out, and the single cost lines follow at the end if there are
 * any.
 */
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { useKnownClients } from '#components/clients/useKnownClients.ts';
import { Money } from '#components/presentation/Money.tsx';
import { counted } from '#core/lib/counted.ts';
import type { MoneyKind } from '#core/records/amount.ts';
import type { CostSums, MonthlyPnl } from '#core/records/finances.ts';
import type { ServiceSuccess } from '#core/records/result.ts';
import { getMonthlyPnl } from '#core/services/finances.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import type { AnswerView } from '../answerView.ts';
import { ChosenPeriod, ShownControl } from './ChosenPeriod.tsx';
import { CostLines } from './CostLines.tsx';
import { useMonthAnswer } from './useMonthAnswer.ts';
import { useResultTone } from './useResultTone.ts';

/** Profit and loss of a month. */
export const MonthlyPnlAnswer: AnswerView<ServiceSuccess<MonthlyPnl>> = ({ payload, initialMonth }) => {
  const request = useMonthAnswer(payload, initialMonth, getMonthlyPnl);
  // The select shows `chosen`, not what was last asked for, so after a failed request it falls
  // back to the client whose figures are still on screen. `choose` changes the client alone and
  // keeps the month.
  const { answer, chosen, choose, isLoading } = request;
  const { clients } = useKnownClients();
  return (
    <div className="max-w-[720px]">
      <ChosenPeriod request={request}>
        <ShownControl name="Client:">
          <SelectInput
            size="sm"
            className="w-32.5 max-md:flex-1"
            aria-label="Client"
            value={chosen.client_id}
            disabled={isLoading}
            savesAtOnce
            onChange={({ target }) => choose({ client_id: target.value })}
          >
            <option value="">All clients</option>
            {clients.map(({ id, name }) => (
              <option key={id} value={id}>
                {name}
              </option>
            ))}
          </SelectInput>
        </ShownControl>
      </ChosenPeriod>
      <div aria-busy={isLoading} className={isLoading ? 'opacity-60' : ''}>
        <Revenue {...answer} />
        <Costs {...answer} />
        <Profit {...answer} />
        {answer.detail_rows.length > 0 && <CostLines rows={answer.detail_rows} />}
      </div>
    </div>
  );
};

/**
 * The voided invoices and uninvoiced timers are extra notes: each may be absent from the answer,
 * and neither changes the revenue shown above it. Voided ones depend on their count, waiting
 * timers on their worth, so timers worth nothing give no warning.
 */
function Revenue({ revenue, invoice_count, voided, uninvoiced_timers: waiting }: MonthlyPnl) {
  return (
    <>
      <Line name={`Revenue (${counted(invoice_count, 'invoice')})`} nameClass="text-ink-3">
        <Amount of={revenue} kind="clientRate" className="font-semibold" />
      </Line>
      {voided && voided.count > 0 && (
        <p className="py-0.5 text-12 text-ink-3">
          {`(also voided this month: ${counted(voided.count, 'invoice')} totaling `}
          <Amount of={voided.total} kind="clientRate" />
          {' — excluded from revenue)'}
        </p>
      )}
      {waiting && (waiting.total ?? 0) > 0 && (
        <div className="flex justify-between gap-4 py-0.5 text-12 text-warning-ink">
          <p>
            {`⚠️ Uninvoiced work this month: ${counted(waiting.count, 'timer')} worth `}
            <Amount of={waiting.total} kind="clientRate" />
          </p>
          <Link to="/invoiceable" className="tlm-target flex-none text-primary-ink hover:underline">
            Invoice now →
          </Link>
        </div>
      )}
    </>
  );
}

/**
 * Sets the order and the names of the cost lines. The total is also a key of the sums but is
 * missing here, since Costs gives it a line of its own.
 */
const COSTS: readonly (readonly [keyof CostSums, string])[] = [
  ['overhead', 'Overhead'],
  ['labor', 'Labor'],
  ['resale', 'Resale'],
  ['pass_through', 'Pass-through'],
  ['untagged', 'Untagged (counted as overhead)'],
];

function Costs({ costs, refunds }: MonthlyPnl) {
  // A kind at zero or null gets no line, but the total is always there. With labor 480, untagged
  // 64.2 and the rest 0, two lines stand above a total of 544.20. If no kind has a line, the total
  // comes first, and its `not-first:` classes drop the rule above it. Refunds are named for
  // information and not subtracted again.
  return (
    <div className="mt-1.5 border-t border-line pt-1.5">
      {COSTS.map(
        ([kind, name]) =>
          (costs[kind] ?? 0) > 0 && (
            <Line key={kind} name={`− ${name}`} nameClass="text-ink-3">
              <Amount of={costs[kind]} kind="workerRate" />
            </Line>
          ),
      )}
      <Line
        name="Total cost"
        className="font-medium not-first:mt-1 not-first:border-t not-first:border-ink-3 not-first:pt-1.5"
      >
        <Amount of={costs.total} kind="workerRate" />
      </Line>
      {refunds && refunds.count > 0 && (
        <Line name={`↩ Refunds received this month (${refunds.count})`} className="text-12 text-success-ink">
          −<Amount of={refunds.total} kind="workerRate" />
          {' (already netted into total)'}
        </Line>
      )}
    </div>
  );
}

function Profit({ net_profit, owner_draw }: MonthlyPnl) {
  const toneOf = useResultTone();
  // Break-even counts as good, and a null profit is read as zero. The tone goes on the whole line,
  // so it colours the name along with the amount.
  const tone = toneOf((net_profit ?? 0) >= 0);
  return (
    <>
      <Line name="Net profit" className={`mt-1 border-t border-ink-3 pt-1.5 text-16 font-semibold ${tone}`}>
        <Amount of={net_profit} kind="profit" />
      </Line>
      <p className="py-0.5 text-12 text-ink-3">Workers&apos; pay counts here once it is an expense.</p>
      {(owner_draw ?? 0) > 0 && (
        <Line name="Owner draws (already excluded — that's your take-home)" className="text-12 text-ink-3">
          <Amount of={owner_draw} kind="profit" />
        </Line>
      )}
    </>
  );
}

interface LineProps {
  readonly name: string;
  /**
   * Styles the name alone, while `className` styles the whole line with its amount.
   */
  readonly nameClass?: string;
  readonly className?: string;
  readonly children: ReactNode;
}

/**
 * Renders a paragraph, so the children have to be inline content.
 */
function Line({ name, nameClass, className = '', children }: LineProps) {
  return (
    <p className={`flex justify-between gap-4 py-0.75 ${className}`}>
      <span className={nameClass}>{name}</span>
      <span className="text-right">{children}</span>
    </p>
  );
}

interface AmountProps {
  /**
   * Null is shown as zero.
   */
  readonly of: number | null;
  readonly kind: MoneyKind;
  readonly className?: string;
}

/**
 * Fixes the format for this statement, so that the callers choose just the kind and the style.
 */
function Amount({ of, kind, className }: AmountProps) {
  return <Money amount={of ?? 0} kind={kind} format="local" className={className} />;
}
