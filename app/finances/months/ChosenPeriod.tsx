import { type ReactNode, useRef } from 'react';
import { useClient } from '#components/clients/useClient.ts';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { readDay } from '#core/lib/time.ts';
import type { MonthPeriod } from '#core/records/finances.ts';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import { FinanceMonthPicker } from '../FinanceMonthPicker.tsx';
import type { MonthAnswer } from './useMonthAnswer.ts';

interface ChosenPeriodProps {
  readonly request: MonthAnswer<{ readonly period: MonthPeriod }>;
  /** What else the figures can be chosen by. */
  readonly children?: ReactNode;
}

/** Which month the figures below are of, and where another one is chosen. */
export function ChosenPeriod({ request, children }: ChosenPeriodProps) {
  const { answer, shown, chosen, asked, choose, isLoading, failure, reload } = request;
  const { month, start, end } = answer.period;
  const controls = useRef<HTMLDivElement>(null);
  useBusyFocus(controls, isLoading);
  const client = useClient(shown.client_id)?.name;
  const askedClient = useClient(asked.client_id)?.name;
  return (
    <>
      <div
        ref={controls}
        tabIndex={-1}
        className="mb-2.5 flex items-center gap-2 text-12 text-ink-3 outline-none max-md:flex-wrap"
      >
        <p className="flex min-w-0 flex-1 flex-wrap gap-x-2 max-md:basis-full">
          {`Period: ${month} (${start} → ${end}) `}
          {client !== undefined && <span className="text-primary-ink">{`· filtered to ${client}`}</span>}
        </p>
        <ShownControl name="Show:">
          <FinanceMonthPicker
            label="Month of these figures"
            value={chosen.month || month}
            disabled={isLoading}
            savesAtOnce
            onChange={(value) => choose({ month: value })}
          />
        </ShownControl>
        {children}
      </div>
      {failure !== undefined && (
        <div className="mb-2">
          <ReportFailure
            what={describe(asked.month || month, askedClient)}
            failure={failure}
            shown={describe(month, client)}
            onRetry={reload}
          />
        </div>
      )}
    </>
  );
}

/** One by which the figures are chosen, after its name. */
export function ShownControl({ name, children }: { readonly name: string; readonly children: ReactNode }) {
  return (
    <span className="flex flex-none items-center gap-2 max-md:basis-full">
      <span aria-hidden="true">{name}</span>
      {children}
    </span>
  );
}

/** "Nov 2026 for Kestrel Outdoors" */
function describe(month: string, client: string | undefined): string {
  const name = readDay(`${month}-01`)?.format('MMM YYYY') ?? month;
  return client === undefined ? name : `${name} for ${client}`;
}
